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

// Shows a carousel of bosses beside a panel of what the shown one pays. BossModeShowroom clones
// one slide for each boss and gives it its index; EachBossInShowroom keeps the passed count, the
// picture and the figures of its boss. When a slide is about to show, the showroom readies it and
// its neighbours and raises onShown with the index. BossModeUI draws the panel for such an index
// from the slide's GetBossModeInfo, so the slides must exist before the panel is drawn.
class StarBossPassed : public engine::Component {
 public:
  std::vector<Ref<engine::SceneObject>> starUnlockeds;

  void SetStar(int passedMode) {
    // The stars light from the first on, one for each passed difficulty: with 2 passed, the tests
    // are 2 > 0, 1 > 0 and 0 > 0, so two stars light. A boss never played has -1 and lights none.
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

  struct Info {
    struct Crystals {
      int earned, limit;
    };
    std::array<Crystals, Bosses::kDifficulties> crystalRewardInMode;
    int allowPlayMode;
    rewards::RewardBonus rewardForThreeStar;
    std::string bossName;
    int bossIndex;
  };

  void SetUp(int index) {
    bossIndex = index;
    SetPlayable(Bosses::GetBossModePlayable(bossIndex));
    SetColor();
  }
  // Only when its turn is near: the pictures of all sixteen take 150 MB.
  void GetReady() {
    if (std::exchange(isReady, true)) return;
    // BossName counts from 1, bossIndex from 0.
    ShowBossOn(*graphic, static_cast<BossName>(bossIndex + 1), room);
    graphic->ReadAhead();
  }
  void SetColor() { engine::GreyOut(*object, Bosses::IsReached(bossIndex) ? 0 : 1); }

  int GetBossLevel() const { return Bosses::LevelOf(bossIndex); }
  std::string GetBossName() const { return Bosses::NameOf(bossIndex); }
  int GetPlayable() const { return allowPlayMode; }  // difficulties passed; -1: never played
  void SetPlayable(int value) {                      // the count only grows
    allowPlayMode = std::max(allowPlayMode, value);
    if (allowPlayMode >= 0) graphic->color = {1, 1, 1};
  }
  int GetAllowedReceivedReward() const { return Bosses::GetReceivedReward(bossIndex); }
  void SetReceivedThreeStarReward() { Bosses::SetReceivedReward(bossIndex, 1); }

  Info GetBossModeInfo() const {
    Info info{{}, allowPlayMode, Bosses::RewardForThreeStar(bossIndex), GetBossName(), bossIndex};
    const Bosses::Slots earned = Bosses::GetEarnedCrystalInBossMode();
    // The earned amounts lie in one flat row, boss by boss: with three difficulties, boss 2 in
    // mode 1 is slot 2 * 3 + 1 = 7. The limit is the same for each mode of a boss.
    for (int mode = 0; mode < Bosses::kDifficulties; ++mode)
      info.crystalRewardInMode[mode] = {earned[bossIndex * Bosses::kDifficulties + mode],
                                        Bosses::MaxCrystalCanEarnByEachMode(bossIndex)};
    return info;
  }

  void Enabled() override { SetColor(); }  // its stage may have been reached since

  void PlayEntryAnim() {
    if (allowPlayMode < 0) return;
    // An attack still running is stopped first, or two routines would drive track 1 together.
    entry.Stop();
    entry = Run(AttackAndReturn());
  }

 private:
  engine::Routine AttackAndReturn() {
    graphic->Clear(1);
    // The attack plays forwards and then backwards, so the figure comes back to where it began
    // without a jump.
    for (const bool backwards : {false, true}) {
      graphic->Play(attackAnim, {.track = 1, .backwards = backwards});
      co_await engine::Seconds(graphic->Length(attackAnim));
    }
    graphic->Clear(1);
  }

  int bossIndex = 0;
  bool isReady = false;
  int allowPlayMode = -1;
  engine::RunningRoutine entry;
};
DESCRIBE(EachBossInShowroom, graphic, attackAnim, room);

class BossModeShowroom : public kit::Showroom {
 public:
  engine::TemplateRef slide;
  engine::Event<int> onShown;  // the boss's index, as its slide begins to come in

  EachBossInShowroom& BossAt(int index) const {
    // The child's position is the boss's index, so the clones must stay in the order in which
    // Start made them, with no other child before them. A bad index throws.
    return *object->Children().at(index)->Get<EachBossInShowroom>();
  }
  EachBossInShowroom& GetCurrentBoss() const { return BossAt(CurrentSlideIndex); }

  void Next() { Show(CaculateIndex(true)); }
  void Previous() { Show(CaculateIndex(false)); }

  void Start() override {
    for (int boss = 0; boss < Bosses::TotalBoss; ++boss)
      engine::Clone(*slide, {.parent = object}).Get<EachBossInShowroom>()->SetUp(boss);
    Showroom::Start();
    isBuilt = true;
    // An earlier Enabled would have returned at isBuilt, so the first slide is chosen here, once
    // the slides exist.
    Enabled();
    Entry();
  }

  // On the boss just fought, else on the last one met in the campaign.
  void Enabled() override {
    if (!isBuilt) return;
    const bool isBack = GameManager::Instance()->modePlay == GamePlayMode::BossMode;
    const int level =
        isBack ? Bosses::Selected().CurrentBossLevelIndex : progress::LevelDataRuntime::GetLevelPassNormal();
    CurrentSlideIndex = std::clamp(Bosses::BossOf(level), 0, Bosses::TotalBoss - 1);
    SetSlide(CurrentSlideIndex);
    Show(CurrentSlideIndex);
    Bosses::Select(CurrentSlideIndex);
  }

  void Entry() override {
    Bosses::Select(CurrentSlideIndex);
    GetCurrentBoss().PlayEntryAnim();
  }

 private:
  void Show(int index) {
    // The shown boss and both neighbours are readied, so a move to either side finds its picture
    // begun. The row is a ring: with 16 bosses, index 0 readies 0, 1 and 15, and index 15 readies
    // 15, 0 and 14. Adding TotalBoss before taking 1 away keeps the remainder from being negative.
    for (const int near : {index, index + 1, index + Bosses::TotalBoss - 1})
      BossAt(near % Bosses::TotalBoss).GetReady();
    onShown.Raise(index);
  }

  bool isBuilt = false;
};
DESCRIBE(BossModeShowroom, slide, onShown, Next, Previous);

class BossModeUI : public engine::Component {
 public:
  void UpdateUIThings(int bossIndex) {
    // Stored first, since Shown() finds the slide by it.
    boss = bossIndex;
    const kit::View parts(object);
    const EachBossInShowroom::Info info = Shown().GetBossModeInfo();
    parts.SetText("BossName", info.bossName);
    parts.SetText("BossLevel", Wording::Key("boss-mode-stage", boss + 1, Shown().GetBossLevel()));
    for (StarBossPassed* stars : object->AllBelow<StarBossPassed>()) stars->SetStar(info.allowPlayMode);

    for (int mode = 0; mode < Bosses::kDifficulties; ++mode) {
      const kit::View card(parts.Find("Modes").Children().at(mode));
      card.Get<kit::ItemInfoIcon>("Reward").Set(Bosses::RewardForMode(boss).at(mode));
      // The passed count is compared with the mode's index: a count of 2 marks modes 0 and 1 as
      // taken and leaves mode 2 open.
      card.Show("Taken", mode < info.allowPlayMode);
      const auto [earned, limit] = info.crystalRewardInMode[mode];
      card.SetText("Gems", engine::Format("{0}/{1}", earned, limit));
    }

    const kit::View prize(&parts.Find("ThreeStars"));
    prize.Get<kit::ItemInfoIcon>("Reward").Set(info.rewardForThreeStar);
    prize.Get<kit::Badge>("Badge").Show(Bosses::CanTakeThreeStarReward(boss));
    prize.Show("Taken", Shown().GetAllowedReceivedReward() != 0);

    parts.Show("Fight", Bosses::IsReached(boss));
    parts.Show("NotReached", !Bosses::IsReached(boss));
    parts.SetText("NotReached", Wording::Key("boss-mode-locked", Bosses::LevelOf(boss)));
  }

  void Fight() { CanvasPopup::instance()->Show("ShowDialogBossMode", progress::BossChoice{boss + 1}); }

  void TakeThreeStarReward() {
    if (!Bosses::CanTakeThreeStarReward(boss))
      return ToastManager::Refuse(
          engine::Texts::Of(Shown().GetAllowedReceivedReward() ? "kit-claimed" : "boss-mode-three-stars"));
    // The prize is marked as received before the redraw, because UpdateUIThings reads that mark
    // for "Taken".
    const auto taken = [this] { Shown().SetReceivedThreeStarReward(), UpdateUIThings(boss); };
    kit::ClaimFlow::Claim({.rewards = {Bosses::RewardForThreeStar(boss)},
                           .reason = ConsumeGemPos::BOSSMODE_CLAIM_REWARD,
                           .taken = {this, taken}});
  }

 private:
  EachBossInShowroom& Shown() const { return object->GetBelow<BossModeShowroom>()->BossAt(boss); }

  int boss = 0;
};
DESCRIBE(BossModeUI, UpdateUIThings, Fight, TakeThreeStarReward);

}  // namespace game::campaign
