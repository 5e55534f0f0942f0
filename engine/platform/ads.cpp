#include "engine/platform/ads.h"

#include "engine/object/game.h"

namespace engine {

Ads& Ads::Get() { return Exists() ? Service::Get() : App().Add<DesktopAds>(); }

Answer<bool> DesktopAds::Open(const std::string&) {
  return Answer<bool>::Later(loadSeconds, this, [this] { return open = works; });
}

void DesktopAds::Load(AdKind kind) {
  const auto load = [this, kind] {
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
  const std::optional<Course> course = std::exchange(loaded[static_cast<int>(kind)], {});
  const bool shows = course && course != Course::Failed && showing.empty();
  const auto begin = [this, kind, shows] { told.Raise(kind, shows ? AdNews::Shown : AdNews::ShowFailed); };
  Timers::Get().After(0, Callback<>(this, begin), TimeKind::Real);
  if (!shows) return;
  showing = placement.empty() ? "ad" : placement;
  const auto end = [this, kind, course] {
    showing.clear();
    if (course == Course::Watched && kind == AdKind::Rewarded) told.Raise(kind, AdNews::Rewarded);
    told.Raise(kind, AdNews::Closed);
  };
  const float seconds = course == Course::ClosedEarly ? showSeconds / 4 : showSeconds;
  Timers::Get().After(std::max(seconds, 2 * Clock::kTick), Callback<>(this, end), TimeKind::Real);
}

}  // namespace engine
