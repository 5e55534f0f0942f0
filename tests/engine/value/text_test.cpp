/*
 * Pins down the edge cases of the text helpers: splitting and joining, strict against lenient
 * number reading, and encodings that must give back the bytes they were given.
 */
#include "engine/value/text.h"

#include <gtest/gtest.h>

using namespace engine;
using Parts = std::vector<std::string>;

TEST(Text, SplitsAndJoins) {
  EXPECT_EQ(Split("a,,b,", ","), (Parts{"a", "", "b", ""}));
  EXPECT_EQ(Split("", ","), Parts{""});
  EXPECT_EQ(Words("  1 0\t2\n"), (Parts{"1", "0", "2"}));
  EXPECT_EQ(Join({"a", "", "b"}, "--"), "a----b");
  EXPECT_EQ(Trim(" \n x y\t"), "x y");
  EXPECT_EQ(Replace("aaa", "aa", "b"), "ba");
}

TEST(Text, ReadsNumbersStrictlyOrKindly) {
  EXPECT_EQ(ParseInt("-12"), -12);
  // 2147483648 is one above the largest 32-bit int, so overflow counts as a failed read.
  for (const char* text : {"", " 1", "1 ", "1x", "+1", "1.0", "2147483648"})
    EXPECT_FALSE(ParseInt(text)) << text;
  EXPECT_EQ(ParseNumber("-1.5e2"), -150);
  for (const char* text : {"", "inf", "nan", "1,5", "0x10"}) EXPECT_FALSE(ParseNumber(text)) << text;
  EXPECT_EQ(NumberIn(" +1,250.5 "), 1250.5);
  EXPECT_EQ(NumberIn("many", 7), 7);
}

TEST(Text, EncodingsBringBackEveryByte) {
  std::string bytes;
  // The text grows by a byte a round, from empty on, and so passes through all three Base64
  // padding cases.
  for (int i = 0; i < 256; ++i) {
    EXPECT_EQ(FromBase64(ToBase64(bytes)), bytes);
    EXPECT_EQ(FromHex(ToHex(bytes)), bytes);
    EXPECT_EQ(UrlUnescape(UrlEscape(bytes)), bytes);
    bytes += static_cast<char>(i);
  }
  EXPECT_EQ(ToBase64("light work."), "bGlnaHQgd29yay4=");
  EXPECT_EQ(UrlEscape("a b+c/\xC3\xA9~"), "a%20b%2Bc%2F%C3%A9~");
  // A plus reads as a space; a percent sign without two hex digits after it stays.
  EXPECT_EQ(UrlUnescape("100%+a%2"), "100% a%2");
  for (const char* text : {"abc", "ab=c", "ab c", "===="}) EXPECT_FALSE(FromBase64(text)) << text;
  for (const char* text : {"0", "0g"}) EXPECT_FALSE(FromHex(text)) << text;
}
