// The two dialogs before a station's battle. The day's first play costs energy, the second a video.
#include "game/app/new_day.h"
#include "game/data/currency/booster_data.h"
#include "game/meta/campaign/challenges/station_parts.h"
#include "game/meta/campaign/play/battle_choices.h"
#include "game/meta/campaign/prepare/prepare_parts.h"
#include "game/net/login/login.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/rewards/reward_looks.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {
using engine::Wording;
using progress::StationPlayType;

// "campaign/challenges/station_dialog"
class StationDialog : public BasePopupUI, public Takes<progress::StationChoice> {
 public:
  // A day can turn while the dialog stands open, and the plays left and the kind of the next play
  // depend on the day. A closed dialog needs no redraw, because SetUp calls ReloadButton at the
  // next opening.
  void Created() override {
    BasePopupUI::Created();
    NewDay().Add(this, [this] {
      if (IsOpen()) ReloadButton();
    });
  }

  void SetUp(const progress::StationChoice& choice) override {
    // Indexed by the type's numeric value, so the order has to follow DailyChallengeType, as
    // kSkins in stations.cpp does.
    static constexpr RewardItem kLoot[] = {RewardItem::Gold, RewardItem::Gem, RewardItem::StoneRandom,
                                           RewardItem::RecipeRandom};
    const size_t kind = static_cast<size_t>(choice.type);
    // A type beyond the table gets an empty title and keeps whatever reward picture is there,
    // while the rest of the dialog is still set up.
    const bool isKnown = kind < std::size(kLoot);
    const kit::View parts(object);
    parts.SetText("Title", isKnown ? Wording::Key("station-" + engine::NameOf(choice.type)) : Wording());
    if (isKnown) parts.Get<engine::Image>("Reward").picture = rewards::IconOf(kLoot[kind]);
    ShowStationOn(parts.Get<engine::Skeleton>("Station"), choice.type);
    ReloadButton();
  }

  // Shows at most one of the two buttons. When the next play is neither for energy nor for a
  // video, both are hidden, which DailyChallengePrepareUI::SetUp partly undoes.
  void ReloadButton() {
    const kit::View parts(object);
    parts.SetText("Remain", Wording::Key("station-today", progress::StationPlaysLeft(Slide())));
    parts.Get<kit::PriceButton>("Play").SetPrice(RewardItem::Energy, progress::kStationEnergy);
    parts.Show("Play", PlayType() == StationPlayType::Energy);
    parts.Show("PlayVideo", PlayType() == StationPlayType::Video);
  }

  // Asks for the play type anew at the tap, so what happens follows the current count of plays and
  // not the button that was last drawn.
  virtual void PlayBtnEvent() {
    if (PlayType() == StationPlayType::Video) {
      // The battle starts from the video's callback, with 0 energy because the video is the price.
      // The callback can come much later than the tap, hence the check at the top of Play.
      services::AdsManager::Instance()->ShowVideoAds(services::VideoPosOls::PlayDailyChallenge,
                                                     {this, [this] { Play(0); }});
    } else if (PlayType() == StationPlayType::Energy && HasEnergyFor(progress::kStationEnergy)) {
      Play(progress::kStationEnergy);
    }
  }

  virtual std::vector<BoosterType> GetBoosterUsingList() const { return ChosenBoosters(*object); }

 protected:
  // The slide isn't part of StationChoice. ShowDCPreparePopup stores it in LevelPlay before it
  // opens a dialog, and a change of LevelPlay while the dialog is open would count the play for
  // another station.
  static int Slide() { return GameManager::Instance()->LevelPlay; }
  static StationPlayType PlayType() { return progress::NextStationPlay(Slide()); }
  // A hook that Play calls after the play is counted and before the battle starts.
  virtual void TakeShip() {}

 private:
  // The energy comes in as an argument because the count below moves the station on to its next
  // play, after which PlayType may no longer name the one being started.
  void Play(int energy) {
    // If the dialog was closed before the video's callback came, no play is counted and no battle
    // starts.
    if (!IsOpen()) return;
    progress::CountStationPlay(Slide());
    GameManager::Instance()->trialModePlay = TrialModePlay::NORMAL;
    TakeShip();
    StartBattle(*this, GamePlayMode::DailyChallenge, energy, GetBoosterUsingList());
  }
};

// The one that the map opens.
class DialogPlayDailyChallenger : public StationDialog {
 public:
  engine::Event<int> onShipChanged;

  // The event is raised at opening too, so that listeners start with the ship in use and needn't
  // wait for a change.
  void SetUp(const progress::StationChoice& choice) override {
    StationDialog::SetUp(choice);
    ShipChosen();
  }
  void ShipChosen() {
    onShipChanged.Raise(GameManager::Instance()->ShipUsingIndex().value);
    ReloadButton();
  }
};
DESCRIBE(DialogPlayDailyChallenger, onShipChanged, ShipChosen, ReloadButton, PlayBtnEvent);

// The one in which other ships than the first fly for tickets.
class DailyChallengePrepareUI : public StationDialog {
 public:
  void SetUp(const progress::StationChoice& choice) override {
    StationDialog::SetUp(choice);
    // With no play left the base class has hidden both buttons. Play is brought back with a plain
    // label in place of the price, so that a tap can reach the refusal in PlayBtnEvent.
    if (PlayType() == StationPlayType::CantPlay) {
      kit::View(object).Show("Play", true);
      kit::View(object).SetText("Play", Wording::Key("lbl-play"));
    }
    // shipChoose still holds the last ship set, whose tickets may be used up by now. With 0
    // tickets for ship 3, for instance, the dialog falls back to ship 1.
    SetShipAnim(BoosterDataSystem::GetShipTicket(shipChoose) > 0 ? shipChoose : ShipNumber(1));
  }

  // Hands SetShipAnim to the popup as the callback for the chosen ship, so a choice made there
  // both redraws this dialog and decides what TakeShip lends.
  void ShowSelectShipUI() {
    CanvasPopup::instance()->Show("ShowSelectShipPopup",
                                  ShipTicketChoice{{this, &DailyChallengePrepareUI::SetShipAnim}});
  }

  // Being online is checked first, then the day's limit, and only then does the base class choose
  // between energy and video.
  void PlayBtnEvent() override {
    if (!RequireOnline()) return;
    if (PlayType() == StationPlayType::CantPlay)
      return ToastManager::Refuse(engine::Texts::Of("station-maximum"));
    StationDialog::PlayBtnEvent();
  }

  void SetShipAnim(ShipNumber ship) {
    shipChoose = ship;
    ShowShipOn(kit::View(object).Get<engine::Skeleton>("Ship"), ship.Index());
    kit::View(object).SetText("Ship/Name", ShipDataManager::GetShipNameTxt(ship.Index()));
  }

  // Shields and bombs come along without being chosen.
  std::vector<BoosterType> GetBoosterUsingList() const override {
    // The qualifier picks the function of the namespace. Without it the name would find this very
    // method, which takes no argument. Each of the two types is added once if at least one is
    // owned: 3 shields and 0 bombs add a single Shield.
    std::vector<BoosterType> boosters = campaign::GetBoosterUsingList(*object);
    for (const BoosterType type : {BoosterType::Shield, BoosterType::Bomb}) {
      if (BoosterDataSystem::BoosterNumber(type) > 0) boosters.push_back(type);
    }
    return boosters;
  }

 private:
  // Runs from Play, so looking through ships in the popup lends nothing until a battle really
  // starts.
  void TakeShip() override {
    GameManager::LendShip(shipChoose);
    GameManager::Instance()->DecreaseBoosterData(true);
  }

  ShipNumber shipChoose{1};
};
DESCRIBE(DailyChallengePrepareUI, ShowSelectShipUI, PlayBtnEvent);

}  // namespace game::campaign
