// The shop's rows of pack cards, one card to a page: "offers/starter_packs", "offers/zarn_packs",
// "offers/stone_packs" and "offers/daily_sales". A row sets itself up whenever it is shown.
#pragma once

#include "engine/ui/scroll_view.h"
#include "game/meta/shop/offers/pack_buttons.h"

namespace game::shop {

class PackCarousel : public engine::Component {
 public:
  enum class Family { Starter, Zarn, Stone, DailySale };
  Family family = Family::Starter;
  engine::Ref<engine::ScrollView> scrollRect;  // its content holds the cards, in the order of the statuses

  void onInit();
  void onOut();
  void RecheckPackActive();  // after a purchase
  void Next() { Turn(1); }
  void Back() { Turn(-1); }
  void OnEndDrag() { isRectMove = true; }
  void ShowPage(int page);          // the arrows lead on from there, however the cards were moved
  void MoveToStonePack(int index);  // its flash sale begins at the next set-up

  void Enabled() override;
  void Disabled() override { onOut(); }
  void Update() override;

 private:
  enum class Pace { RealTime, GameTime };

  int LoadStatuses();  // returns the number of packs on offer
  std::vector<BaseInappPackButton*> Cards() const;
  void Turn(int by);
  void Slide(int page, float seconds, Pace pace = Pace::RealTime);
  void ShowArrows(bool on);

  std::vector<ButtonPackStatus> buttonStatus;
  int activeCount = 0, indexCurrent = 0, stonePackLoss = 0;
  bool isRectMove = false, needsSetUp = false;
};
ENUM_NAMES(PackCarousel::Family, Starter, Zarn, Stone, DailySale);

}  // namespace game::shop
