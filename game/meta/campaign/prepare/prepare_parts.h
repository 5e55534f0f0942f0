// The parts of the prepare popups: booster cells, their purchase, and the hint that points at a control.
#pragma once

#include "engine/text/texts.h"
#include "game/state/progress/campaign/preparation.h"
#include "game/state/progress/stages/tutorial_manager.h"

namespace game::campaign {

// What "ShowBuyPopup" is opened with.
struct PrepareOffer {
  std::optional<BoosterType> boosterType = BoosterType::Power;  // only a booster is also given for a video
  engine::PictureRef sprite = {};
  int pricex1 = 1, pricex5 = 5;
  bool isGold = false;
  engine::Wording decs = {};
  engine::Callback<int> buyDoneAction = {};  // grants that many
};

// What "ShowSelectShipPopup" is opened with.
struct ShipTicketChoice {
  engine::Callback<ShipNumber> chosen = {};
};

// "campaign/parts/booster_cell". Its popup asks for GetBoosterUsingList when the battle starts.
class BoosterCellPrepareUI : public engine::Component {
 public:
  BoosterType boosterType = BoosterType::Power;

  static int GetBoosterNumber(BoosterType type);  // -1, with an error line, for one that has no cell
  bool IsSelected() const;
  void RefreshUI();
  void ClickAction();  // without a booster it opens the purchase
  void ClickActionExtendForSupper();

  void Created() override;
  void Enabled() override { RefreshUI(); }

 private:
  bool IsLocked() const;
  void IncreaseNumber(int bought);

  bool isSelected = false;
};

std::vector<BoosterType> GetBoosterUsingList(const engine::SceneObject& popup);  // of its cells

// Points at a button, half a second after Begin; pressing it stores that the hint was given. Until it is
// pressed or its screen goes, the back key and the top bar rest.
class PrepareHint : public engine::Component {
 public:
  float lockDelay = 0;  // seconds from the pointing until back key and top bar rest

  void Begin(progress::PrepareTut hint, engine::SceneObject& button) {
    waiting = Run(PointAt(hint, &button));
  }
  void End();

  void Disabled() override { End(); }

 private:
  engine::Routine PointAt(progress::PrepareTut hint, engine::Ref<engine::SceneObject> button);

  bool isShown = false;
  engine::RunningRoutine waiting;
  engine::Token backLock, topBarLock;
};

}  // namespace game::campaign
