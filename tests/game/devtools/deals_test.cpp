// Whatever happens to a deal, its price and its goods have both moved in the end, or neither, and game and
// server agree on it. Here each meets the worst mishaps; long/every_mishap_test.cpp plays them all.
#include "tests/game/devtools/deals/all.h"
#include "tests/game/devtools/deals/mishaps.h"

namespace game::deals {
namespace {

// Messages that change nothing that a player owns, and why.
const std::map<std::string, std::set<std::string>> kNoDeals{
    {"it only reads", {"w",  "2",  "3",  "6",  "d3", "d4", "d6",  "db",  "dF",  "dA",  "dB", "dqg", "wqg",
                       "d[", "d}", "e$", "dw", "e~", "e@", "dsg", "dcg", "pdg", "psg", "d%", "e1",  "d_",
                       "e7", "a7", "a8", "$",  "#",  "-",  "_",   "=",   "ed",  "{",   ",",  "ea"}},
    {"the session's own", {"b", "d"}},
    {"the player is there", {"d8", "d9", "%", "^"}},
    {"words and friends, which cost nothing", {"&", "*", ")", ".", "<", "?", "}"}},
    {"how others see the player", {"@"}},
    {"a match, which only its room decides", {"a4", "a5", "a6"}},
    {"a mail that was read or thrown away", {"dd", "dg"}},
    {"what achievements count, which each list tells anew", {"!"}}};

// Sorts each message that the server handles into one place, either the deals or one reason in
// kNoDeals. A new handler fails here until it has been given one.
TEST(Deals, CoverEveryMessageThatChangesSomething) {
  std::map<std::string, std::string> places;
  const auto add = [&](const std::string& code, const std::string& place) {
    EXPECT_TRUE(standin::Handlers::All().answers.contains(code)) << "there is no message " << code;
    // An empty place means that the code is new. Several deals may share a message, as many do
    // with "s", since they all stand at "deals"; a code under two reasons, or under a reason and
    // in a deal, fails.
    EXPECT_TRUE(places[code].empty() || places[code] == place)
        << code << " stands at " << places[code] << " and " << place;
    places[code] = place;
  };
  for (const auto& [reason, codes] : kNoDeals) {
    for (const std::string& code : codes) add(code, reason);
  }
  for (const Deal& deal : Deals::All()) {
    for (const std::string& code : deal.messages) add(code, "deals");
  }
  for (const auto& [code, answer] : standin::Handlers::All().answers)
    EXPECT_TRUE(places.contains(code)) << code
                                       << " needs a deal (tests/game/devtools/deals/deal.h), or, if it "
                                          "changes nothing, a place in kNoDeals";
}

struct WorstMishaps : testing::TestWithParam<Deal> {};

TEST_P(WorstMishaps, MovePriceAndGoodsTogetherOrNeither) {
  ExpectNoFaults({GetParam()}, Server::StandIn, kWorstMishaps);
}
// Test names may hold only letters, digits and underscores, so "a friend's energy" becomes
// "a_friend_s_energy". Deals whose names differ in nothing but punctuation would clash.
INSTANTIATE_TEST_SUITE_P(Of, WorstMishaps, testing::ValuesIn(Deals::All()),
                         [](const auto& info) { return TestNameOf(info.param); });

// Both are tapped with money for the dearer one. As kNone may not fail, at least one must be made;
// if both were, the goods would add up, but the currency would fall below zero and show as a debt.
TEST(Deals, ForTheSameMoneyAreNotBothMade) {
  constexpr std::pair<const char*, const char*> kRivals[] = {
      {"a rare chest for gems", "energy for gems"},
      {"an item of the daily store", "a rare chest for gems"},
      {"a level of the battle pass", "energy for gems"},
      {"a level of the first ship", "a level of the second ship"},
      {"a level of the first ship", "a level of a drone"},
      {"a level of an item", "a level of another item"}};
  // Each name in kRivals must be exactly that of a deal, as the result is read without a look at
  // whether one was found.
  const auto find = [](const char* name) { return *std::ranges::find(Deals::All(), name, &Deal::name); };
  for (const auto& [first, second] : kRivals)
    ExpectNoFaults({find(first), find(second)}, Server::StandIn, {kNone});
}

}  // namespace
}  // namespace game::deals
