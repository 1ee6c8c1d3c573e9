/*
 * Checks the texts of the game: the language file, the filling of placeholders, the short forms of
 * big numbers and the description tables. The fixture puts a folder of its own on the search path,
 * where the tests write their files before they have them loaded.
 */
#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"
#include "core/text/ZR_TextMgr.h"
#include "tests/TestFolder.h"

#include <gtest/gtest.h>

class Texts : public testing::Test
{
protected:
    Texts() { files::addSearchPath(folder.path("")); }
    // The search paths are shared by the whole program. They are cleared before the folder member
    // is destroyed, so none is left pointing to it.
    ~Texts() override { files::clearSearchPaths(); }
    TestFolder folder;
};

TEST_F(Texts, ComeFromTheLanguageFile)
{
    // The later of two equal numbers wins, only the first equals sign divides, and a written \n
    // becomes a line break. The line that starts with a blank and the last one, which has no line
    // end, give no text.
    files::write("language/language_zh.ini", "10000001=first\n10000002=a=b\\nc\r\nno text\n10000001=更新\n"
                                             " 10000003=blank\n10000004=cut o");
    ZR_TextMgr::sharedZR_TextMgr()->loadText("zh");
    EXPECT_EQ(getText(10000001), "更新");
    EXPECT_EQ(getText(10000002), "a=b\nc");
    EXPECT_EQ(getText(10000003), "");
    EXPECT_EQ(getText(10000004), "");
    // Loading a language without a file also drops the texts loaded before.
    ZR_TextMgr::sharedZR_TextMgr()->loadText("missing");
    EXPECT_EQ(getText(10000001), "");
}

TEST(Fill, NothingInATextCanHarm)
{
    const std::string name = "關羽";
    EXPECT_EQ(fillIn("%s%d级，胜率%d%%", name, 7, 50u), "關羽7级，胜率50%");
    EXPECT_EQ(fillIn("%02d:%02d %.1fMB %lld", 3, 14, 2.25, 5'000'000'000), "03:14 2.2MB 5000000000");
    // The value decides how it is printed, not the letter: a name fits %d, and 2.7 stays 2.7.
    EXPECT_EQ(fillIn("%d %f %d %s", name, 3, 2.7, -1), "關羽 3.000000 2.7 -1");
    // A filled-in "%s" isn't filled again, and placeholders without a value stay as they are.
    EXPECT_EQ(fillIn("%s %s%n %999999999d 5%", "%s"), "%s %n %999999999d 5%");
    // The first placeholder prints nothing but uses up the 1, so %-4d gets the 2.
    EXPECT_EQ(fillIn("%.-.d|%5攻|% d|%-4d|%ll", 1, 2), "|%5攻|% d|2   |%ll");
}

TEST(Fill, BigNumbersAreShort)
{
    // Shortened from 100000 on, and cut rather than rounded: 99999999 gives 9999万.
    for (const auto& [number, text] : std::initializer_list<std::pair<long long, const char*>>{
             {-5, "-5"}, {99'999, "99999"}, {100'000, "10万"}, {99'999'999, "9999万"}, {100'000'000, "1亿"}})
        EXPECT_EQ(formatBigNumber(number), text);
    // Shortened just where nothing is lost: 18000 is 1.8万, but 16666 stays whole.
    for (const auto& [number, text] :
         std::initializer_list<std::pair<long long, const char*>>{{9'000, "9000"},
                                                                  {18'000, "1.8万"},
                                                                  {16'666, "16666"},
                                                                  {400'000'000, "4亿"},
                                                                  {125'000'000, "1.25亿"},
                                                                  {100'010'000, "10001万"}})
        EXPECT_EQ(amountText(number), text);
}

TEST_F(Texts, DescriptionTablesAreFoundByFileNumberAndName)
{
    files::write("xml/description/config.xml",
                 "<all><f path='a.xml'/><f/><f path='lost.xml'/><f path='a.xml'/></all>");
    files::write("xml/description/a.xml",
                 R"(<table><x id="5" zh="五" r="0x" open="TRUE" r="2"/><x id="" zh="again"/>
        <x/><x number="65543" zh="七" r="-7 points"/></table>)");
    ZR_DescriptionCommonTable::getInstance()->loadConfig();
    // Found by the low 16 bits of id or number: 65543 is 65536 + 7 and answers to 7.
    EXPECT_EQ(ZR_GameInfo::GetDescription("a.xml", 5), "五");
    EXPECT_EQ(ZR_GameInfo::GetDescription("a.xml", 7), "七");
    EXPECT_EQ(ZR_GameInfo::GetConfigCommon("a.xml", 7)->toInt("r"), -7);
    // The first of two equal attributes counts, and "0x" holds no number, so this is 0 and not 2.
    EXPECT_EQ(ZR_GameInfo::GetConfigCommon("a.xml", 5)->toInt("r"), 0);
    EXPECT_TRUE(ZR_GameInfo::GetConfigCommon("a.xml", 5)->toBoolean("open"));
    EXPECT_FALSE(ZR_GameInfo::GetConfigCommon("a.xml", 7)->toBoolean("open"));
    EXPECT_EQ(ZR_GameInfo::GetConfigCommon("a.xml", 6), nullptr);
    EXPECT_EQ(ZR_GameInfo::GetConfigValue("lost.xml", 5, "zh"), "");
    EXPECT_EQ(ZR_GameInfo::GetConfigValue("other.xml", 5, "zh"), "");
}
