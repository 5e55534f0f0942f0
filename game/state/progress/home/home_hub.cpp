/*
 * Keeps what the home screen and its features share, so that neither has to know the other.
 * Features register calls for a moment of the visit or a preparation, and the screen runs them
 * through AtMoment::Run and Prepares::Run. Badges belong to the open account, while the front in
 * view, the hub and the events live as long as the app.
 */
#include "game/state/progress/home/home_hub.h"

#include <map>

#include "engine/object/scoped.h"

namespace game::home {
namespace {

struct Shared {
  std::optional<Front> inView;
  std::set<std::string> shownInVisit;
  engine::Ref<Hub> hub;
  engine::Event<Entry> badgeChanged;
  engine::Event<bool> menuNoti;
  engine::Event<std::string> developerTools;
  // Callable from the start, so a clock that asks before the feature has set its source gets 0.
  std::function<int()> onlineSeconds = [] { return 0; };
};
engine::Scoped<Shared> shared(engine::Scope::App);
engine::Scoped<std::set<Entry>> badges(engine::Scope::Account);

// Static objects in other .cpp files register here before main, in no fixed order; a local static
// exists by the first call.
std::multimap<Moment, std::function<void(Hub&)>>& MomentCalls() {
  static std::multimap<Moment, std::function<void(Hub&)>> all;
  return all;
}
std::map<Need, std::function<engine::Outcome()>>& Preparations() {
  static std::map<Need, std::function<engine::Outcome()>> all;
  return all;
}

}  // namespace

std::optional<Front>& FrontInView() { return shared->inView; }

engine::Routine UntilInView(Front front) {
  if (FrontInView() != front) co_await engine::Until([front] { return FrontInView() == front; });
}

std::set<std::string>& ShownInVisit() { return shared->shownInVisit; }

void SetBadge(Entry entry, bool on) {
  // Listeners hear only of real changes; setting a badge that is already on raises nothing.
  const bool isChanged = on ? badges->insert(entry).second : badges->erase(entry) > 0;
  if (isChanged) BadgeChanged().Raise(entry);
}
bool HasBadge(Entry entry) { return badges->contains(entry); }
engine::Event<Entry>& BadgeChanged() { return shared->badgeChanged; }

engine::Event<bool>& MenuHomeNotification::SetNoti() { return shared->menuNoti; }
void MenuHomeNotification::UpdateNoti() { SetNoti().Raise(HasBadge(Entry::Mail)); }

std::function<int()>& SecondsOnlineTime() { return shared->onlineSeconds; }
engine::Event<std::string>& DeveloperToolsAsked() { return shared->developerTools; }

engine::Ref<Hub>& Hub::Now() { return shared->hub; }

AtMoment::AtMoment(Moment moment, std::function<void(Hub&)> call) {
  MomentCalls().emplace(moment, std::move(call));
}

void AtMoment::Run(Moment first, Moment last, Hub& hub) {
  // Both ends are included. Calls run in the order of the enum, and those of the same moment in
  // the order in which they registered.
  for (auto at = MomentCalls().lower_bound(first); at != MomentCalls().upper_bound(last); ++at)
    engine::Guarded(&hub.Owner(), "a feature of the home screen", [&] { at->second(hub); });
}

Prepares::Prepares(Need need, std::function<engine::Outcome()> call) {
  // One preparation for each need: a later registration replaces the earlier.
  Preparations()[need] = std::move(call);
}

engine::Outcome Prepares::Run(Need need) {
  if (const auto found = Preparations().find(need); found != Preparations().end()) return found->second();
  // Nobody prepares this need, so the outcome is one that has already ended well, and the screen
  // does not wait.
  engine::Pledge ready;
  const engine::Outcome outcome = ready.Get();
  ready.End(true);
  return outcome;
}

}  // namespace game::home
