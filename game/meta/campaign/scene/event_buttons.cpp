// The map's buttons for the main-stage event and the newbie event.
#include "game/app/new_day.h"
#include "game/core/time/time_texts.h"
#include "game/net/login/login.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/liveops/events/progress_events.h"
#include "game/state/liveops/newbie/newbie_event_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/ui/kit/still_here.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {
using liveops::EventMainStageManager;
using liveops::NewbieEventManager;

class MapEventButtons : public engine::Component {
 public:
  void OnEventMainStageClick() {
    if (!RequireOnline()) return;
    CanvasPopup::instance()->Show("ShowEventMainCampaign");
    // Clears only the badge; GetDataServer asks HaveNoti() again.
    Dot("MainStageEvent").Show(false);
  }
  void OnNewbieEventClick() {
    if (!RequireOnline()) return;
    Run(kit::ShowWhenRead(Ask(protocol::GetNewbie{}, Overlay::Shown), "ShowNewbieEventPopUp"));
  }
  void NotiNewbie() { Dot("NewbieEvent").Show(NewbieEventManager::Get().HaveNoti()); }

  void Created() override {
    // Keeps the badge in step with the manager between two reads as well.
    NewbieEventManager::Get().UpdateNoti.Add(this, &MapEventButtons::NotiNewbie);
    // A new day changes the days left, so only the newbie event is asked again.
    NewDay().Add(this, [this] { Keep(OfferNewbieEvent()); });
  }
  void Start() override { GetDataServer(); }

  // Reads both events afresh. Their buttons are hidden until the server has answered.
  void GetDataServer() {
    // Matters for a repeated read too: a button from an earlier answer does not stay up while the
    // new one is awaited.
    for (const char* button : {"MainStageEvent", "NewbieEvent"}) kit::View(object).Show(button, false);
    Keep(OfferMainStageEvent());
    Keep(OfferNewbieEvent());
  }

 private:
  // Level 6 is the first to show them.
  static bool AreEventsShown() { return progress::LevelDataRuntime::MaxLevelNormal() > 5; }
  kit::Badge& Dot(const char* button) const { return kit::View(object).Get<kit::Badge>(button); }

  engine::Routine OfferMainStageEvent() {
    constexpr int kAllClaimed = 2;
    // Cleared before the request, so that the lines after the reply don't work on values of an
    // earlier read.
    EventMainStageManager::Get().ClearCache();
    co_await AskUntilTold(protocol::GetMainStageEvent{});
    // Checked after the reply, so the event's data is read even for a player who doesn't see the
    // button yet.
    if (!AreEventsShown()) co_return;
    kit::View(object).Show("MainStageEvent", EventMainStageManager::Get().eventActive != kAllClaimed);
    Dot("MainStageEvent").Show(EventMainStageManager::Get().HaveNoti());
  }

  engine::Routine OfferNewbieEvent() {
    // Checked before the request, unlike the main-stage event. Leaving here keeps the button as it
    // is, which after GetDataServer means hidden.
    if (!NewbieEventManager::IsOffered() || !AreEventsShown()) co_return;
    NewbieEventManager::Read();
    co_await AskUntilTold(protocol::GetNotiNewbie{});  // only this reply tells the days left
    const NewbieEventManager& newbie = NewbieEventManager::Get();
    const kit::View parts(object);
    parts.Show("NewbieEvent", newbie.EventFinish == liveops::kEventRunning);
    parts.Show("NewbieEvent/Note", true);
    parts.SetText("NewbieEvent/Note", TimeExtension::ConvertSecondToDayStringOnly(newbie.EndTimeSecond));
    NotiNewbie();
  }
};
DESCRIBE(MapEventButtons, OnEventMainStageClick, OnNewbieEventClick, GetDataServer);

}  // namespace game::campaign
