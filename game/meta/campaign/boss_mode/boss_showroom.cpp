// The boss tab: a carousel of the sixteen bosses, and what the shown one has paid and still pays.
#include "game/meta/campaign/play/battle_choices.h"
#include "game/state/progress/boss_mode/boss_mode_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/showroom.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {
using engine::Wording;
namespace Bosses = progress::BossModeManager;

class StarBossPassed : public engine::Component {
 public:
  std::vector<Ref<engine::SceneObject>> starUnlockeds;

  void SetStar(int passedMode) {
    for (const auto& star : starUnlockeds) star->SetActive(passedMode-- > 0);
  }
};
DESCRIBE(StarBossPassed, starUnlockeds);

// A boss is grey until its stage is reached, and stays in the shade until it was beaten here.
class EachBossInShowroom : public kit::EachItemInShowroom {
 public:
  Ref<engine::Skeleton> graphic;
  engine::Name attackAnim = "attack";
  float room = 4;  // world units

  void SetUp(int bossIndex) {
    ShowBossOn(*graphic, static_cast<BossName>(bossIndex + 1), room);
    allowPlayMode = Bosses::GetBossModePlayable(bossIndex);
    if (allowPlayMode >= 0) graphic->color = {1, 1, 1};
    engine::GreyOut(*object, Bosses::IsReached(bossIndex) ? 0 : 1);
  }

  void PlayEntryAnim() {
    if (allowPlayMode < 0) return;
    entry.Stop();
    entry = Run(AttackAndReturn());
  }

 private:
  engine::Routine AttackAndReturn() {
    graphic->Clear(1);
    for (const bool backwards : {false, true}) {
      graphic->Play(attackAnim, {.track = 1, .backwards = backwards});
      co_await engine::Seconds(graphic->Length(attackAnim));
    }
    graphic->Clear(1);
  }

  int allowPlayMode = -1;
  engine::RunningRoutine entry;
};
DESCRIBE(EachBossInShowroom, graphic, attackAnim, room);

class BossModeShowroom : public kit::Showroom {
 public:
  engine::TemplateRef slide;
  engine::Event<int> onShown;  // the boss's index, as its slide begins to come in

  void Next() { onShown.Raise(CaculateIndex(true)); }
  void Previous() { onShown.Raise(CaculateIndex(false)); }

  void Start() override {
    for (int boss = 0; boss < Bosses::TotalBoss; ++boss)
      engine::Clone(*slide, {.parent = object}).Get<EachBossInShowroom>()->SetUp(boss);
    Showroom::Start();
    isBuilt = true;
    Enabled();
  }

  // On the boss just fought, else on the last one met in the campaign.
  void Enabled() override {
    if (!isBuilt) return;
    const bool isBack = GameManager::Instance()->modePlay == GamePlayMode::BossMode;
    const int level =
        isBack ? Bosses::Selected().CurrentBossLevelIndex : progress::LevelDataRuntime::GetLevelPassNormal();
    CurrentSlideIndex = std::clamp(Bosses::BossOf(level), 0, Bosses::TotalBoss - 1);
    SetSlide(CurrentSlideIndex);
    onShown.Raise(CurrentSlideIndex);
    Entry();
  }

 protected:
  void Entry() override {
    Bosses::Select(CurrentSlideIndex);
    object->Children().at(CurrentSlideIndex)->Get<EachBossInShowroom>()->PlayEntryAnim();
  }

 private:
  bool isBuilt = false;
};
DESCRIBE(BossModeShowroom, slide, onShown, Next, Previous);

class BossModeUI : public engine::Component {
 public:
  void UpdateUIThings(int bossIndex) {
    boss = bossIndex;
    const kit::View parts(object);
    const int passed = Bosses::GetBossModePlayable(boss);
    parts.SetText("BossName", Bosses::NameOf(boss));
    parts.SetText("BossLevel", Wording::Key("boss-mode-stage", boss + 1, Bosses::LevelOf(boss)));
    for (StarBossPassed* stars : object->AllBelow<StarBossPassed>()) stars->SetStar(passed);

    const Bosses::Slots earned = Bosses::GetEarnedCrystalInBossMode();
    for (int mode = 0; mode < Bosses::kDifficulties; ++mode) {
      const kit::View card(parts.Find("Modes").Children().at(mode));
      card.Get<kit::ItemInfoIcon>("Reward").Set(Bosses::RewardForMode(boss).at(mode));
      card.Show("Taken", mode < passed);
      card.SetText("Gems", engine::Format("{0}/{1}", earned[boss * Bosses::kDifficulties + mode],
                                          Bosses::MaxCrystalCanEarnByEachMode(boss)));
    }

    const kit::View prize(&parts.Find("ThreeStars"));
    prize.Get<kit::ItemInfoIcon>("Reward").Set(Bosses::RewardForThreeStar(boss));
    prize.Get<kit::Badge>("Badge").Show(Bosses::CanTakeThreeStarReward(boss));
    prize.Show("Taken", Bosses::GetReceivedReward(boss) != 0);

    parts.Show("Fight", Bosses::IsReached(boss));
    parts.Show("NotReached", !Bosses::IsReached(boss));
    parts.SetText("NotReached", Wording::Key("boss-mode-locked", Bosses::LevelOf(boss)));
  }

  void Fight() { CanvasPopup::instance()->Show("ShowDialogBossMode", progress::BossChoice{boss + 1}); }

  void TakeThreeStarReward() {
    if (!Bosses::CanTakeThreeStarReward(boss))
      return ToastManager::Show(
          engine::Texts::Of(Bosses::GetReceivedReward(boss) ? "kit-claimed" : "boss-mode-three-stars"));
    const auto taken = [this] { Bosses::SetReceivedReward(boss, 1), UpdateUIThings(boss); };
    kit::ClaimFlow::Claim({.rewards = {Bosses::RewardForThreeStar(boss)},
                           .reason = ConsumeGemPos::BOSSMODE_CLAIM_REWARD,
                           .taken = {this, taken}});
  }

 private:
  int boss = 0;
};
DESCRIBE(BossModeUI, UpdateUIThings, Fight, TakeThreeStarReward);

}  // namespace game::campaign
