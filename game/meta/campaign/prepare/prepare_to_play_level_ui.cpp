// "PrepareToPlayLevel": a level's popup in which the harder difficulties ask for stars, and ships for
// tickets.
#include "engine/tween/tween.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/currency/booster_data.h"
#include "game/meta/campaign/clear_enemy_process_ui.h"
#include "game/meta/campaign/play/battle_choices.h"
#include "game/meta/campaign/prepare/prepare_parts.h"
#include "game/net/login/login.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/progress/clear_enemy_data_runtime.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/reward_bonus_manager.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/kit/cells/reward_cell.h"
#include "game/ui/kit/dialogs/rewards_shown.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {

// A difficulty's tile that is a button: the popup says which one is chosen.
class ElementSelectModeCampaignUI : public ToggleSelectPlayMode {
 public:
  enum class State { Locked, Open, Passed };

  // Being chosen and being locked are independent: a locked difficulty can be looked at, and the
  // popup then shows what it still asks for.
  void SetState(bool isSelect, State state) {
    SetLook(state != State::Locked, state == State::Passed);
    Get<engine::Image>()->color = isSelect ? engine::Color{1, 1, 1} : kUnchosen;
    const kit::View parts(object);
    parts.Get<engine::Label>("Name").color = engine::Palette::Of(state == State::Locked ? "text" : "coin");
    parts.Show("Chosen", isSelect);
  }
};
DESCRIBE(ElementSelectModeCampaignUI);

// Makes a reward's cell a button with one action.
class RewardPrepareUI : public engine::Component {
 public:
  void Setup(engine::Callback<> action) {
    // GetOrAdd, since SetRewards comes by for each difficulty looked at and may meet the same cell
    // again.
    object->GetOrAdd<engine::TouchArea>();
    object->GetOrAdd<engine::Button>();
    kit::View(object).OnClick({}, std::move(action));
  }
};
DESCRIBE(RewardPrepareUI);

class PrepareToPlayLevelUI : public BasePopupUI, public Takes<progress::LevelChoice> {
 public:
  // In the order of TrialModePlay, as are the children of textModes: SelectMode uses one index for
  // both and needs a text for each tile.
  std::vector<Ref<ElementSelectModeCampaignUI>> elementModes;
  Ref<engine::SceneObject> stars, textModes;  // a child for each star, and for each difficulty
  Ref<engine::FadeGroup> requireCG;
  RewardItem stoneCurrent = RewardItem::Stone1;

  static int GetRewardClearEnemyByMode(TrialModePlay mode) { return 4 + 3 * static_cast<int>(mode); }

  void SetUp(const progress::LevelChoice& choice) override {
    // Comes first: Passed() and HasStarsFor() read level, and the ship popup reads LevelPlay to
    // decide on its own hint.
    GameManager::Instance()->LevelPlay = level = choice.level;
    GameManager::Instance()->modePlay = GamePlayMode::Campaign;
    Parts().SetText("Title", engine::Wording::Key("txt-stagex", level));
    SetupMode();
    SetupStars(Passed());
    // The ship of an earlier choice stays while a ticket for it is left; otherwise it is ship 1,
    // which the ticket popup doesn't sell.
    SetShipAnim(BoosterDataSystem::GetShipTicket(shipChoose) > 0 ? shipChoose : ShipNumber(1));
    ShowHint();
  }

  // The next difficulty to beat, or the one before it for want of stars.
  void SetupMode() {
    // With all three passed the last stays chosen. With one passed and too few stars for mode 1,
    // mode 0 is chosen, a replay. Mode 0 itself must ask for no more stars than the player has, as
    // nothing lies below it.
    int mode = std::min(Passed(), 2);
    if (!HasStarsFor(static_cast<TrialModePlay>(mode))) --mode;
    SelectMode(mode);
  }

  void SetupStars(int star) {
    // With star at 2 the first two children are on and the rest off.
    for (engine::SceneObject* one : stars->Children()) one->SetActive(star-- > 0);
  }

  void SelectMode(int mode) {
    using State = ElementSelectModeCampaignUI::State;
    campaignMode = static_cast<TrialModePlay>(mode);
    for (int index = 0; index < std::ssize(elementModes); ++index) {
      // With one passed, tile 0 is Passed, tile 1 Open and tile 2 Locked.
      const State state = index < Passed() ? State::Passed : index == Passed() ? State::Open : State::Locked;
      elementModes[index]->SetState(index == mode, state);
      textModes->Children().at(index)->SetActive(index == mode);
    }
    const bool isReached = mode <= Passed();
    passRequire = isReached && HasStarsFor(campaignMode);

    const kit::View parts = Parts();
    // Ends a fade still running, so that quick switching doesn't leave two tweens on one alpha.
    engine::TweensOf(*requireCG).End();
    engine::Tween(requireCG).To(&engine::FadeGroup::alpha, passRequire ? 0 : 1, 0.2f);
    // A met requirement keeps the old text, which is still readable while it fades out. An
    // unreached difficulty asks for the easier one first, even if stars are missing too.
    if (!passRequire) {
      const int needed = progress::StarsRequired(level, campaignMode);
      parts.SetText("Requirement", isReached ? engine::Wording::Key("prepare-stars", needed)
                                             : engine::Wording::Key("play-beat-easier"));
    }
    parts.Get<kit::PriceButton>("Play").SetPrice(RewardItem::Energy, progress::EnergyToPlay(campaignMode));
    SetRewards();
    parts.Show("ClearEnemies", Login::Get().IsOnline());
    if (Login::Get().IsOnline()) {
      parts.Get<ClearEnemyProcessUI>("ClearEnemies")
          .Setup(progress::ClearEnemyDataRuntime::GetProcess(level, campaignMode), campaignMode);
    }
  }
  void LeftBtnEvent() { SelectMode(std::max(0, static_cast<int>(campaignMode) - 1)); }
  void RightBtnEvent() { SelectMode(std::min(2, static_cast<int>(campaignMode) + 1)); }

  void ShowSelectShipUI() {
    CanvasPopup::instance()->Show("ShowSelectShipPopup",
                                  ShipTicketChoice{{this, &PrepareToPlayLevelUI::SetShipAnim}});
  }

  void ShowInfoRewardItem(RewardItem item) {
    CanvasPopup::instance()->Show("ShowDialogItemInfo", kit::ItemInfoChoice{item});
  }
  void ShowInfoCoin() { ShowInfoRewardItem(RewardItem::Gold); }
  void ShowInfoGem() { ShowInfoRewardItem(RewardItem::Gem); }
  void ShowInfoStone() { ShowInfoRewardItem(stoneCurrent); }
  void ShowInfoChest() { ShowInfoRewardItem(RewardItem::ChestRandom); }

  void PlayBtnEvent() {
    // SelectMode has already written the reason into this text, so shaking it is the whole answer.
    if (!passRequire) return UIExtension::ShakeRotation(Parts().Get<engine::Frame>("Requirement"), 0.65f, 10);
    const int energy = progress::EnergyToPlay(campaignMode);
    // The checks come before the lines that store the choice and lend the ship, so a refusal
    // changes none of that.
    if (!IsOpen() || !HasEnergyFor(energy)) return;

    const std::vector<BoosterType> boosters = GetBoosterUsingList(*object);
    // Stored only now; looking through the difficulties touches just this popup's campaignMode.
    GameManager::Instance()->trialModePlay = campaignMode;
    GameManager::LendShip(shipChoose);
    GameManager::Instance()->DecreaseBoosterData(true);
    services::TrackingManager::Instance()->CampaignPlay(level);
    StartBattle(*this, GamePlayMode::Campaign, energy, boosters);
  }

  // Serves both SetUp and the ship popup's answer. It remembers and shows the ship; no ticket is
  // taken here.
  void SetShipAnim(ShipNumber ship) {
    shipChoose = ship;
    ShowShipOn(Parts().Get<engine::Skeleton>("Hull"), ship.Index());
    Parts().SetText("Ship/Name", ShipDataManager::GetShipNameTxt(ship.Index()));
  }

  // What the first win on a harder difficulty brings stays a secret.
  void SetRewards() {
    // With one passed, mode 0 is a replay and lists its replay rewards, while mode 1 shows just a
    // single ChestRandom.
    const bool isReplay = static_cast<int>(campaignMode) < Passed();
    const rewards::Rewards shown =
        campaignMode == TrialModePlay::NORMAL || isReplay
            ? progress::RewardBonusManager::GetBonusRewardCampaign(level, campaignMode, isReplay)
            : rewards::Rewards{{RewardItem::ChestRandom, 1}};
    kit::RewardRow& row = Parts().Get<kit::RewardRow>("Rewards");
    row.Show(shown);
    for (size_t i = 0; i < shown.size(); ++i) {
      // Cells and rewards pair up by position, so row.Show has to come first and leave a child for
      // each reward.
      engine::SceneObject* cell = row.object->Children()[i];
      const RewardItem item = shown[i].rewardItem;
      if (item == RewardItem::ship_2 || item == RewardItem::ship_3)
        kit::View(cell).SetText("Amount", engine::Wording::Key("prepare-new"));
      cell->GetOrAdd<RewardPrepareUI>().Setup({this, [this, item] { ShowInfoRewardItem(item); }});
    }
  }

 private:
  kit::View Parts() const { return object; }
  // A count, used both as the number of stars and as the index of the next difficulty to beat.
  int Passed() const { return progress::LevelDataRuntime::GetPassedLevel(level); }
  bool HasStarsFor(TrialModePlay mode) const {
    return progress::LevelDataRuntime::StarTotal() >= progress::StarsRequired(level, mode);
  }

  void ShowHint() {
    using namespace BoosterDataSystem;
    using enum progress::PrepareTut;
    // The level in the table counts, not the one in a hint's name: TutLv4Booster comes at level 5
    // and TutLv12Ship at level 2. No level occurs twice, so at most one hint fits.
    const struct {
      progress::PrepareTut tut;
      const char* button;
      int level, owned;
    } hints[] = {{TutLv4Booster, "Boosters/Power", 5, PowerNumber()},
                 {TutLv7Booster, "Boosters/Super", 7, SuperNumber()},
                 {TutLv10Booster, "Boosters/Bomb", 10, BombNumber()},
                 {TutLv12Ship, "Ship", 2, GetShipTicket(ShipNumber(2))}};
    for (const auto& hint : hints) {
      // Something must be owned, because a press on a booster without stock would open the
      // purchase instead.
      if (hint.level == level && hint.owned > 0 && progress::TutorialManager::GetTutStat(hint.tut) == 0)
        return Get<PrepareHint>()->Begin(hint.tut, Parts().Find(hint.button));
    }
  }

  int level = 1;
  ShipNumber shipChoose{1};
  TrialModePlay campaignMode = TrialModePlay::NORMAL;
  bool passRequire = false;
};
DESCRIBE(PrepareToPlayLevelUI, elementModes, stars, textModes, requireCG, stoneCurrent, SetupStars,
         SelectMode, LeftBtnEvent, RightBtnEvent, ShowSelectShipUI, ShowInfoRewardItem, ShowInfoCoin,
         ShowInfoGem, ShowInfoStone, ShowInfoChest, PlayBtnEvent);

}  // namespace game::campaign
