/*
 * Simulates ads with timers in real time, so they run on while the game is paused. Load fills the
 * slot of its kind and Show empties it; RunOut and BreakOff both end the ad through Close. Results
 * are raised on `told`.
 */
#include "engine/platform/ads.h"

#include "engine/object/game.h"

namespace engine {

Ads& Ads::Get() { return Exists() ? Service::Get() : App().Add<DesktopAds>(); }

Answer<bool> DesktopAds::Open(const AdsAccount&) {
  return Answer<bool>::Later(loadSeconds, this, [this] { return open = works; });
}

void DesktopAds::Load(AdKind kind) {
  const auto load = [this, kind] {
    // Decided when the timer fires, not when Load is called. `next` loses an entry only if ads are
    // open and online.
    Course course = open && !App().options.offline ? Course::Watched : Course::None;
    if (course != Course::None && !next.empty()) {
      course = next.front();
      next.pop_front();
    }
    if (course != Course::None) loaded[static_cast<int>(kind)] = course;
    told.Raise(kind, course == Course::None ? AdNews::LoadFailed : AdNews::Loaded);
  };
  Timers::Get().After(loadSeconds, Callback<>(this, load), TimeKind::Real);
}

void DesktopAds::Show(AdKind kind, const std::string& placement) {
  // The slot is emptied even if the show then fails, so another try needs a new Load.
  const std::optional<Course> course = std::exchange(loaded[static_cast<int>(kind)], {});
  const bool shows = course && course != Course::Failed && showing.empty();
  const auto begin = [this, kind, shows] { told.Raise(kind, shows ? AdNews::Shown : AdNews::ShowFailed); };
  Timers::Get().After(0, Callback<>(this, begin), TimeKind::Real);
  if (!shows) return;
  showing = placement.empty() ? "ad" : placement;
  shownKind = kind;
  shownCourse = *course;
  // ClosedEarly runs a quarter of the time, 0.5 of 2 seconds. The minimum leaves room for Shown
  // before Closed.
  const float seconds =
      std::max(course == Course::ClosedEarly ? showSeconds / 4 : showSeconds, 2 * Clock::kTick);
  endsAt = Time().realTime + seconds;
  Timers::Get().After(seconds, {this, &DesktopAds::RunOut}, TimeKind::Real);
}

float DesktopAds::SecondsLeft() const { return std::max(0.f, static_cast<float>(endsAt - Time().realTime)); }

void DesktopAds::Close(bool isWatched) {
  if (showing.empty()) return;
  // Cleared before anything is raised, so a listener that calls BreakOff does not end the ad
  // twice.
  showing.clear();
  Timers::Get().Cancel({this, &DesktopAds::RunOut});
  if (isWatched && shownKind == AdKind::Rewarded) told.Raise(shownKind, AdNews::Rewarded);
  told.Raise(shownKind, AdNews::Closed);
}

}  // namespace engine
