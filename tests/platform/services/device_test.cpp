#include "platform/services/device.h"

#include <gmock/gmock.h>
#include <stdlib.h>

#include "platform/services/scripted_device.h"
#include "tests/platform/log_lines.h"
#include "tests/platform/temp_folder.h"

using namespace platform;

TEST(Device, LanguageNames) {
    const std::pair<const char*, const char*> cases[] = {
        {"LANG=de_DE.UTF-8", "German"},
        {"LANG=en_GB", "English"},
        {"LANG=C", "English"},
        {"LANG=C.UTF-8", "English"},
        {"LANG=zh_CN.UTF-8", "ChineseSimplified"},
        {"LANG=zh_TW", "ChineseTraditional"},
        {"LANG=sv_SE.UTF-8", "Unknown"},
        {"", "English"},
        {"LANG=de_DE.UTF-8 LC_ALL=fr_FR.UTF-8", "French"},
        {"LANG=de_DE.UTF-8 LANGUAGE=sv:it:fr", "Italian"},
        {"LANG=de_DE.UTF-8 LANGUAGE=sv", "German"},
        {"LANGUAGE=ja", "Japanese"},
        {"LC_ALL=C LANGUAGE=ja", "English"},
    };
    const char* const variables[] = {"LANG", "LC_ALL", "LC_MESSAGES", "LANGUAGE"};
    std::vector<std::optional<std::string>> before;
    for (const char* variable : variables) {
        const char* value = getenv(variable);
        before.push_back(value ? std::optional<std::string>(value) : std::nullopt);
    }
    for (const auto& [set, name] : cases) {
        for (const char* variable : variables) unsetenv(variable);
        for (const std::string_view each : split(set, ' '))
            if (const size_t equals = each.find('='); equals != each.npos)
                setenv(std::string(each.substr(0, equals)).c_str(),
                       std::string(each.substr(equals + 1)).c_str(), 1);
        EXPECT_EQ(Device().language(), name) << set;
    }
    for (size_t i = 0; i < before.size(); ++i)
        before[i] ? setenv(variables[i], before[i]->c_str(), 1) : unsetenv(variables[i]);
}

TEST(Device, TheIdIsMadeOncePerPlayer) {
    std::string id;
    {
        TempFolder folder;
        id = Device().uniqueId();
        EXPECT_EQ(id.size(), 32u);
        EXPECT_EQ(Device().uniqueId(), id);
    }
    TempFolder other;
    EXPECT_NE(Device().uniqueId(), id);

    // Where nothing can be stored it is at least the same for the whole run.
    Files::shared().setUserFolder("/proc/nowhere");
    const Device device;
    EXPECT_EQ(device.uniqueId(), device.uniqueId());
}

TEST(Device, TellsAboutTheMachine) {
    TempFolder folder;
    const Device device;
    EXPECT_THAT(device.appVersion(), testing::MatchesRegex("[0-9]+\\.[0-9]+\\.[0-9]+"));
    EXPECT_GE(device.versionCode(), 10000);
    EXPECT_NE(device.name(), "");
    EXPECT_NE(device.processor(), "");
    EXPECT_THAT(device.operatingSystem(), testing::StartsWith("Linux"));
    EXPECT_GT(device.processMemory(), 1 << 20);
    EXPECT_GT(device.availableMemory(), device.processMemory());
    EXPECT_GT(device.memorySize(), device.availableMemory());
    EXPECT_GT(device.freeDiskSpace(), 0);
    Files::shared().setUserFolder(folder.path / "missing");
    EXPECT_EQ(device.freeDiskSpace(), INT64_MAX);
}

TEST(Device, OpensOnlyWebAndMailAddresses) {
    ScriptedDevice device;
    EXPECT_TRUE(device.openAddress("https://example.org/a?b=c&d"));
    EXPECT_TRUE(device.openAddress("mailto:help@example.org?subject=Hi%20there"));
    for (const char* refused :
         {"", "http://example.org", "file:///etc/passwd", "--help", "https://a b", "https://a\n"})
        EXPECT_FALSE(device.openAddress(refused)) << refused;
    EXPECT_EQ(device.opened.size(), 2u);
}

TEST(Device, CanBeReplaced) {
    auto scripted = std::make_unique<ScriptedDevice>();
    scripted->languageName = "Turkish";
    Device::replace(std::move(scripted));
    EXPECT_EQ(Device::shared().language(), "Turkish");
    StandInControl::find("network")->answer = StandInAnswer::fail;
    EXPECT_FALSE(Device::shared().networkReachable());
    Device::replace(nullptr);
    EXPECT_FALSE(StandInControl::find("network"));
    Device::shared().vibrate(25);
    EXPECT_EQ(Device::shared().lastVibration(), 25);
    Device::replace(nullptr);
}

TEST(Device, WritesMailsWithAnyText) {
    EXPECT_EQ(mailAddress("help@example.org", "Subject", "Level: 3\r\n50 % & more?"),
              "mailto:help@example.org?subject=Subject&body=Level%3A%203%0D%0A50%20%25%20%26%20more%3F");
}
