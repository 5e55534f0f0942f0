// "DialogPlayBossMode": the difficulty, ship, drones and boosters for a fight with one boss.
#include "engine/tween/tween.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/campaign/play/battle_choices.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/progress/boss_mode/boss_mode_manager.h"
#include "game/state/progress/campaign/preparation.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/popup_arguments.h"

namespace game::campaign {
namespace Bosses = progress::BossModeManager;

// Prepares a fight with one boss: SetUp takes the boss, writes it into the shared selection and
// GameManager, shows it and switches on a difficulty. SelectPlayMode then carries the chosen
// toggle into trialModePlay, from which EnergyReq works out the price, so it must run before the
// play button is drawn or pressed. PlayBtnEvent checks again that the boss is reached and the
// battle can start.
class DialogPlayBossMode : public BasePopupUI, public Takes<progress::BossChoice> {
 public:
  std::vector<Ref<ToggleSelectPlayMode>> toggleSelectPlayModes;
  Ref<engine::Skeleton> skeBoss;
  engine::Event<int> onShipChanged;  // the index of the ship in use: at each opening, and after a ship choice

  void SetUp(const progress::BossChoice& choice) override {
    if (choice.bossNumber < 1 || choice.bossNumber > Bosses::TotalBoss)
      throw std::out_of_range("no such boss");
    boss = choice.bossNumber - 1;
    Bosses::Select(boss);
    GameManager::Instance()->LevelPlay = Bosses::LevelOf(boss);
    if (Bosses::Selected().LastBossModeSelected == 0) TrackPlay();

    ShowBoss();
    for (int index = 0; const auto& toggle : toggleSelectPlayModes) toggle->SetStatus(index++, Passed());
    // The hardest open difficulty is preselected: none passed gives toggle 0, and two or three
    // passed give toggle 2, the last one.
    toggleSelectPlayModes.at(std::min(Passed(), 2))->SetToggleManual(true);
    SelectPlayMode();
    ShipChosen();
  }

  void SelectPlayMode() {
    const auto on =
        std::ranges::find_if(toggleSelectPlayModes, [](const auto& one) { return one->isToggleOn(); });
    if (on == toggleSelectPlayModes.end()) return;
    const int difficulty = static_cast<int>(on - toggleSelectPlayModes.begin());
    Bosses::Selected().LastBossModeSelected = difficulty;
    GameManager::Instance()->trialModePlay = static_cast<TrialModePlay>(difficulty);
    // A difficulty opens once the count of passed ones reaches its index: with 1 passed, 0 and 1
    // can be played and 2 can't.
    ShowPlayButton(object, EnergyReq(), difficulty <= Passed());
  }

  void ShipChosen() { onShipChanged.Raise(GameManager::Instance()->ShipUsingIndex().value); }

  void PlayBtnEvent() {
    if (!IsOpen() || !Bosses::IsReached(boss)) return;
    if (!CanStartBattle(EnergyReq(), "boss-mode-ship-damaged")) return;
    TrackPlay();
    StartBattle(*this, GamePlayMode::BossMode, EnergyReq(), ChosenBoosters(*object));
  }

  void ClosePopup() override {
    skeBoss->object->Parent()->SetScale(0);
    BasePopupUI::ClosePopup();
  }

 private:
  // A boss never played has -1 there; here it becomes 0, which leaves the first difficulty open.
  int Passed() const { return std::max(Bosses::GetBossModePlayable(boss), 0); }
  static int EnergyReq() { return progress::EnergyToPlay(GameManager::Instance()->trialModePlay); }
  void TrackPlay() const { services::TrackingManager::Instance()->BossModePlay(Bosses::LevelOf(boss)); }

  void ShowBoss() {
    constexpr float kRoom = 2.7f;
    engine::SceneObject& stand = *skeBoss->object->Parent();
    // The boss is set up with its stand at full size, since closing leaves the stand at 0; then it
    // grows from 0 to 1 within 0.2 seconds.
    stand.SetScale(1);
    ShowBossOn(*skeBoss, static_cast<BossName>(boss + 1), kRoom);
    stand.SetScale(0);
    engine::Tween(stand).ScaleTo(1, 0.2f);
  }

  int boss = 0;
};
DESCRIBE(DialogPlayBossMode, toggleSelectPlayModes, skeBoss, onShipChanged, SelectPlayMode, ShipChosen,
         PlayBtnEvent);

}  // namespace game::campaign
