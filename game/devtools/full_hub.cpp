// The fleet's hub with every button that features can show, to judge its layout: --scene TestHome.
#include "game/state/progress/home/home_hub.h"

namespace game {

class FullHub : public engine::Component {
 public:
  void Start() override {
    using enum home::Entry;
    home::Hub& hub = *home::Hub::Now();
    for (const home::Entry entry : {SevenDays, Chat, BattlePass, BlackMarket, FrozenPack, FirstPurchase,
                                    PiggyBank, Newbie, Purchase, SpendGem, UserLevel, Christmas})
      hub.ShowButton(entry, true);
    for (const home::Entry entry : {Quests, DailyGift, Service, Newbie, BattlePass})
      home::SetBadge(entry, true);
    hub.SetNote(Newbie, "6 day(s)");
    hub.SetNote(FrozenPack, "1D 02:03:04");
  }
};
DESCRIBE(FullHub);

}  // namespace game
