#include "platform/base/text.h"

#include <gmock/gmock.h>

using namespace platform;

TEST(Text, Format) {
    EXPECT_EQ(format("{1} of {0}", 3, "two"), "two of 3");
    EXPECT_EQ(format("{0:00}:{1:00}", 7, 123), "07:123");
    EXPECT_EQ(format("{0:D2}{1:D}", -5, 40), "-0540");
    EXPECT_EQ(format("{0:0}|{0:0.0}|{0:00.##}|{0:P}", 2.5), "3|2.5|02.5|250.00%");
    EXPECT_EQ(format("{0} {1}", 4.99f, std::string("x")), "4.99 x");
    // A number that is no use to the form, and forms that belong to no number, stay readable.
    EXPECT_EQ(format("{0:Q} {0:00}", "text"), "text text");
    EXPECT_EQ(format("{0:Q}", 12), "12");
}

TEST(Text, FormatLeavesWhatHasNoArgument) {
    EXPECT_EQ(format("{0} {1} {name} {", 1), "1 {1} {name} {");
    EXPECT_EQ(format("{-1}{99999999999999999999}{}", 1), "{-1}{99999999999999999999}{}");
    EXPECT_EQ(format("{{0}", 1), "{1");
}

TEST(Text, NumberTextIsShortAndReadsBack) {
    const std::pair<double, const char*> cases[] = {
        {10, "10"}, {4.99, "4.99"}, {-0.5, "-0.5"}, {100000, "100000"}, {123456789012, "123456789012"},
        {-0.0, "0"}};
    for (const auto& [value, text] : cases) {
        EXPECT_EQ(numberText(value), text);
        EXPECT_EQ(parseNumber(text), value);
    }
    EXPECT_EQ(parseNumber(numberText(1e300)), 1e300);
    EXPECT_EQ(numberText(0.1f), "0.1");
}

TEST(Text, ParsersTakeWholeTextsOnly) {
    EXPECT_EQ(parseInt("-12"), -12);
    for (const char* wrong : {"", " 1", "1 ", "1.0", "0x10", "9223372036854775808"})
        EXPECT_FALSE(parseInt(wrong)) << wrong;
    EXPECT_EQ(parseNumber("1.5e2"), 150);
    for (const char* wrong : {"", "1,5", "1.5x", "inf", "nan", "1e999"})
        EXPECT_FALSE(parseNumber(wrong)) << wrong;
}

TEST(Text, SplitAndTrim) {
    EXPECT_THAT(split("a,,b,", ','), testing::ElementsAre("a", "", "b", ""));
    EXPECT_THAT(split("", ','), testing::ElementsAre(""));
    EXPECT_EQ(trim(" \t a b\r\n"), "a b");
    EXPECT_EQ(trim(" \n"), "");
}
