// The middle tab of the home screen: the card of a planet, and the button that plays its chapter.
#include "game/core/time/time_texts.h"
#include "game/core/util/q_texts.h"
#include "game/meta/chapter/home/chapter_select.h"
#include "game/meta/chapter/planet_looks.h"
#include "game/meta/chapter/runs/new_run.h"
#include "game/state/chapter/missions/mission_manager.h"
#include "game/state/chapter/run_start.h"
#include "game/state/rewards/reward_looks.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::chapter {

// The card follows the selected chapter, whose index counts from 0 while its name on the card
// counts from 1. The button's price and the check before a run both use energyCost, so they cannot
// differ.
class ChapterHomeUI : public engine::Component {
 public:
  Ref<ChapterPopupSelectChapter> chapterPopupSelectChapter;
  int energyCost = kRunEnergy;

  void Start() override {
    ChapterVelmOther::Hubs().evtChangeTabHome.Add(this, &ChapterHomeUI::Show);
    ChapterMissionManager::Instance()->changed.Add(this, &ChapterHomeUI::ShowMissionBadge);
    // Closing the planet chooser only redraws the card. Going through Show would replace the
    // player's choice with the next chapter to clear.
    chapterPopupSelectChapter->onCloseAction.Add(this, &ChapterHomeUI::ShowCard);
    Parts().Get<kit::PriceButton>("Play").SetPrice(rewards::IconOf(CurrencyType::Energy), energyCost,
                                                   &EnergyToPlay);
    // Drawn by hand, as the event tells only of tab changes that come after the subscription.
    Show(kHomeTab);
    ShowMissionBadge();
  }

  // The start is handed over as a callback, so PlayAnew runs only when BeginNewRun calls it.
  void Play() { BeginNewRun({this, &ChapterHomeUI::PlayAnew}); }
  void ChooseChapter() { chapterPopupSelectChapter->OpenPopupWithTarget(0, 0.2f, 0); }
  void Mission() { CanvasPopup::instance()->Show("ShowDialogMission"); }
  void CommingSoon() { ToastManager::Refuse(engine::Texts::Of("home-coming-soon")); }

 private:
  void PlayAnew() {
    // Energy is checked at this point and not at the tap. If it is short, the offer to buy some
    // takes the place of the run, and the player has to press Play again.
    if (!ChapterCurrency::isEnough(CurrencyType::Energy, energyCost))
      return void(CanvasPopup::instance()->Show("ShowChapterDialogBuyEnergy"));
    StartChapter(Player().GetChapterIndexSelect(), energyCost);
  }

  static PlayerDataManager& Player() { return *PlayerDataManager::Instance(); }
  kit::View Parts() const { return object; }

  // The card always shows the selected chapter; coming to this tab selects the next one to clear.
  void Show(int tab) {
    if (tab != kHomeTab) return;
    // The number of cleared chapters is also the index of the next one: with 3 cleared, index 3 is
    // the fourth chapter. When all are cleared, the limit keeps the last playable one selected.
    const int next = std::min(Player().GetChapterPass(), kPlayableChapters - 1);
    if (next != Player().GetChapterIndexSelect()) Player().SetChapterIndexSelect(next);
    ShowCard();
  }

  void ShowCard() {
    const int index = Player().GetChapterIndexSelect();
    Parts().SetText("Card/Name", engine::Format("{0}. {1}", index + 1, PlanetName(index)));
    Parts().SetText("Card/Best", BestOf(index));
    ShowPlanetOn(Parts().Get<engine::Image>("Card/Picture"), index);
  }

  // The cases go from the strongest to the weakest claim: a cleared chapter says so whatever the
  // time. Without a full second of play the card says it is ready. Up to 120 the time is given in
  // seconds, and from 121 on in minutes and seconds.
  static engine::Wording BestOf(int chapterIndex) {
    using engine::Wording;
    if (Player().GetChapterPass() > chapterIndex) return Wording::Key("home-clear");
    const int time = Player().GetTimeLongest();
    if (time < 1) return Wording::Key("home-ready");
    if (time <= 120) return Wording::Key("home-longest-seconds", time);
    const auto [minutes, seconds] = QUtil::GetStringMS(VelmUtil::ConvertSecondToMinute(time));
    return Wording::Key("home-longest-minutes", minutes, seconds);
  }

  // Daily and weekly rewards share one badge, so 2 daily and 1 weekly ones show 3. It is counted
  // afresh at every change of the missions.
  void ShowMissionBadge() {
    ChapterMissionManager& missions = *ChapterMissionManager::Instance();
    Parts()
        .Get<kit::Badge>("Missions/Badge")
        .SetCount(missions.CountClaimable(MissionPeriod::Daily) +
                  missions.CountClaimable(MissionPeriod::Weekly));
  }
};
DESCRIBE(ChapterHomeUI, chapterPopupSelectChapter, energyCost, Play, ChooseChapter, Mission, CommingSoon);

}  // namespace game::chapter
