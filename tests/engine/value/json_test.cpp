/*
 * Checks that JSON survives reading and writing unchanged, that errors name the line they stand
 * on, and that absent, null and empty stay apart.
 */
#include "engine/value/json.h"

#include <gtest/gtest.h>

using engine::Json;
using engine::JsonError;

TEST(Json, KeepsOrderAndExactNumbersThroughAReadAndAWrite) {
  const char* texts[] = {
      R"({"z":1,"a":[true,null,"x"],"m":{}})",
      R"([9223372036854775807,-9223372036854775808,0.1,3])",
      R"({"q":"\" \\ \n \u0001 é"})",
      R"([])",
  };
  // The largest and smallest 64-bit integers would lose digits if they passed through a double.
  for (const char* text : texts) EXPECT_EQ(Json::Parse(text).Write(), text);
  EXPECT_EQ(Json(3.0).Write(), "3");
  EXPECT_EQ(Json::Parse(Json(3.0).Write()), Json(3.0));
  EXPECT_EQ(Json(0.1f).Write(), "0.1");
}

TEST(Json, TellsTheLineOfEveryMistake) {
  // A repeated key is told at its second place, and a text that ends too early at the line where
  // it ends.
  const struct {
    const char* text;
    int line;
  } cases[] = {
      {"{\n\"a\": 1,\n\"a\": 2}", 3}, {"[1,\n2,\n]", 3}, {"{\"a\": 1\n", 2}, {"", 1}, {"[1] x", 1},
  };
  for (const auto& c : cases) {
    try {
      Json::Parse(c.text);
      ADD_FAILURE() << c.text;
    } catch (const JsonError& e) {
      EXPECT_EQ(e.line, c.line) << c.text << ": " << e.what();
    }
  }
  const Json json = Json::Parse("{\"a\":\n5\n,\n\"b\": \"x\"}");
  EXPECT_EQ(json.At("a").line, 2);
  EXPECT_EQ(json.At("b").line, 4);
  EXPECT_THROW(json.At("b").Int(), JsonError);
  EXPECT_THROW(json.At("c"), JsonError);
  // Nesting this deep has to end in an error and not exhaust the stack.
  EXPECT_THROW(Json::Parse(std::string(100000, '[')), JsonError);
}

TEST(Json, TellsAbsentFromNullAndEmpty) {
  const Json json = Json::Parse(R"({"n":null,"e":{}})");
  EXPECT_EQ(json.Find("x"), nullptr);
  ASSERT_NE(json.Find("n"), nullptr);
  EXPECT_TRUE(json.Find("n")->IsNull());
  EXPECT_TRUE(json.Find("e")->Members().Empty());
}
