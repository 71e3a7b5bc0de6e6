/*
 * Checks what the program keeps on disk: user files, JSON, Base64 and gzip, the lock on a folder,
 * and the settings built on files and JSON. Tests that touch files work in a temporary folder
 * which stands in as the user folder. Refusals show up as false or empty results, and where a
 * message is expected the log lines are collected and compared. The settings tests write through
 * one Settings object and read back through a fresh one, so that values have to pass through the
 * file.
 */
#include <gmock/gmock.h>

#include "platform/storage/encoding.h"
#include "platform/storage/files.h"
#include "platform/storage/folder_lock.h"
#include "platform/storage/json.h"
#include "platform/storage/settings.h"
#include "tests/platform/log_lines.h"
#include "tests/platform/temp_folder.h"

using namespace platform;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(Files, UserFilesAreReplacedAppendedAndDeleted) {
    TempFolder folder;
    Files& files = Files::shared();
    EXPECT_TRUE(files.writeUserFile("mail/log.txt", "one"));
    EXPECT_TRUE(files.writeUserFile("mail/log.txt", "two"));
    EXPECT_TRUE(files.appendUserFile("mail/log.txt", "\n3"));
    EXPECT_TRUE(files.appendUserFile("new/list.txt", "a"));
    EXPECT_EQ(files.readUserFile("mail/log.txt"), "two\n3");
    EXPECT_TRUE(files.hasUserFile("new/list.txt"));
    // A folder doesn't count as a file.
    EXPECT_FALSE(files.hasUserFile("new"));
    EXPECT_TRUE(files.deleteUserFile("new/list.txt"));
    EXPECT_FALSE(files.deleteUserFile("new/list.txt"));

    files.setApplicationFolder(folder.path);
    // The folder "new" stays after its only file has been deleted.
    EXPECT_THAT(files.listApplicationFolder(""), ElementsAre("mail", "new"));
    EXPECT_THAT(files.listApplicationFolder("mail"), ElementsAre("log.txt"));
}

TEST(Files, PathsThatLeaveTheFolderAreRefused) {
    TempFolder folder;
    Files& files = Files::shared();
    ASSERT_TRUE(files.writeUserFile("inside/file", "x"));
    // From here on the file made above is "file", and the longer paths lead out of the folder and
    // back to it. They are refused although they end at an existing file inside.
    files.setUserFolder(folder.path / "inside");
    LogLines log;
    for (const std::string& path : {std::string("../inside/file"), std::string("a/../../inside/file"),
                                    (folder.path / "inside/file").string()}) {
        EXPECT_FALSE(files.readUserFile(path));
        EXPECT_FALSE(files.hasUserFile(path));
        EXPECT_FALSE(files.writeUserFile(path, "y"));
        EXPECT_FALSE(files.appendUserFile(path, "y"));
        EXPECT_FALSE(files.deleteUserFile(path));
    }
    // Three paths with five calls each, and one line for every refusal.
    EXPECT_EQ(log.lines.size(), 15u);
    // Still the first content, so neither the write nor the append got through.
    EXPECT_EQ(files.readUserFile("file"), "x");
}

TEST(Files, AMissingFileIsNamedInTheLog) {
    TempFolder folder;
    LogLines log;
    EXPECT_FALSE(Files::shared().readUserFile("gone.txt"));
    EXPECT_THAT(log.lines, ElementsAre(HasSubstr("gone.txt: No such file")));
}

TEST(Json, KeepsOrderAndNumberKinds) {
    const auto json = parseJson(R"({"z": 1, "a": 1.0})", "test");
    ASSERT_TRUE(json);
    EXPECT_EQ(json->dump(), R"({"z":1,"a":1.0})");

    LogLines log;
    EXPECT_FALSE(parseJson("{\n\"a\": }", "levels/7.json"));
    // Too large for a double; it is refused rather than turned into infinity.
    EXPECT_FALSE(parseJson("[1e999]", "levels/8.json"));
    EXPECT_THAT(log.lines, ElementsAre(testing::StartsWith("levels/7.json: parse error at line 2"),
                                       testing::StartsWith("levels/8.json: number overflow")));
}

TEST(Json, RefusesShapesThatWouldExhaustTheProgram) {
    const std::string brackets(200, '[');
    // The brackets lie inside a key, after an escaped quote. They must not count as nesting, and
    // the escaped quote must not be taken for the key's end.
    EXPECT_TRUE(parseJson("{\"\\\"" + brackets + "\": 1}", "a text with brackets"));
    std::string members = "{";
    for (int i = 0; i < 20000; ++i) members += concat('"', i, "\":1,");
    // An empty key closes the object after the last comma, which makes 20001 members.
    members += "\"\":1}";
    LogLines log;
    EXPECT_FALSE(parseJson(brackets, "deep"));
    EXPECT_FALSE(parseJson(members, "wide"));
    EXPECT_THAT(log.lines, ElementsAre("deep: it is nested more than 64 deep",
                                       "wide: an object has more than 10000 members"));
}

TEST(Encoding, Base64) {
    const std::pair<std::string, const char*> cases[] = {
        {"", ""}, {"a", "YQ=="}, {"ab", "YWI="}, {"abc", "YWJj"}, {std::string("\0\xff\x80", 3), "AP+A"}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(base64Encode(bytes), text);
        EXPECT_EQ(base64Decode(text), bytes);
    }
    // Blanks around the text are allowed, but missing, misplaced or surplus padding and foreign
    // characters are not.
    EXPECT_EQ(base64Decode(" YWJj\n"), "abc");
    for (const char* wrong : {"YQ", "YQ=", "Y===", "====", "YQ==YWJj", "Y=Jj", "YW*j", "\xc3\xa9YW"})
        EXPECT_FALSE(base64Decode(wrong)) << wrong;
}

TEST(Encoding, Gzip) {
    const std::string text(100000, 'x');
    const std::string packed = gzip(text);
    EXPECT_LT(packed.size(), 1000u);
    EXPECT_EQ(gunzip(packed), text);
    EXPECT_EQ(gunzip(gzip("")), "");
    EXPECT_EQ(gunzip(packed, text.size()), text);
    // The second argument is the largest size allowed for the result: exactly 100000 passes, one
    // less is refused.
    EXPECT_FALSE(gunzip(packed, text.size() - 1));
    // A stream that lacks its last byte is refused, and so is one with a byte too many.
    EXPECT_FALSE(gunzip(packed.substr(0, packed.size() - 1)));
    EXPECT_FALSE(gunzip(packed + "x"));
    EXPECT_FALSE(gunzip("no gzip at all"));
}

TEST(Files, AFolderIsForOneAtATime) {
    const TempFolder folder;
    auto first = std::make_unique<FolderLock>(folder.path);
    EXPECT_TRUE(first->held());
    // A second lock fails even within the same program. This one is a temporary and goes at the
    // end of the statement, leaving the first in place.
    EXPECT_FALSE(FolderLock(folder.path).held());
    first.reset();
    EXPECT_TRUE(FolderLock(folder.path).held());
    EXPECT_TRUE(FolderLock("/proc/none").held()) << "where nothing can be written";
}

// Gives each test a fresh folder. Reading goes through a new Settings, so no value can come from
// memory.
class SettingsTest : public testing::Test {
  protected:
    Settings reload() {
        Settings settings;
        settings.load();
        return settings;
    }
    void write(int value) {
        Settings settings = reload();
        settings.setInt("coins", value);
        ASSERT_TRUE(settings.writeIfChanged());
        // The write has to be finished before a test removes or replaces the file by hand.
        FileWriter::shared().finish();
    }

    TempFolder folder_;
};

TEST_F(SettingsTest, ValuesSurviveAndConvert) {
    Settings settings;
    settings.setInt("whole", 7);
    settings.setInt("large", 5'000'000'000);
    settings.setFloat("fraction", 4.99f);
    settings.setFloat("round", 2);
    settings.setText("text", "käse \x01\n");
    settings.setText("gone", "x");
    settings.remove("gone");
    EXPECT_TRUE(settings.writeIfChanged());

    const Settings stored = reload();
    EXPECT_EQ(stored.getInt("whole"), 7);
    EXPECT_EQ(stored.getFloat("whole"), 7);
    // Too large for 32 bits, so it is held at the largest int; getInt64 returns the whole number.
    EXPECT_EQ(stored.getInt("large"), INT32_MAX);
    EXPECT_EQ(stored.getInt64("large"), 5'000'000'000);
    EXPECT_EQ(stored.getFloat("fraction"), 4.99f);
    // The fraction is cut off, not rounded: 4.99 gives 4.
    EXPECT_EQ(stored.getInt("fraction"), 4);
    EXPECT_EQ(stored.getInt("round"), 2);
    EXPECT_EQ(stored.getText("text"), "käse \x01\n");
    // Numbers and texts aren't converted into each other; the caller's default is returned.
    EXPECT_EQ(stored.getText("whole", "none"), "none");
    EXPECT_EQ(stored.getInt("text", 3), 3);
    EXPECT_FALSE(stored.has("gone"));
}

TEST_F(SettingsTest, WritesOnlyWhatChanged) {
    write(1);
    Settings settings = reload();
    const auto file = folder_.path / "settings.json";
    // With the file gone, any write would show by bringing it back.
    std::filesystem::remove(file);
    // Setting the value it already has, or removing an unknown key, is no change. writeIfChanged
    // still returns true, as nothing failed.
    settings.setInt("coins", settings.getInt("coins"));
    settings.remove("unknown");
    EXPECT_TRUE(settings.writeIfChanged());
    EXPECT_FALSE(std::filesystem::exists(file));
}

TEST_F(SettingsTest, ADamagedFileIsKeptAsideAndItsCopyUsed) {
    write(1);
    write(2);
    // The closing brace is missing, as after a write that was cut off. The value 3 must not be
    // taken; the copy still has 2.
    ASSERT_TRUE(replaceFile(folder_.path / "settings.json", R"({"coins": 3)"));
    {
        LogLines log;
        EXPECT_EQ(reload().getInt("coins"), 2);
        ASSERT_EQ(log.lines.size(), 1u);
        EXPECT_THAT(log.lines[0], HasSubstr("settings.damaged-2"));
    }

    // Well formed, but the number overflows, which counts as damage too. The copy must have
    // survived the first rescue to give 2 again.
    ASSERT_TRUE(replaceFile(folder_.path / "settings.json", R"({"coins": 1e999})"));
    EXPECT_EQ(reload().getInt("coins"), 2);

    int aside = 0;
    for (const auto& entry : std::filesystem::directory_iterator(folder_.path))
        aside += entry.path().filename().string().starts_with("settings.damaged-");
    EXPECT_GE(aside, 1);
}

TEST_F(SettingsTest, AFailedWriteIsToldOnceAndTriedAgain) {
    Settings settings;
    settings.setInt("coins", 1);
    // A folder where the new file would go makes the write fail.
    std::filesystem::create_directory(folder_.path / "settings.json.new");
    {
        LogLines log;
        EXPECT_FALSE(settings.writeIfChanged());
        EXPECT_FALSE(settings.writeIfChanged());
        EXPECT_EQ(log.lines.size(), 1u);
    }
    std::filesystem::remove(folder_.path / "settings.json.new");
    // Nothing was set since, so the failed change must have remained waiting.
    EXPECT_TRUE(settings.writeIfChanged());
    EXPECT_EQ(reload().getInt("coins"), 1);
}
