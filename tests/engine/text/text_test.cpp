/*
 * Checks how text with tags becomes placed letters and how wordings follow the language. The
 * layout tests shape a text with a look, place it in an area and then read breaks, sizes and cuts
 * from the carets, the glyphs and the covered area. Shape has to come before Measure and Place.
 * The later tests write small font and text folders of their own and count what is logged or
 * found, since a broken asset must not stop the game.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/asset/check.h"
#include "engine/object/game.h"
#include "engine/text/text_layout.h"
#include "engine/text/texts.h"
#include "engine/text/utf8.h"
#include "engine/value/log.h"

using namespace engine;

namespace {

struct Text : testing::Test {
  Game game;
  TextLayout layout;
  TextLook look;

  Vec2 Measured(std::string_view text, float width = 0) {
    layout.Shape(text, look);
    return layout.Measure(width, look);
  }
  // The lines as they are read, from the carets' places.
  std::string Lines(std::string_view text, float width) {
    // y grows upward, so a caret lower than the one before it begins a new line. A blank or line
    // break that ends a line stays on that line, before the mark.
    layout.Shape(text, look);
    layout.Place({0, 0, width, 1000}, look);
    const std::u32string all = ToCharacters(text);
    std::string lines;
    for (int i = 0; i < static_cast<int>(all.size()); ++i) {
      if (i > 0 && layout.CaretAt(i).foot.y < layout.CaretAt(i - 1).foot.y) lines += '|';
      AddCharacter(lines, all[i]);
    }
    return lines;
  }
};

// Each span with what it changes, icons as their sheet's number.
std::string Told(std::string_view text, const IconSheet& icons) {
  const RichText rich = ParseRichText(text, &icons);
  std::string told;
  for (size_t i = 0; i < rich.spans.size(); ++i) {
    // A span holds only its beginning: it ends where the next one begins, and the last one with
    // the text.
    const TextSpan& span = rich.spans[i];
    const size_t end = i + 1 < rich.spans.size() ? rich.spans[i + 1].begin : rich.characters.size();
    told += '[';
    if (span.colored) told += Value<Color>::Write(span.color).Text() + ' ';
    if (span.size > 0) told += std::to_string(static_cast<int>(span.size)) + ' ';
    if (span.bold) told += "bold ";
    told += (span.icon ? "icon" : ToText(rich.characters.substr(span.begin, end - span.begin))) + ']';
  }
  return told;
}

TEST_F(Text, MarksNestAndBrokenOnesAreShownAsWritten) {
  IconSheet icons;
  icons["2"], icons["gem"];
  // Closing a tag ends its own kind, whatever else is open: the size of 40 goes on after the
  // colour is closed, and a closed inner colour gives way to the outer one. An unclosed tag holds
  // to the end, and an icon the sheet lacks stays as text.
  const struct {
    const char *text, *told;
  } cases[] = {
      {"a<color=#ff0000>b<size=40>c</color>d</size>e", "[a][#FF0000FF b][#FF0000FF 40 c][40 d][e]"},
      {"<color=\"#00FF0080\">never closed <b>at all", "[#00FF0080 never closed ][#00FF0080 bold at all]"},
      {"<color=#112233>a<color=#445566>b</color>c", "[#112233FF a][#445566FF b][#112233FF c]"},
      {"<sprite=2>12<sprite name=gem>x", "[icon][12][icon][x]"},
      {"<sprite=3><color=mud><size=big>1 < 2 <i>", "[<sprite=3><color=mud><size=big>1 < 2 <i>]"},
      {"<color=#12345>x</colour><", "[<color=#12345>x</colour><]"},
      {"", "[]"},
  };
  for (const auto& c : cases) EXPECT_EQ(Told(c.text, icons), c.told);
}

TEST_F(Text, AnyBytesCanBeShown) {
  EXPECT_EQ(ToCharacters("a\xC3\xA9\xF0\x9F\x9A\x80"), U"aé🚀");
  // Bytes that never occur in UTF-8, an overlong form, a sequence cut short, a surrogate, a value
  // past the last character and a stray continuation byte. Each must give U+FFFD without
  // swallowing the letter that follows.
  for (const char* bad : {"\xFF\xFE", "\xC0\x80", "\xE2\x82", "\xED\xA0\x80", "\xF5\x80\x80\x80", "\x80"}) {
    const std::u32string read = ToCharacters(std::string("<") + bad + ">");
    EXPECT_EQ(read.front(), U'<');
    EXPECT_EQ(read.back(), U'>');
    EXPECT_EQ(read[1], 0xFFFD);
  }
  LogCapture log;
  std::string bytes;
  for (int i = 0; i < 3000; ++i) bytes += static_cast<char>(game.random.Below(256));
  for (const float width : {0.f, 1.f, 300.f}) {
    Measured(bytes, width);
    layout.Place({0, 0, width, 50}, {.overflow = Overflow::Cut});
  }
  EXPECT_EQ(log.Count(LogLevel::Error), 0);
}

// As phones write emoji.
TEST_F(Text, AVariationSelectorShowsNothing) {
  for (const std::string sign : {"♥", "🚀", "1", ""})
    EXPECT_EQ(Measured(sign + "\ufe0f").x, Measured(sign).x) << sign;
}

TEST_F(Text, LinesEndWhereTheLanguageAllows) {
  look.size = 20;
  // Breaks keep to the language: French punctuation is not parted from its word by the blank
  // before it, no Japanese line begins with a comma or full stop, and Thai breaks between words
  // although no blanks part them. A word wider than the line, such as Donaudampfschiff at 92, is
  // torn.
  const struct {
    const char *language, *text, *lines;
    float width;
  } cases[] = {
      {"en", "Fire at will, captain", "Fire |at will, |captain", 80},
      {"en", "a\n\nb", "a\n|\n|b", 80},
      {"en", "Donaudampfschiff", "Donauda|mpfschiff", 92},
      {"fr", "Prix : 50 % !", "Prix : |50 % !", 76},
      {"fr", "un « mot »", "un |« mot »", 84},
      {"ru", "Урон в бою", "Урон |в бою", 80},
      {"ru", "Ваш урон — выше", "Ваш |урон — |выше", 96},
      {"ja", "こんにちは、世界。", "こんにち|は、世|界。", 84},
      {"ja", "敵のドローンだ", "敵の|ドローンだ", 104},
      {"ko", "함대에 오신", "함대에 |오신", 84},
      {"th", "เริ่มภารกิจของโลก", "เริ่มภารกิจของ|โลก", 135},
      {"th", "ยิงได้ที่ระเบิด", "ยิง|ได้ที่ระเบิด", 90},
  };
  for (const auto& c : cases) {
    Fonts::Get().SetLanguage(c.language);
    EXPECT_EQ(Lines(c.text, c.width), c.lines);
  }
}

TEST_F(Text, ArabicRunsToTheLeftAndNumbersInItDoNot) {
  const std::string text = "المستوى 12 a";
  layout.Shape(text, look);
  layout.Place({0, 0, 1000, 50}, look);
  const int length = layout.Characters();
  // The letters are characters 0 to 6, the digits 1 and 2 are 8 and 9, and the Latin a is 11.
  const auto x = [&](int character) { return layout.CaretAt(character).foot.x; };
  EXPECT_GT(x(0), x(6)) << "the first letter is the rightmost";
  EXPECT_GT(x(6), x(9)) << "the number stands left of the word";
  EXPECT_LT(x(8), x(9)) << "its digits run to the right";
  EXPECT_LT(x(length - 1), x(8));
  EXPECT_EQ(layout.CharacterAt({x(9), 25}), 9);
}

TEST_F(Text, ArabicLinesBeginBelowEachOtherInTheTextsPlace) {
  look.align = TextAlign::Left;
  for (const Overflow overflow : {Overflow::Show, Overflow::ShrinkThenCut}) {
    look.overflow = overflow;
    layout.Shape("مستوى\nالسفينة الحالي", look);
    layout.Place({0, 0, 1000, 200}, look);
    const float right = layout.covered.Max().x;
    EXPECT_EQ(layout.covered.x, 0) << "beside its icon, as a single line";
    EXPECT_LT(right, 999);
    // The second line begins at character 6, after five letters and the break. Left moves the
    // whole block to the left, but each line still begins at the block's right edge.
    for (const int first : {0, 6}) EXPECT_NEAR(layout.CaretAt(first).foot.x, right, 0.1f) << first;
  }
}

TEST_F(Text, LinesEndWhereAReaderPausesIfThatTakesNoMore) {
  look.size = 20;
  // The comma is the fifth of nine characters. At 150 two lines are needed anyway, so the break
  // moves back to it. At 75, with three characters a line, stopping there would take four lines
  // instead of three.
  EXPECT_EQ(Lines("冻结敌人，波数三次", 150), "冻结敌人，|波数三次");
  EXPECT_EQ(Lines("冻结敌人，波数三次", 75), "冻结敌|人，波|数三次");
  EXPECT_EQ(Lines("全ステージで追加報酬を獲得", 230), "全ステージで|追加報酬を獲得");
  EXPECT_EQ(Lines("Achète 10 fois à la boutique du jour", 230), "Achète 10 fois |à la boutique du jour");
  EXPECT_EQ(Lines("Tire à la mitrailleuse", 135), "Tire à la |mitrailleuse");
}

TEST_F(Text, NoWordStandsAloneBelowALine) {
  const std::string text = "Friends can send each other energy";
  layout.Shape(text, look);
  const float width = layout.Measure(0, look).x;
  // Five less than the whole line would push only the last word down. Breaking nearer the middle
  // keeps the widest line under 0.7 of the full width.
  layout.Place({0, 0, width - 5, 200}, look);
  EXPECT_LT(layout.covered.width, width * 0.7f);
  EXPECT_NEAR(layout.covered.Center().x, (width - 5) / 2, 0.1f);
  EXPECT_EQ(layout.covered.height, layout.Measure(width - 5, look).y) << "as few lines as before";
}

TEST_F(Text, WhatIsTooLargeIsCutOrShrunk) {
  const std::string text = "The enemy's mothership arrives";
  const Rect area{0, 0, 200, 45};
  look = {.size = 32, .overflow = Overflow::Shrink, .smallest = 8};
  layout.Shape(text, look);
  layout.Place(area, look);
  EXPECT_LE(layout.covered.width, 200.1f);
  EXPECT_LE(layout.covered.height, 45.1f);
  EXPECT_GT(layout.covered.height, 30) << "as large as it may be";
  const size_t letters = layout.glyphs.size();

  look.overflow = Overflow::Cut;
  layout.Shape(text, look);
  layout.Place(area, look);
  EXPECT_LE(layout.covered.width, 200.1f);
  EXPECT_LT(layout.glyphs.size(), letters);
  const uint32_t dot = Fonts::Get().First(false).font->Plain('.').glyph;
  EXPECT_EQ(layout.glyphs.back().glyph, dot);

  look = {.size = 32, .wrap = false, .overflow = Overflow::ShrinkThenCut, .smallest = 20};
  // The first name fits at some size between 20 and 32. The row of W is too wide even at 20, so it
  // is cut and ends in a dot.
  for (const auto& [name, isCut] : {std::pair{"Commander Ada", false}, {"WWWWWWWWWWWWWWWWWWWW", true}}) {
    layout.Shape(name, look);
    layout.Place({0, 0, 170, 45}, look);
    EXPECT_LE(layout.covered.width, 170.1f) << name;
    EXPECT_LT(layout.glyphs.front().size, 32) << name;
    EXPECT_EQ(layout.glyphs.back().glyph == dot, isCut) << name;
  }
}

TEST_F(Text, ALineThatWouldBecomeTooSmallIsBroken) {
  // The smallest size wins over the area and over wrap being off. "Ship upgrade now" would need
  // less than 20 to fit 140 on one line, so it is broken where two lines have room. At a height of
  // 30 they have none, and it stays one line at 20.
  look = {.size = 30, .wrap = false, .overflow = Overflow::Shrink, .smallest = 20};
  const struct {
    const char* text;
    float height;
    int lines;
  } cases[] = {
      {"Ship upgrade", 60, 1},
      {"Ship upgrade now", 60, 2},
      {"Ship upgrade now", 30, 1},     // no room for two
      {"Schiffsverbesserung", 60, 1},  // no word is torn
  };
  for (const auto& c : cases) {
    layout.Shape(c.text, look);
    layout.Place({0, 0, 140, c.height}, look);
    const float first = layout.CaretAt(0).foot.y, last = layout.CaretAt(layout.Characters()).foot.y;
    EXPECT_EQ(first > last ? 2 : 1, c.lines) << c.text;
    for (const PlacedGlyph& glyph : layout.glyphs) EXPECT_GE(glyph.size, 19.9f) << c.text;
  }
}

TEST_F(Text, TheQuickWayForNumbersGivesTheSamePicture) {
  for (const char* number : {"1", "12,345", "+9.87%", "-100"}) {
    layout.Shape(number, look);
    layout.Place({0, 0, 0, 0}, look);
    const std::vector<PlacedGlyph> quick = layout.glyphs;
    // The empty pair of tags adds no glyph but keeps the text from counting as a bare number. The
    // first glyphs were copied because the layout is used again here.
    layout.Shape(std::string(number) + "<b></b>", look);
    layout.Place({0, 0, 0, 0}, look);
    ASSERT_EQ(quick.size(), layout.glyphs.size());
    for (size_t i = 0; i < quick.size(); ++i) {
      EXPECT_EQ(quick[i].glyph, layout.glyphs[i].glyph);
      EXPECT_NEAR(quick[i].x, layout.glyphs[i].x, 0.01f) << number;
    }
  }
}

TEST_F(Text, EveryLanguageHasItsLetters) {
  LogCapture log;
  const std::vector<std::string> languages = Texts::Get().Languages();
  EXPECT_EQ(languages.size(), 14u);
  for (const std::string& code : languages) {
    EXPECT_TRUE(Texts::Get().SetLanguage(code));
    for (const char* key : {"language", "choose-ship", "level", "tap-to-start"})
      Measured(Texts::Of(key, 7), 300);
    Measured("Ада محمد प्रिया สมชาย 김민수 李小龍 さくら", 300);  // players' names
  }
  for (const LogCapture::Line& line : log.Lines()) ADD_FAILURE() << line.text;
}

// An asset folder of the test's own, deleted when it goes out of scope. It is declared before the
// Game that reads it and so outlives it. The path is the same each time, so only one may exist at
// once.
struct Folder {
  std::string path = testing::TempDir() + "text_test";
  Folder() {
    std::filesystem::create_directories(path + "/fonts"),
        std::filesystem::create_directories(path + "/texts");
  }
  ~Folder() { std::filesystem::remove_all(path); }
  void Write(const std::string& name, const std::string& text) { std::ofstream(path + "/" + name) << text; }
};

TEST(BrokenText, ABrokenFontLeavesBoxesAndOneLine) {
  Folder folder;
  folder.Write("fonts/fonts.json",
               R"({"fonts": {"torn": {"regular": "torn.ttf"}}, "order": {"": ["torn"]}})");
  folder.Write("fonts/torn.ttf", "this is no font");
  Game game;
  LogCapture log;
  game.Add<Fonts>(folder.path + "/fonts");
  TextLayout layout;
  for (const char* text : {"Wave 12", "12"}) {
    layout.Shape(text, {});
    layout.Place({0, 0, 300, 50}, {});
    for (const PlacedGlyph& glyph : layout.glyphs)
      EXPECT_TRUE(Fonts::Get().Drawn(*glyph.face, glyph.glyph).page);
  }
  EXPECT_EQ(log.Lines().size(), 1u);
  EXPECT_TRUE(log.Has("torn.ttf can't be used"));
}

TEST(Languages, KeysFollowTheLanguageAndFixedTextsDoNot) {
  Folder folder;
  folder.Write("texts/battle.json", R"({"wave": {"en": "Wave {0:00}", "xx": "{0}. Welle"},
                                        "number": {"en": "1,000.5", "xx": "1.000,5"}})");
  folder.Write("texts/home.json", R"({"only": {"en": "English"}, "fixed": "Need {0} gem!"})");
  Game game({.assets = folder.path});
  game.Add<Fonts>();
  LogCapture log;
  // Both say wave, but the first is a key that Now looks up in the present language, and the
  // second is shown as it stands.
  const Wording key = Wording::Key("wave", 7), fixed = "wave";
  EXPECT_EQ(key.Now(), "Wave 07");
  EXPECT_FALSE(Texts::Get().SetLanguage("yy"));
  EXPECT_TRUE(Texts::Get().SetLanguage("xx"));
  EXPECT_EQ(key.Now(), "7. Welle");
  // The separators come from the language's own "number" text, here 1.000,5, so thousands are
  // parted by points and the fraction by a comma.
  EXPECT_EQ(Format("{0:N0} {1:N1}", 1234567, 2.5), "1.234.567 2,5");
  EXPECT_EQ(fixed.Now(), "wave");
  // A text that xx lacks falls back to English without a log line. A key found nowhere is shown
  // itself and logged once in three tries.
  EXPECT_EQ(Texts::Of("only"), "English");
  EXPECT_EQ(Texts::Of("fixed", 2), "Need 2 gem!");
  for (int i = 0; i < 3; ++i) EXPECT_EQ(Texts::Of("nobody", i), "nobody");
  EXPECT_EQ(log.Lines().size(), 2u) << "the language and the key, once each";
  EXPECT_EQ(ReadAs<Wording>(ToJson(key)), key);
}

TEST(Languages, TheAssetCheckRefusesWhatWouldShowWrong) {
  // An empty mistake means the check must find nothing. The first case shows what is allowed:
  // placeholders in another order, a number format left out, and a text without words that is
  // equal in both languages.
  const struct {
    const char* texts;
    const char* mistake;
  } cases[] = {
      {R"({"k": {"en": "{0} of {1:N0} {{", "xx": "{1}: {0}"}, "part": {"en": "{0} / {1}", "xx": "{0} / {1}"}})",
       ""},
      {R"({"fixed": "Lucky Spin {0}"})", "is English only"},
      {R"({"language": {"en": "a", "xx": "b"}})", "also stands in"},
      {R"({"k": {"en": "a"}})", "no translation 'xx'"},
      {R"({"k": {"en": "a", "xx": ""}})", "no translation 'xx'"},
      {R"({"k": {"en": "a", "xx": "b", "yy": "c"}})", "unknown language 'yy'"},
      {R"({"k": {"en": "{0} of {1}", "xx": "{0} von {0}"}})", "other placeholders in 'xx'"},
      {R"({"k": {"en": "<b>{0}</b> left", "xx": "noch <b>{0}"}})", "other tags in 'xx'"},
      {R"({"k": {"en": "Lucky Spin", "xx": "Lucky Spin"}})", "still English in 'xx'"},
      {R"({"percent": {"en": "{0}%", "xx": "{0}\u00A0%"}, "k": {"en": "+5%", "xx": "5% mehr"}})",
       "blank before %"},
  };
  for (const auto& c : cases) {
    Folder folder;
    // Sets en and xx as the known languages, so yy is refused. The plain text in
    // line_messages.json passes, while one in b.json is reported as English only.
    folder.Write("texts/a.json", R"({"language": {"en": "English", "xx": "Other"}})");
    folder.Write("texts/line_messages.json", R"({"lost": "No connection"})");
    folder.Write("texts/b.json", c.texts);
    Game game({.assets = folder.path});
    game.Add<Fonts>();
    const std::vector<std::string> found = CheckAssets();
    ASSERT_EQ(found.size(), *c.mistake ? 1u : 0u) << c.texts << testing::PrintToString(found);
    for (const std::string& one : found) EXPECT_NE(one.find(c.mistake), one.npos) << one;
  }
}

}  // namespace
