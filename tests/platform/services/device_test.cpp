#include "platform/services/device.h"

#include <gmock/gmock.h>
#include <stdlib.h>

#include "platform/services/scripted_device.h"
#include "tests/platform/log_lines.h"
#include "tests/platform/temp_folder.h"

using namespace platform;

TEST(Device, LanguageNames) {
    const char* before = getenv("LANG");
    const std::string old = before ? before : "";
    const std::pair<const char*, const char*> cases[] = {{"de_DE.UTF-8", "German"},
                                                         {"en_GB", "English"},
                                                         {"C", "English"},
                                                         {"zh_CN.UTF-8", "ChineseSimplified"},
                                                         {"zh_TW", "ChineseTraditional"},
                                                         {"sv_SE.UTF-8", "Unknown"}};
    for (const auto& [lang, name] : cases) {
        setenv("LANG", lang, 1);
        EXPECT_EQ(Device().language(), name) << lang;
    }
    before ? setenv("LANG", old.c_str(), 1) : unsetenv("LANG");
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
