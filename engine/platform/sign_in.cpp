/*
 * Simulates sign-in with one preference for each service, which outlasts a restart. Check takes
 * the path of Ask if that preference is there, and otherwise answers that nobody is signed in. Ask
 * works out the result when its answer is due and stores it through Set, which raises `changed`;
 * Leave deletes the preference.
 */
#include "engine/platform/sign_in.h"

#include "engine/object/game.h"
#include "engine/platform/device.h"

namespace engine {
namespace {
std::string RememberedKey(const std::string& service) { return "desktop sign-in " + service; }
}  // namespace

SignIn& SignIn::Get() { return Exists() ? Service::Get() : App().Add<DesktopSignIn>(); }

const SignedIn& DesktopSignIn::State(const std::string& service) const {
  // Static, because callers get a reference that must outlive this call.
  static const SignedIn out;
  const SignedIn* state = states.Find(service);
  return state ? *state : out;
}

void DesktopSignIn::Set(const std::string& service, SignedIn state) {
  states[service] = std::move(state);
  changed.Raise(service);
}

Answer<SignedIn> DesktopSignIn::Check(const std::string& service) {
  if (Prefs().Has(RememberedKey(service))) return Ask(service);
  return Answer<SignedIn>::Later(seconds, this, [] { return SignedIn{.reason = "nobody is signed in"}; });
}

Answer<SignedIn> DesktopSignIn::Ask(const std::string& service, const std::vector<std::string>&) {
  return Answer<SignedIn>::Later(seconds, this, [this, service] {
    const std::string id = service + "-" + Device::Get().id.substr(0, 8);
    SignedIn state{.in = true, .id = id, .token = "token-of-" + id, .name = "Pilot"};
    if (App().options.offline) state = {.reason = "no network"};
    // Comes last, so a scripted result wins even over being offline.
    if (const SignedIn* written = answers.Find(service)) state = *written;
    if (state.in) Prefs().Set(RememberedKey(service), 1);
    Set(service, state);
    return state;
  });
}

void DesktopSignIn::Leave(const std::string& service) {
  Prefs().Delete(RememberedKey(service));
  // Leaving a service that is not signed in raises nothing.
  if (State(service).in) Set(service, {});
}

}  // namespace engine
