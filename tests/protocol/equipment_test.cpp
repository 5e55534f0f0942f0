// The texts of the equipment's messages.
#include "protocol/messages/equipment.h"

#include "tests/protocol/pinned.h"

namespace {

// The texts are compared character by character, so the order of the keys is pinned along with
// their names and values.
TEST(Messages, OfEquipment) {
  using namespace protocol;
  // One item serves as a bare payload, as an entry of a list and as the value of d. Its 2.5 has an
  // exact binary form, so reading and writing give back the same digits.
  const std::string item =
      R"({"sT":1,"r":2,"t":3,"lv":4,"id":"x","m":[{"id":301,"tr":1,"v":[2.5]}],"tr":1,"eS":5})";
  Pin(OpenChests{1, 10}, R"({"c":"a&","md":1,"v":10})", R"({"d":[)" + item + R"(],"v":1,"co":2,"mC":3})");
  Pin(OpenSetChests{1}, R"({"c":"a_","v":1})", R"({"d":[],"v":1,"msC":2,"msC2":3})");
  Pin(FetchItems{}, R"({"c":"a7","si":0,"li":9999})", R"({"arr":[],"k":"9"})");
  Pin(FetchWornItems{}, R"({"c":"a8","sp":0})");
  // The key k is left out while it is unset, as the line above shows, and comes after sp once it
  // has a value.
  Pin(FetchWornItems{.k = "9"}, R"({"c":"a8","sp":0,"k":"9"})");
  Pin(EquipItem{"x", 2}, R"({"c":"a9","it":"x","sp":2})");
  Pin(SwapItems{1, 2}, R"({"c":"a=","sp":1,"tS":2})");
  Pin(ClaimItem{}, R"({"c":"a("})", item);
  // Here t is 0 and is still written, whereas the empty claim above writes nothing but its code. A
  // zero that was set must therefore stay distinct from a field that wasn't.
  Pin(ClaimItem{{0, 1, 2, 3, std::vector{4}}}, R"({"c":"a(","t":0,"sT":1,"r":2,"tr":3,"m":[4]})");
  Pin(ClaimItems{{{.r = 1, .tr = 0}}}, R"({"c":"a+","arr":[{"r":1,"tr":0}]})", R"({"d":[]})");
  Pin(UpgradeItem{"x", 4}, R"({"c":"a`","it":"x","lv":4})", item);
  Pin(RollModifiers{"x"}, R"({"c":"a#","it":"x"})", R"({"d":)" + item + "}");
  Pin(RenewModifiers{"x"}, R"({"c":"a@","it":"x"})");
  Pin(BurnItems{{"x", "y"}}, R"({"c":"a!","it":["x","y"]})", R"({"co":5})");
  Pin(FuseItems{{"x", "y", "z"}}, R"({"c":"a~","it":["x","y","z"]})", item);
  PinPush<ItemDropped>("a-", item);
  PinPush<ModifiersChanged>("a$", item);
}

}  // namespace
