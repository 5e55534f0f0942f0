// Third-party sign-in providers. Each service goes by a name of the game's choice.
#pragma once

#include "engine/event/event.h"
#include "engine/platform/answer.h"
#include "engine/value/ordered_map.h"

namespace engine {

struct SignedIn {
  bool in = false;
  std::string id = {}, token = {}, name = {};
  std::string reason = {};  // why not: "cancelled" if the player did not want to
};

class SignIn : public Service<SignIn> {
 public:
  static SignIn& Get();  // DesktopSignIn, unless another was added

  virtual const SignedIn& State(const std::string& service) const = 0;
  virtual Answer<SignedIn> Check(const std::string& service) = 0;  // silent: still signed in?
  // Shows the service's own screen. `permissions` are the service's names of what it may tell of the player.
  virtual Answer<SignedIn> Ask(const std::string& service,
                               const std::vector<std::string>& permissions = {}) = 0;
  virtual void Leave(const std::string& service) = 0;

  Event<std::string> changed;  // the service
};

// Simulated sign-in: always succeeds, with an identity of this machine, unless `answers` scripts a result.
class DesktopSignIn : public SignIn {
 public:
  const SignedIn& State(const std::string& service) const override;
  Answer<SignedIn> Check(const std::string& service) override;
  Answer<SignedIn> Ask(const std::string& service, const std::vector<std::string>& permissions = {}) override;
  void Leave(const std::string& service) override;

  OrderedMap<std::string, SignedIn> answers;  // scripted results, by service
  float seconds = 0.5f;

 private:
  void Set(const std::string& service, SignedIn state);
  OrderedMap<std::string, SignedIn> states;
};

}  // namespace engine
