// The chest on the campaign map, which pays for the stars of the page on show. The dots of other pages tell
// where one waits.
#include "engine/tween/tween.h"
#include "game/meta/campaign/map/chapter_ui.h"
#include "game/state/progress/campaign/star_chests.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {

// All work goes through chests.page, set by the event when another page is shown. The button and
// the drawing both read it, so they act on the page that was announced last.
class Chest10Stars : public engine::Component {
 public:
  engine::Ref<engine::Image> chestImg;
  std::vector<engine::PictureRef> sprs;  // by chest

  void Start() override {
    ChapterUI::Instance()->OnChangeChapterIndex.Add(
        this, [this](int chapter, int part) { UpdateUI(chapter, part); });
    Get<engine::FadeGroup>()->Show(true);
  }

  void OnChestBtnClick() {
    if (chests.AreAllClaimed()) return ToastManager::Refuse(engine::Texts::Of("map-chests-claimed"));
    // With nothing to claim on this page, a touch only shows what the next chest holds; nothing is
    // taken or marked.
    if (!chests.CanClaimCurrentSlide()) {
      CanvasPopup::instance()->Show("ShowDialogRewardInfo", kit::RewardsShown{.rewards = chests.GetReward()});
      return;
    }
    // The token must be held before Claim() runs: when none is given, the method returns with the
    // chest untouched.
    const engine::Token claim = kit::ClaimFlow::Begin(kit::ClaimFlow::Server::NotNeeded);
    if (!claim) return;
    kit::ClaimFlow::Show({.rewards = chests.Claim()});
    UpdateUI();
  }

  void UpdateUI(int chapter, int part) {
    chests.page = {chapter, part};
    UpdateUI();
  }

  void UpdateUI() {
    const kit::View parts(object);
    const bool canClaim = chests.CanClaimCurrentSlide();
    parts.SetText("Tally", engine::Format("{0}/{1}", chests.page.Stars(), chests.StarsNeeded()));
    parts.Get<kit::Badge>("Badge").Show(canClaim);
    parts.Show("Rays", canClaim);
    chestImg->picture = sprs.at(chests.Next());
    chestImg->material = canClaim ? engine::MaterialRef(engine::Name("shine")) : engine::MaterialRef();
    canClaim ? Anim() : Rest();
    const ChapterUI& map = *ChapterUI::Instance();
    // Slides count from 0 here and dots from 1, so slide 0 sets dot 1. The slide on show gets its
    // badge switched off, because the chest itself already signals there;
    // there.CanClaimCurrentSlide() asks about the other slides one by one.
    for (int slide = 0; slide < map.TotalChapter(); ++slide) {
      const bool isElsewhere = slide != chests.page.Slide();
      const progress::StarChests there{progress::MapPage::AtSlide(slide)};
      map.pointChapter->ShowBadge(slide + 1, isElsewhere && there.CanClaimCurrentSlide());
    }
  }

  // Runs again on each update of a claimable page, so the old shake is ended first and two never
  // overlap. A punch of 0.8 and a wait of 2.2 make a round of 3.
  void Anim() {
    Rest();
    shaking =
        engine::Sequence().Append(engine::Tween(chestImg->object).PunchAngle(14, 0.8f)).Wait(2.2f).Loop();
  }

 private:
  // A shake that is cut short would leave the chest leaning.
  void Rest() { shaking.End(), chestImg->object->SetAngle(0); }

  progress::StarChests chests;
  engine::RunningTween shaking;
};
DESCRIBE(Chest10Stars, chestImg, sprs, OnChestBtnClick, Anim);

}  // namespace game::campaign
