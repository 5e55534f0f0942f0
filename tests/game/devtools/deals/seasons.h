// The seasonal event, in both variants.
#pragma once

#include "game/state/liveops/seasonal/halloween_event_manager.h"
#include "game/state/shop/store/in_app_manager.h"
#include "standin/server/messages/tally.h"
#include "tests/game/devtools/deals/deal.h"

namespace game::deals {
namespace {

using liveops::HalloweenEventManager;
using protocol::HalloweenEventType;
using protocol::SeasonalCode;
using standin::Act;

// Registers five deals for one variant of the seasonal event, and is instantiated once for each
// variant. The constructor describes what differs between the deals, and Add completes each with
// the preparation, name and marks they share. Both variants use the same manager, so Marks sets
// the variant's type before it reads.
class SeasonDeals {
 public:
  explicit SeasonDeals(HalloweenEventType type) : type(type) {
    Add("the paid line of ", SeasonalCode(type, "d^", "e2"), {},
        [] { shop::InAppManager::PurchaseProduct(shop::ShopID::signinevent999); }, {{"isPaid", 1}});
    Add("a day of ", SeasonalCode(type, "d&", "e3"), {},
        [] {
          if (Season().loginFreeReward.CanClaim(0))
            TakePrize(HalloweenEventManager::FreeLoginReward(0), [] { Season().ClaimFreeLogin(0); });
        },
        {{"gold", 2000}, {"free", 1}});
    // The 3000 kills go into the server's tally so that mission 2 is due. Its 80 points come on
    // top of the 60 that Add gives: 60 + 80 = 140.
    Add(
        "a mission of ", SeasonalCode(type, "d*", "e4"),
        [](standin::Context& c) { standin::Count(c, Act::EnemyKilled, 3000); },
        [] { Season().ClaimQuest(2); }, {{"missions", 1}, {"points", 80}});
    // The offer costs exactly the 60 points set in Add, which leaves 0.
    Add("an offer of ", SeasonalCode(type, "d(", "e5"), {},
        [] {
          constexpr int kGems = 5;
          if (Season().CanExchange(kGems))
            TakePrize({HalloweenEventManager::ExchangeRewards().at(kGems)},
                      [] { Season().ExchangeGift(kGems); });
        },
        {{"crystal", 30}, {"exchanges", 1}, {"points", -60}});
    // Add gives the price of one unlocked day in gems, so this deal has just enough.
    Add("the next day of ", SeasonalCode(type, "d)", "e6"), {}, [] { Season().UnlockDay(); },
        {{"crystal", -HalloweenEventManager::kGemPriceUnlock}, {"unlockedDays", 1}});
  }

 private:
  static HalloweenEventManager& Season() { return HalloweenEventManager::Get(); }

  void Add(const std::string& name, const char* code, std::function<void(standin::Context&)> prepare,
           std::function<void()> tap, const Holdings& moves) {
    const bool isHalloween = type == HalloweenEventType::Hlw;
    const std::string record = isHalloween ? "halloween" : "christmas";
    Deals::All().push_back(
        {.name = name + (isHalloween ? "Halloween" : "Christmas"),
         .messages = {code},
         .prepare =
             [=](TestServer& server) {
               server.Give("crystal", HalloweenEventManager::kGemPriceUnlock);
               server.AsPlayer([=](standin::Context& c) {
                 c.account.features["seasonal"][record]["points"] = 60;
                 // Most deals pass {} here, and calling an empty std::function would throw.
                 if (prepare) prepare(c);
               });
             },
         .tap = [=](engine::Component&) { tap(); },
         .moves = [=] { return moves; },
         .marks = [=, type = type](TestServer& server) { return Marks(server, type, record); },
         .isRead = !isHalloween});
  }
  static Holdings Marks(TestServer& server, HalloweenEventType type, const std::string& record) {
    // The taps do not set the type, so they act on the variant that was set here last.
    Season().type = type;
    Season().Read();
    Settle();
    Holdings marks{{"points", KeptBy(server, "seasonal/" + record + "/points")}};
    // These five lie under "current", but the points do not. The short names are the keys that the
    // moves use.
    for (const char* name : {"isPaid", "free", "missions", "exchanges", "unlockedDays"})
      marks[name] = KeptBy(server, "seasonal/" + record + "/current/" + name);
    return marks;
  }

  const HalloweenEventType type;
};
// These objects exist for their constructors, which add the ten deals while the program starts.
const SeasonDeals halloweenDeals(HalloweenEventType::Hlw), christmasDeals(HalloweenEventType::Noel);

}  // namespace
}  // namespace game::deals
