// The dialog before a heroic stage: its prescribed ship, its rewards, and the boosters.
#include "game/meta/campaign/heroic/popup_over_map.h"
#include "game/meta/campaign/play/battle_choices.h"
#include "game/state/liveops/heroic/heroic_manager.h"
#include "game/state/rewards/runtime_data.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/popup_arguments.h"

namespace game::campaign {
using liveops::HeroicManager;

// The stage arrives through SetUp, and the level and ship kept there are what PlayEvent later
// checks and hands to the battle. PlayEvent therefore relies on SetUp having run for this opening.
class PrepareHeroicUI : public PopupOverMap, public Takes<liveops::HeroicChoice> {
 public:
  engine::Event<int> onShipChanged;  // the index of the stage's ship, at each opening

  void SetUp(const liveops::HeroicChoice& choice) override {
    level = choice.level;
    ship = liveops::HeroicMap::Get().ShipOf(level).value();
    const kit::View parts(object);
    parts.SetText("Title", engine::Wording::Key("heroic-title", level));
    ShowShipOn(parts.Get<engine::Skeleton>("Hull"), ship);
    parts.SetText("Ship/Name", ShipDataManager::GetShipNameTxt(ship));
    parts.Show("Ship/Lock", !ShipDataManager::GetShipUnlock(ship));
    parts.Get<kit::PriceButton>("Play").SetPrice(RewardItem::Energy, HeroicManager::EnergyToPlay(level));
    // Every level but the one right after Stage() counts as passed. With Stage() at 7, level 8
    // shows the star and its own reward, while level 7 shows 100 gold.
    SetRewards(level != HeroicManager::Stage() + 1);
    onShipChanged.Raise(ship.value);
  }

  void PlayEvent() {
    // A press that comes once the dialog is no longer open must not start a battle.
    if (!IsOpen()) return;
    if (!ShipDataManager::GetShipUnlock(ship)) return SayShipIsMissing();
    const int price = HeroicManager::EnergyToPlay(level);
    if (!HasEnergyFor(price)) return;
    // GameManager is shared, so the mode, level and lent ship of this stage replace whatever an
    // earlier battle left there, before StartBattle is called.
    GameManager& battle = *GameManager::Instance();
    battle.trialModePlay = TrialModePlay::NORMAL;
    battle.LevelPlay = level;
    battle.LendShip(ship.Number());
    StartBattle(*this, GamePlayMode::Heroic, price, ChosenBoosters(*object));
  }

  void SetRewards(bool isPassed) {
    const kit::View parts(object);
    parts.Show("StarReward", !isPassed);
    kit::RewardRow& row = parts.Get<kit::RewardRow>("Rewards");
    row.Show(isPassed ? rewards::Rewards{{RewardItem::Gold, 100}}
                      : HeroicManager::RewardOf(level, liveops::HeroicTrack::Free));
    row.FadeIn();
    for (kit::ItemInfoIcon* cell : row.object->AllBelow<kit::ItemInfoIcon>()) cell->SetTextScale(1.25f);
  }

 private:
  void SayShipIsMissing() const {
    const auto& data = rewards::KtRuntimeManager::GetShipData(ship);
    // Turns a colour share from 0 to 1 into a byte for the two hex digits of the text tag: 0.5
    // gives 127.5, rounded to 128 and written as 80.
    const auto byte = [](float share) { return static_cast<int>(std::lround(share * 255)); };
    ToastManager::Refuse(
        engine::Format(engine::Texts::Of("heroic-need-ship"),
                       engine::Format("<color=#{0:X2}{1:X2}{2:X2}>{3}</color>", byte(data.color.r),
                                      byte(data.color.g), byte(data.color.b), data.name)));
  }

  int level = 1;
  ShipIndex ship;
};
DESCRIBE(PrepareHeroicUI, onShipChanged, PlayEvent);

}  // namespace game::campaign
