// The ways to a station of the map: its marker, and its row in "dcListPopup".
#include "engine/tween/tween.h"
#include "game/app/new_day.h"
#include "game/core/time/network_clock.h"
#include "game/core/util/numbers.h"
#include "game/data/account/daily_values.h"
#include "game/meta/campaign/challenges/station_parts.h"
#include "game/meta/campaign/map/chapter_ui.h"
#include "game/net/login/login.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {
using engine::Texts;
using engine::Wording;
using progress::DCData;
using progress::PlayDailyChallengeState;

namespace {

// Fills in GameManager before the popup is shown, because the dialogs read the slide from
// LevelPlay while they set themselves up. StationChoice carries just the type.
void ShowDCPreparePopup(const DCData& station) {
  GameManager& battle = *GameManager::Instance();
  battle.LevelPlay = station.slide;
  battle.modePlay = GamePlayMode::DailyChallenge;
  battle.dailyChallengeType = station.dcType;
  CanvasPopup::instance()->Show("ShowDialogDailyChallenger", progress::StationChoice{station.dcType});
}

}  // namespace

void ShowStationOn(engine::Skeleton& icon, DailyChallengeType type, bool isActive) {
  // The skins stand in the order of the type's values. A type beyond them leaves the icon's skin
  // as it was, but the animation is still started.
  static constexpr const char* kSkins[] = {"gold", "gem", "stone", "recipe"};
  if (const size_t index = static_cast<size_t>(type); index < std::size(kSkins)) icon.SetSkin(kSkins[index]);
  icon.Play(isActive ? "idle" : "inactive", {.loop = true});
}

// Beside ChapterUI: the station of the page on show, and the button of the list.
class MapStations : public engine::Component {
 public:
  Ref<engine::Frame> marker;
  Ref<engine::SceneObject> listButton;
  Ref<kit::Badge> notice;

  // Refuses in order: offline, no station on this page, then a station that can't be played now.
  // The last toast's key is built from the state's name, as in "station-Done", so a new state
  // needs a text of that name.
  void DailyChallengeEvent() {
    if (!RequireOnline()) return;
    const std::optional<DCData> station = Shown();
    if (!station) return ToastManager::Refuse(Texts::Of("station-unknown"));
    if (station->OnMap() == PlayDailyChallengeState::Canplay) return ShowDCPreparePopup(*station);
    ToastManager::Refuse(Texts::Of("station-" + engine::NameOf(station->OnMap())), 1.25f);
  }

  void ShowDCList() {
    if (RequireOnline()) CanvasPopup::instance()->Show("ShowDCListPopup");
  }

  // Shows the station of the page on show, if it has one.
  void SetDailyChallenge() {
    // A value here also means that lastChapterData is set, since Shown checks it, so the marker's
    // place can be read from it below.
    const std::optional<DCData> station = Shown();
    marker->object->SetActive(station.has_value());
    if (!station) return;
    marker->position = Get<ChapterUI>()->lastChapterData->dailyChallenge->DailyChallengePoint.Place();
    const kit::View parts(marker->object);
    ShowStationOn(parts.Get<engine::Skeleton>("Hull"), station->dcType);
    parts.SetText("Remain", engine::Format("{0}/2", station->remain));
    parts.SetText("Stars",
                  engine::Format("{0}/{1}", progress::LevelDataRuntime::StarTotal(), station->starReq));
    // The star count matters only while it is what holds the player back. With 40 of 60 stars it
    // fades in if a play is left, and fades out once none is, or once the stars suffice.
    engine::Tween(parts.Get<engine::FadeGroup>("Stars"))
        .To(&engine::FadeGroup::alpha, station->remain > 0 && station->LacksStars() ? 1.f : 0.f, 0.25f);
  }

  void Created() override {
    // A new page redraws the marker, a cleared page hides it so that it can't linger over an empty
    // map, and a new day also renews the badge, since the plays left may have changed.
    Get<ChapterUI>()->OnChangeChapterIndex.Add(this, [this](int, int) { SetDailyChallenge(); });
    Get<ChapterUI>()->onPageCleared.Add(this, [this] { marker->object->SetActive(false); });
    NewDay().Add(this, [this] { SetDailyChallenge(), ShowNotice(); });
  }
  // The level is read at each enabling, so the button appears on the first return to the map after
  // level 10 is reached: hidden at 9, shown at 10.
  void Enabled() override {
    constexpr int kFirstLevelWithList = 10;
    listButton->SetActive(progress::LevelDataRuntime::MaxLevelNormal() >= kFirstLevelWithList);
    After(0.5f, &MapStations::ShowNotice);
  }

 private:
  // Empty as long as the map has no chapter data, and otherwise whatever DCData finds for the
  // page, which may be nothing as well.
  std::optional<DCData> Shown() const {
    const ChapterUI& map = *Get<ChapterUI>();
    return map.lastChapterData ? DCData::Of(map.Page(), *map.lastChapterData) : std::nullopt;
  }

  void ShowNotice() { notice->Show(progress::IsShowNotiDC()); }
};
DESCRIBE(MapStations, marker, listButton, notice, SetDailyChallenge, DailyChallengeEvent, ShowDCList);

class DailyChallengeListUI : public BasePopupUI {
 public:
  void Created() override {
    BasePopupUI::Created();
    // Runs the whole of Opened again, so rows, plays left and the countdown change together.
    NewDay().Add(this, [this] {
      if (IsOpen()) Opened();
    });
  }

  void Opened() override {
    // Has to come before the list is shown, because Fill and the rows' taps look stations up in
    // datas by index.
    datas = progress::RefreshDCDatas();
    const kit::View parts(object);
    parts.Get<kit::List>("Stations").Show(datas.size(), {this, &DailyChallengeListUI::Fill});
    const engine::DateTime now = TimeFromToGoogle::Instance()->Now();
    // The minutes to the clock's midnight, shifted by whole days if the account's day differs from
    // the clock's date. At 21:20 on the same date it is (24 - 21) * 60 - 20 = 160 minutes, or
    // 2:40. Seconds are ignored.
    const auto left =
        AccountDay() - now.Date() + engine::TimeSpan::Minutes((24 - now.Hour()) * 60 - now.Minute());
    parts.SetText("Reset", Wording::Key("station-reset", MGExtensionMethods::ToStringHHMM(left)));
  }

  // A tap on its row.
  static void GoEvent(const DCData& station) {
    using enum PlayDailyChallengeState;
    // Missing levels or stars are reported before the online check, so the player learns of them
    // offline too. "Done" is told only when online, and any other state goes on to the dialogs.
    const PlayDailyChallengeState state = station.InList();
    if (state == RequireLevel)
      return ToastManager::Refuse(Texts::Of("station-need-stage", station.levelReq), 1.5f);
    if (state == RequireStar)
      return ToastManager::Refuse(Texts::Of("station-need-stars", station.starReq), 1.5f);
    if (!RequireOnline()) return;
    state == Done ? ToastManager::Refuse(Texts::Of("station-Done"), 1.25f) : ShowDCPreparePopup(station);
  }

 private:
  void Fill(kit::View row, int index) {
    const DCData& station = datas[index];
    const bool lacksLevel = station.InList() == PlayDailyChallengeState::RequireLevel;
    // The level is asked first: a row that lacks it names the level to reach, even if stars are
    // missing as well. A row that lacks stars alone shows them in red, such as 40/60, and an open
    // one names its chapter.
    const bool isBlocked = lacksLevel || station.LacksStars();
    ShowStationOn(row.Get<engine::Skeleton>("Hull"), station.dcType, !lacksLevel);
    row.SetText("Name", Wording::Key("station-list-" + engine::NameOf(station.dcType)));
    row.SetText("Info", lacksLevel  ? Wording::Key("station-unlock", station.levelReq)
                        : isBlocked ? engine::Format("<color=red>{0}</color>/{1}<sprite=5>",
                                                     progress::LevelDataRuntime::StarTotal(), station.starReq)
                                    : Wording::Key(station.chapterName));
    row.SetText("Remain",
                isBlocked ? Wording::Key("station-block") : Wording::Key("station-remain", station.remain));
    // The "yes" colour needs both an open station and a play left. A blocked row stays in the text
    // colour even with plays remaining.
    row.Get<engine::Label>("Remain").color =
        engine::Palette::Of(!isBlocked && station.remain > 0 ? "yes" : "text");
    // Only a missing level greys the row and stills its icon. Missing stars leave both as they are
    // for an open station.
    engine::GreyOut(row.Find({}), lacksLevel ? 1 : 0);
    // Captures the index and not the station, because Opened replaces datas and a reference into
    // the old vector would dangle.
    row.OnClick({}, {this, [this, index] { GoEvent(datas[index]); }});
  }

  std::vector<DCData> datas;
};
DESCRIBE(DailyChallengeListUI);

}  // namespace game::campaign
