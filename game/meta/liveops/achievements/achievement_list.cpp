// The achievements' tab of the quest window: "liveops/achievements/list". It fills itself.
#include "game/core/ui/ui_extension.h"
#include "game/state/liveops/achievements/achievement_manager.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"

namespace game::liveops {

// The list uses its rows again, so a row is told its achievement each time.
class EachAchievementUI : public engine::Component {
 public:
  // Indexed by the milestone count itself, so it needs an entry for 0 as well; at() throws when
  // one is missing.
  std::vector<float> process1Values;  // how much of the medal's ring is lit, by milestones claimed
  std::vector<std::string> bgSprite;  // the medals

  // On a bad line a claim is answered late.
  void Created() override {
    AchievementManager::UpdateAchievements().Add(
        this, [this] { After(0.35f, &EachAchievementUI::Refresh, engine::TimeKind::Real); });
  }

  void Show(int achievement) {
    index = achievement;
    Refresh();
  }

  void EnterAt(int position) {
    UIExtension::HideImmedialyCanvas(Get<engine::FadeGroup>());
    // Rows enter one after another: position 0 after 0.1 seconds, position 7 after 0.45.
    After(static_cast<float>(position + 2) * 0.05f, &EachAchievementUI::Enter, engine::TimeKind::Real);
  }
  // A row put away while it waits to enter is still hidden by EnterAt. Without the cancel and the
  // reset it could come back invisible, or enter at the wrong time.
  void Disabled() override {
    Cancel(&EachAchievementUI::Enter);
    UIExtension::ShowCanvasNotGob(Get<engine::FadeGroup>());  // for its next use
  }

  void SayNotYet() { ToastManager::Refuse(engine::Texts::Of("achievement-not-yet")); }
  void Claim() {
    // When Begin refuses, no claim is made.
    if (kit::ClaimFlow::Begin(kit::ClaimFlow::Server::MustHear))
      Run(kit::ClaimFlow::ShowWhatComes(AchievementManager::ClaimAchievement(index)));
  }

 private:
  void Enter() { UIExtension::PushIn(*Get<engine::FadeGroup>()); }

  void Refresh() {
    using namespace AchievementManager;
    const kit::View row(object);
    const int step = GetAchievementDoneState(index), gems = GetAchievementReward(index);
    // A finished achievement never counts as claimable here, so exactly one of NotYet, Claim and
    // Tick is shown below.
    const bool isMax = IsMaxAchievement(index), isClaimable = IsClaimable(index) && !isMax;
    // An override achievement has no running count: it reads 0/1 until it is claimable or
    // finished, then 1/1.
    const int have = GetIsOverride(index) ? isClaimable || isMax : GetAchievementPassValue(index);
    const int need = GetIsOverride(index) ? 1 : GetAchievementCurrentRequiredValue(index, false);

    row.SetPicture({}, isMax ? "kit/card_done" : isClaimable ? "kit/card_ready" : "kit/card");
    // Steps 0 and 1 share the first medal, and from step 6 on the sixth is kept.
    row.SetPicture("Medal", bgSprite.at(std::clamp(step - 1, 0, 5)));
    row.Get<engine::Image>("Ring").SetFilled(process1Values.at(step));
    row.SetText("Stars", engine::Format("{0}<sprite=5>", step));
    row.SetText("Group", GetAchievementNameGroup(index));
    row.SetText("Describe", GetAchievementDescription(index));
    // The bar stops at full and a need of 0 leaves it empty, but the text below keeps the true
    // numbers, such as 150/100.
    row.Get<kit::ProgressBar>("Bar").SetShare(need > 0 ? std::min(1.f, static_cast<float>(have) / need) : 0);
    row.SetText("Bar/Count", engine::Format("{0:N0}/{1:N0}", have, need));
    row.SetText("NotYet", engine::Format("{0:N0} <sprite=3>", gems));
    row.SetText("Claim", engine::Wording::Key("achievement-claim", gems));
    row.Show("NotYet", !isClaimable && !isMax);
    row.Show("Claim", isClaimable);
    row.Show("Tick", isMax);
  }

  int index = 0;
};
DESCRIBE(EachAchievementUI, process1Values, bgSprite, SayNotYet, Claim);

class AchievementList : public engine::Component {
 public:
  // Runs each time the tab is enabled, so the order is worked out anew.
  void Enabled() override { Run(Open()); }

 private:
  // Each claimable one moves to the top in its turn.
  engine::Routine Open() {
    co_await engine::EndOfFrame();  // the list below has its size by then
    kit::List& list = kit::View(object).Get<kit::List>();
    if (!AchievementManager::ReadyToGetData()) {
      list.ShowWaiting();
      co_await engine::Until(&AchievementManager::ReadyToGetData);
    }
    order.clear();
    // Claimable ones go in at the front, so later ones end up above earlier ones: with 2 and 5
    // claimable the order starts 5, 2, 0, 1, 3.
    for (int index = 0; index < AchievementManager::kTotalAchievement; ++index)
      order.insert(AchievementManager::IsClaimable(index) ? order.begin() : order.end(), index);

    list.Show(0, {this, [this](kit::View row, int position) {
                    row.Get<EachAchievementUI>().Show(order[position]);
                  }});
    // The real count is given only here, after order is filled, since the row callback looks up
    // its achievement there.
    list.Refresh(order.size());
    constexpr int kLastToEnter = 7;
    for (int position = 0; position <= kLastToEnter; ++position) {
      // A position without a cell gives null, as when the list has fewer rows than this.
      if (engine::SceneObject* row = list.cells->CellOf(position))
        row->Get<EachAchievementUI>()->EnterAt(position);
    }
  }

  // Achievement index by row position. It is a member because the list calls back for rows after
  // Open has ended.
  std::vector<int> order;
};
DESCRIBE(AchievementList);

}  // namespace game::liveops
