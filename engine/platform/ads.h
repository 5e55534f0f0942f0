// Advertising: one rewarded and one interstitial ad can be loaded at a time. Whoever shows one pauses the
// game.
#pragma once

#include <deque>

#include "engine/event/event.h"
#include "engine/platform/answer.h"
#include "engine/value/enum_names.h"

namespace engine {

enum class AdKind { Rewarded, Interstitial };
ENUM_NAMES(AdKind, Rewarded, Interstitial);
enum class AdNews { Loaded, LoadFailed, Shown, ShowFailed, Rewarded, RevenuePaid, Closed };
ENUM_NAMES(AdNews, Loaded, LoadFailed, Shown, ShowFailed, Rewarded, RevenuePaid, Closed);

// The ids of the game and the player at the ad network.
struct AdsAccount {
  std::string key = {}, rewardedUnit = {}, interstitialUnit = {}, userId = {};
};

class Ads : public Service<Ads> {
 public:
  static Ads& Get();  // DesktopAds, unless another was added

  virtual Answer<bool> Open(const AdsAccount& account) = 0;
  virtual void Load(AdKind kind) = 0;  // `told` reports Loaded or LoadFailed
  virtual bool IsLoaded(AdKind kind) const = 0;
  // The placement is for analytics. `told` reports Shown, Rewarded if it was earned, and Closed; or
  // ShowFailed.
  virtual void Show(AdKind kind, const std::string& placement) = 0;

  Event<AdKind, AdNews> told;
};

// Simulated ads for the desktop. `next` scripts how the coming ones go; otherwise they run to their end,
// unless BreakOff is called.
class DesktopAds : public Ads {
 public:
  enum class Course { Watched, ClosedEarly, Failed, None };  // None: there is no ad to load

  Answer<bool> Open(const AdsAccount& account) override;
  void Load(AdKind kind) override;
  bool IsLoaded(AdKind kind) const override { return loaded[static_cast<int>(kind)].has_value(); }
  void Show(AdKind kind, const std::string& placement) override;

  float SecondsLeft() const;  // of the one on the screen
  void BreakOff() { Close(false); }

  std::deque<Course> next;  // of the ads to be loaded, in their order
  bool works = true;
  float loadSeconds = 0.5f, showSeconds = 2;
  std::string showing;  // the placement, while one is on the screen

 private:
  void RunOut() { Close(shownCourse == Course::Watched); }
  void Close(bool isWatched);

  std::optional<Course> loaded[2];
  AdKind shownKind = AdKind::Rewarded;
  Course shownCourse = Course::None;
  double endsAt = 0;  // real time
  bool open = false;
};

}  // namespace engine
