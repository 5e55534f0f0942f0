// Each deal meets every mishap, also on a server that keeps no replies and answers no reports.
#include "tests/game/devtools/deals/all.h"
#include "tests/game/devtools/deals/mishaps.h"

namespace game::deals {
namespace {

struct EveryMishap : testing::TestWithParam<std::tuple<Deal, Server>> {};

std::string NameOfTrial(const testing::TestParamInfo<std::tuple<Deal, Server>>& info) {
  return TestNameOf(std::get<Deal>(info.param)) +
         (std::get<Server>(info.param) == Server::Bare ? "_bare" : "");
}

TEST_P(EveryMishap, MovesPriceAndGoodsTogetherOrNeither) {
  const auto& [deal, server] = GetParam();
  ExpectNoFaults({deal}, server, kOtherMishaps);
  ExpectNoFaults({deal}, server, kWorstMishaps);
}
INSTANTIATE_TEST_SUITE_P(Of, EveryMishap,
                         testing::Combine(testing::ValuesIn(Deals::All()),
                                          testing::Values(Server::StandIn, Server::Bare)),
                         &NameOfTrial);

}  // namespace
}  // namespace game::deals
