// The fleet's hub with every button that features can show, to judge its layout: --scene TestHome.
#include "engine/text/texts.h"
#include "game/state/liveops/events/event_list.h"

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
    for (const home::Entry event : {Newbie, SpendGem}) liveops::NoteDaysLeft(hub, event, 14 * 86'400);
    hub.SetNote(FrozenPack, engine::Texts::Of("time-days-clock", 2, "23:58:48"));
  }
};
DESCRIBE(FullHub);

}  // namespace game
