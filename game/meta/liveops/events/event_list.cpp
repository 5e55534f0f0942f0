// The ticker of running events on the fleet's home, and the list that it opens.
#include "game/state/liveops/events/event_list.h"

#include "engine/object/world.h"
#include "engine/skeleton/skeleton.h"
#include "engine/ui/properties.h"
#include "game/core/time/time_texts.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/account/data_manager.h"
#include "game/data/keys.h"
#include "game/fx/looks/colors.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::liveops {
namespace {

// Presents the running events in two places that read the same list from EventListManager. The
// ticker on the home screen fades through the names group by group, hides when nothing runs, and
// opens the popup when clicked. The popup builds a row for each running event, takes in events
// added while it is open, and lets the rows count down by themselves. Both color an event by its
// type, whose value is the index into the array here, so the order of the enum and of the colors
// must agree.
engine::Color ColorOfEvents(EventDetailSO::EventType type) {
  constexpr std::array kLimitedSpecialProgress{0xFFB45A, 0xFF8FC8, 0x6FF3FF};
  return engine::Color::Hex(kLimitedSpecialProgress.at(static_cast<size_t>(type)));
}

const home::AtMoment placeEventTicker(home::Moment::Created, [](home::Hub& hub) {
  const engine::TemplateRef ticker("liveops/events/ticker");
  engine::SceneObject* safe = hub.Owner().object->Find("Safe");
  engine::Clone(*ticker, {.parent = safe}).SetIndex(safe->Find("TopBar")->Index());  // below the bar's tips
});

// The key is written before the popup goes on to open, and goOn has to be called for it to do so.
const BeforeShow markListAsSeen("ShowEventListPopUp", [](auto goOn) {
  DataManager::SendSetDataAsync(Const::keyTutClickEventList, 1);
  goOn();
});

}  // namespace

class EventList : public engine::Component {
 public:
  using Group = EventDetailSO::EventType;

  Ref<engine::Skeleton> badge;  // has a skin for each group
  Ref<engine::Label> text;
  engine::Ease curve = engine::Ease::InQuad;

  void OnClick() {
    if (IsEmpty()) return ToastManager::Refuse(engine::Texts::Of("event-coming-soon"));
    CanvasPopup::instance()->Show("ShowEventListPopUp");
  }

  // Hidden from the start, until Rotate finds an event that runs.
  void Created() override { UIExtension::HideImmedialyCanvas(Get<engine::FadeGroup>()); }
  void Start() override { Keep(Rotate()); }

 private:
  // Also true for an empty list, so "no events" and "all ended" are one case.
  static bool IsEmpty() { return std::ranges::all_of(EventListManager::Get().sos, &RunningEvent::HasEnded); }
  // Built anew at each call, because events can end between two names of the ticker.
  static std::vector<engine::Wording> NamesOf(Group of) {
    std::vector<engine::Wording> names;
    for (const RunningEvent& event : EventListManager::Get().sos) {
      if (event.so.eventType == of && !event.HasEnded()) names.push_back(event.so.eventName);
    }
    return names;
  }

  // The first one with names after `from`, in the cycle Limited, Progress, Special.
  void ShowGroupAfter(Group from) {
    // Steps before it tests, so `from` itself comes last: if Progress alone has names, the search
    // goes Special, Limited, Progress. It would not end with no names at all, so callers make sure
    // first that the list is not empty.
    do {
      from = from == Group::Limited    ? Group::Progress
             : from == Group::Progress ? Group::Special
                                       : Group::Limited;
    } while (NamesOf(from).empty());
    group = from;
    counter = 0;
    badge->SetSkin(engine::Name(engine::NameOf(group)));
    badge->ResetSlots();
    // The text may be in the middle of a fade, so the new color takes over the current alpha.
    const float alpha = text->color.a;
    text->color = ColorOfEvents(group);
    text->color.a = alpha;
  }

  engine::Routine Rotate() {
    for (;;) {
      co_await engine::Until([] { return !IsEmpty(); });
      UIExtension::ShowCanvas(Get<engine::FadeGroup>(), 0.2f);
      // Starting from Progress makes Special the first group tried. The condition is tested again
      // after each name, which keeps ShowGroupAfter from searching an empty list.
      for (ShowGroupAfter(Group::Progress); !IsEmpty();) {
        engine::Tween(text).To(engine::kTextAlpha, 1, 1.5f);
        // Past the last name the next group with names takes over, and its counter starts at 0:
        // with two names, 1 becomes 2 and the group changes. The fresh count also keeps the index
        // below in range when an event has just ended.
        if (++counter >= NamesOf(group).size()) ShowGroupAfter(group);
        text->SetText(NamesOf(group)[counter]);
        // The delay covers the fade-in of 1.5 seconds and 2 more at full strength. With the
        // fade-out, a name takes 5 seconds.
        co_await engine::Tween(text).To(engine::kTextAlpha, 0, 1.5f).Delay(3.5f).Ease(curve);
      }
      UIExtension::HideImmedialyCanvas(Get<engine::FadeGroup>());
    }
  }

  Group group = Group::Special;
  size_t counter = 0;  // of the group's names
};
DESCRIBE(EventList, badge, text, curve, OnClick);

// A row of the list. It counts down by itself, and hides when its event has ended.
class EachEventList : public engine::Component {
 public:
  void Setup(const RunningEvent& running) {
    const EventDetailSO& so = running.so;
    const kit::View row(object);
    engine::Color color = ColorOfEvents(so.eventType);
    row.SetText("Type", engine::Wording::Key("event-type-" + engine::NameOf(so.eventType)));
    row.Get<engine::Label>("Type").color = row.Get<engine::Image>("Outline").color = color;
    row.Get<KtOutlineText>("Type").Setup(color);
    // The tint keeps its own transparency and takes just the hue of the event.
    color.a = row.Get<engine::Image>("Tint").color.a;
    row.Get<engine::Image>("Tint").color = color;
    row.SetText("Name", so.eventName);
    row.SetText("About", so.eventDescription);
    row.SetPicture("Picture", so.eventIcon);

    open = running.open;
    secondsLeft = running.secondsLeft;
    // Real time keeps the countdown going when the game's time is slowed or stopped. The direct
    // call below fills in the text without waiting for the first tick.
    Every(1, &EachEventList::UpdateCdTxt, engine::TimeKind::Real);
    UpdateCdTxt();
  }

  void UpdateCdTxt() {
    const kit::View row(object);
    const int64_t left = secondsLeft;
    // Tested before the rest, so that the marker for an endless event is neither formatted as a
    // time nor taken for one that has run out.
    if (left == ToldSeconds::kEndless) return row.SetText("End", engine::Wording::Key("event-forever"));
    const std::string time = TimeExtension::ConvertSecondToDHMString(static_cast<double>(left));
    row.SetText("End", engine::Wording::Key("event-end-time", time));
    if (left < 1) object->SetActive(false);
  }

  void OnBtnClick() {
    // The list is closed before the event's own screen is opened.
    object->GetAbove<BasePopupUI>()->CloseByBackSystem();
    open();
  }

 private:
  std::function<void()> open;
  ToldSeconds secondsLeft;
};
DESCRIBE(EachEventList, OnBtnClick);

class EventListPopUp : public BasePopupUI {
 public:
  Ref<engine::FadeGroup> scrollView;
  engine::TemplateRef row;
  float oriHeight = 950;

  void Opened() override {
    // Rows of an earlier opening are removed and the headings hidden; AddRow then brings back the
    // headings that are needed.
    for (const EachEventList* old : object->AllBelow<EachEventList>(true)) Destroy(*old->object);
    for (const char* group : {"Hot", "Limited", "Special", "Progress"}) Parts().Show(group, false);
    // Shown first and hidden by the first row, so an empty list needs no case of its own.
    Parts().Show("Empty", true);
    for (const RunningEvent& running : EventListManager::Get().sos) {
      if (!running.HasEnded()) AddRow(running);
    }
    // Removed before it is added, so that opening again leaves one subscription; with two, a new
    // event would get two rows.
    EventListManager::Get().AddToEventList.Remove(this, &EventListPopUp::AddRow);
    EventListManager::Get().AddToEventList.Add(this, &EventListPopUp::AddRow);
    Run(Unfold());
  }
  void ClosePopup() override {
    BasePopupUI::ClosePopup();
    UIExtension::HideImmedialyCanvas(scrollView.Get());
  }

 private:
  kit::View Parts() const { return object; }

  engine::Routine Unfold() {
    UIExtension::HideImmedialyCanvas(scrollView.Get());
    rectPopup->SetHeight(50);
    const engine::Vec2 whole{rectPopup->Width(), oriHeight};
    co_await engine::Tween(rectPopup).To(engine::kSize, whole, 0.5f).InRealTime();
    // The popup may have been closed during the half second of unfolding.
    if (IsOpen()) UIExtension::ShowCanvas(scrollView.Get(), 0.2f);
  }

  void AddRow(const RunningEvent& running) {
    // The subscription outlives the closing. An event added meanwhile is skipped here and picked
    // up when Opened builds the list again.
    if (!IsOpen()) return;
    const std::string group = engine::NameOf(running.so.eventType);
    // The type's name is also the heading's name, so a new type needs a heading of that name and
    // an entry in Opened.
    Parts().Show(group, true);
    Parts().Show("Empty", false);
    Parts().Show("Hot", EventListManager::Get().CheckHaveHotEvent());
    // A hot event has its row under Hot, any other under the heading of its type.
    engine::SceneObject& added =
        engine::Clone(*row, {.parent = &Parts().Find(running.so.hotEvent ? "Hot" : group)});
    added.name = engine::Name(engine::NameOf(running.so.event));
    added.Get<EachEventList>()->Setup(running);
  }
};
DESCRIBE(EventListPopUp, scrollView, row, oriHeight);

}  // namespace game::liveops
