// A side mode's dialogs: "dcPlay" before its battle, and the rewards of its milestones.
#include "game/app/loading.h"
#include "game/core/time/time_texts.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/campaign/play/battle_choices.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/progress/challenges/daily_challenge_manager.h"
#include "game/state/rewards/shop_choice.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {
using engine::Wording;
using progress::DailyChallengeMode;
namespace Challenges = progress::DailyChallengeManager;

namespace {

// Survival's are minutes.
int ShownMilestone(DailyChallengeMode mode, int index) {
  const int milestone = Challenges::Milestones(mode).at(index);
  // The division turns milliseconds into minutes and drops the rest: 300000 gives 5, and 90000
  // would give 1. Other modes show their milestone as it stands.
  return mode == DailyChallengeMode::Survival1Hp ? milestone / 60000 : milestone;
}

}  // namespace

// The milestones of a mode, and the day's best score.
class DcTop : public engine::Component {
 public:
  void SetMileStoneTxt(DailyChallengeMode mode) {
    kit::View(object).SetText("Unit", Wording::Key("dc-unit-" + engine::NameOf(mode)));
    for (int index = 0; engine::SceneObject * milestone : Steps()) {
      // The layout may hold more steps than the mode has milestones. The spare ones are hidden,
      // and their number isn't looked up, because at() would throw.
      const bool exists = index < std::ssize(Challenges::Milestones(mode));
      milestone->SetActive(exists);
      if (exists) kit::View(milestone).SetText("Goal", std::to_string(ShownMilestone(mode, index)));
      ++index;
    }
  }

  void SetHighscore(DailyChallengeMode mode) {
    // The comparison below includes this index, so it stands for the last milestone reached: 1
    // lights the first two stars, and a value below 0 lights none.
    const int reached = Challenges::ConvertHighScoreToIndex(mode);
    for (int index = 0; engine::SceneObject * milestone : Steps())
      kit::View(milestone).SetPicture("Star", index++ <= reached ? "icons/star" : "icons/star_empty");
    const int best = std::clamp(Challenges::HighScore(mode), 0, 1000000);
    // The score is measured differently by mode: Survival1Hp holds milliseconds, Rescue a plain
    // count, and the rest a percentage.
    const std::string score = mode == DailyChallengeMode::Survival1Hp
                                  ? TimeExtension::ConvertMilisecondToMSString(best)
                              : mode == DailyChallengeMode::Rescue ? std::to_string(best)
                                                                   : engine::Texts::Of("percent", best);
    kit::View(object).SetText("Best", Wording::Key("dc-best", score));
  }

 private:
  std::vector<engine::SceneObject*> Steps() const { return kit::View(object).Find("Steps").Children(); }
};
DESCRIBE(DcTop);

class DialogPlayDC : public BasePopupUI, public Takes<progress::SideModeChoice> {
 public:
  void Created() override {
    BasePopupUI::Created();
    Challenges::Changed().Add(this, [this] {
      // A closed dialog is left alone; SetUp writes it anew when it is next given a choice.
      if (IsOpen()) Setup();
    });
  }

  void SetUp(const progress::SideModeChoice& choice) override {
    mode = choice.mode;
    Setup();
  }

  void Setup() {
    const kit::View parts(object);
    parts.SetText("Title", Wording::Key("dc-" + engine::NameOf(mode)));
    parts.SetPicture("Emblem", "emblems/" + engine::NameOf(mode));
    parts.Get<DcTop>("Top").SetMileStoneTxt(mode);
    parts.Get<DcTop>("Top").SetHighscore(mode);
    // No price means that the way in is a video, so exactly one of the two buttons shows.
    const auto price = Challenges::PriceToPlay(mode);
    parts.Show("Play", price.has_value());
    parts.Show("PlayVideo", !price);
    if (price) parts.Get<kit::PriceButton>("Play").SetPrice(price->rewardItem, price->amount);
  }

  void OnPlayBtn() {
    if (!IsOpen() || mode > DailyChallengeMode::Protect) return;  // the other two begin at a ButtonEnterMode
    // Asked again at the touch, since the price can differ from the one last drawn.
    const auto price = Challenges::PriceToPlay(mode);
    if (!price) {
      using enum services::VideoPosOls;
      // The battle begins in the callback given to the video, not here, and costs no energy.
      services::AdsManager::Instance()->ShowVideoAds(
          mode == DailyChallengeMode::Protect ? DcProtect : DCSurvival, {this, [this] { Play(0); }});
    } else if (price->rewardItem == RewardItem::Energy) {
      // Energy is only checked here, and the amount goes on to StartBattle; gems are taken below,
      // so that battle gets 0.
      if (HasEnergyFor(price->amount)) Play(price->amount);
    } else if (CurrencyDataSystem::isBuyAvailbleByCrystal(price->amount)) {
      CurrencyDataSystem::ChangeCurrency(RewardItem::Gem, -price->amount);
      Play(0);
    } else {
      CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{});
    }
  }

 private:
  void Play(int energy) {
    StartBattle(
        *this, mode == DailyChallengeMode::Protect ? GamePlayMode::ProtectStation : GamePlayMode::Survivor1HP,
        energy, {}, SceneName::NEW_Gameplay_SubGameMode);
  }

  DailyChallengeMode mode = DailyChallengeMode::Survival1Hp;
};
DESCRIBE(DialogPlayDC, Setup, OnPlayBtn);

// "survivalReward", "protectedReward" and "rescueReward"
class DcRewardBase : public BasePopupUI {
 public:
  DailyChallengeMode mode = DailyChallengeMode::Survival1Hp;

  void Created() override {
    BasePopupUI::Created();
    Challenges::Changed().Add(this, &DcRewardBase::UpdateUI);
  }
  void Opened() override {
    // One row for each milestone, written by Fill; later changes go through UpdateUI, which
    // refreshes the rows without starting the fade again.
    Rows().Show(Challenges::Milestones(mode).size(), {this, &DcRewardBase::Fill});
    for (kit::RewardRow* prize : object->AllBelow<kit::RewardRow>()) prize->FadeIn();
  }

  void UpdateUI() { Rows().Refresh(); }
  void Claim(int index) {
    // A touch that comes too early, or again after the prize was taken, ends here.
    if (Challenges::GetRewardStatus(mode, index) != progress::MilestoneStatus::Claimable) return;
    kit::ClaimFlow::Claim({.rewards = PrizeOf(index),
                           .server = kit::ClaimFlow::Server::MustHear,
                           .dialog = kit::ClaimFlow::Dialog::Bigger,
                           .taken = {this, [this, index] { Challenges::ClaimReward(mode, index); }}});
  }

 private:
  kit::List& Rows() const { return kit::View(object).Get<kit::List>("Milestones"); }
  const rewards::Rewards& PrizeOf(int index) const {
    // Prizes and Milestones go by the same index, so this list must be at least as long as the
    // milestones, or at() throws.
    return Challenges::GetSo(mode).listListReward.at(index).rewards;
  }

  void Fill(kit::View row, int index) {
    using enum kit::ClaimButton::State;
    // The order must follow the values of MilestoneStatus, which serve as the index: value 1 picks
    // Claim. A new status needs an entry here, or the lookup would run past the end.
    static constexpr kit::ClaimButton::State kByStatus[] = {NotYet, Claim, Claimed};
    const auto state = kByStatus[static_cast<int>(Challenges::GetRewardStatus(mode, index))];
    row.SetPicture({}, kit::ClaimButton::CardFor(state));
    row.SetText("Goal", std::to_string(ShownMilestone(mode, index)));
    row.SetText("Unit", Wording::Key("dc-unit-" + engine::NameOf(mode)));
    row.Get<kit::RewardRow>("Prize").Show(PrizeOf(index));
    row.Get<kit::ClaimButton>("Action").Set(state);
    // The this-> is needed: within Fill, the using enum makes Claim a button state, which hides
    // the method of that name. The index is copied, as the touch comes after Fill has returned.
    row.OnClick("Claim", {this, [this, index] { this->Claim(index); }});
  }
};
DESCRIBE(DcRewardBase, mode, UpdateUI, Claim);

}  // namespace game::campaign
