/*
 * Feeds small JSON texts to one sample record and checks what is written back. A text is either
 * read whole, with gaps filled from the defaults, or refused with a JsonError.
 */
#include "protocol/record.h"

#include <gtest/gtest.h>

namespace {

// Counting starts at 1, so Gold is 2 and a 3 has no name.
enum class Metal { Iron = 1, Gold };
ENUM_NAMES(Metal, Iron, Gold);

// Holds one field of each kind that the cases need: a number, an array, an enum, a map and two
// optionals.
struct Crate {
  int count = 7;
  std::array<int, 2> size{};
  Metal metal = Metal::Iron;
  engine::OrderedMap<int, std::string> labels;
  std::optional<bool> open;
  std::optional<float> weight;
  FIELDS(count, size, metal, labels, open, weight);
  // Read has to ask this, or the case with a count of -1 would pass.
  bool Valid() const { return count >= 0; }
};

TEST(Record, IsReadCompleteOrRefusedWhole) {
  // What the defaults alone give: the unset optionals are left out. The other string only marks
  // the cases that must throw.
  const std::string plain = R"({"count":7,"size":[0,0],"metal":1,"labels":{}})", refused;
  // A null counts as missing, also inside an array or a map. A short array keeps its default for
  // the rest, a long one is cut, and numbers that fit an int are held within 100000000 either way.
  // An enum may come as its name but is written as its number.
  const std::pair<std::string, std::string> cases[] = {
      {"{}", plain},
      {"null", plain},
      {R"({"count":null,"size":null,"labels":{"1":null},"open":null,"unknown":[]})", plain},
      {R"({"size":[3],"metal":"Gold"})", R"({"count":7,"size":[3,0],"metal":2,"labels":{}})"},
      {R"({"size":[3,null,5],"labels":{"4":"a"},"open":false})",
       R"({"count":7,"size":[3,0],"metal":1,"labels":{"4":"a"},"open":false})"},
      {R"({"size":[2147483647,-2147483648]})",
       R"({"count":7,"size":[100000000,-100000000],"metal":1,"labels":{}})"},
      {"[]", refused},
      {R"({"count":"7"})", refused},
      {R"({"count":7.5})", refused},
      {R"({"count":5000000000})", refused},
      {R"({"count":-1})", refused},
      {R"({"size":[1,"2"]})", refused},
      {R"({"metal":3})", refused},
      {R"({"labels":{"x":"a"}})", refused},
      {R"({"open":1})", refused},
      {R"({"weight":1e90})", refused},
  };
  for (const auto& [text, expected] : cases) {
    // Parsed before the check, so that a broken text can't pass for a refused record.
    const engine::Json json = engine::Json::Parse(text);
    if (expected == refused)
      EXPECT_THROW(protocol::Read<Crate>(json), engine::JsonError) << text;
    else
      EXPECT_EQ(protocol::Write(protocol::Read<Crate>(json)).Write(), expected) << text;
  }
}

}  // namespace
