// Whether the player still is where he touched a button. What it opens may have to be read first, and on a
// slow line he goes on meanwhile: to a dialog, to the other front, to another scene, or to another such
// button.
//
//   Run(kit::ShowWhenRead(Ask(protocol::GetNewbie{}, Overlay::Shown), "ShowNewbieEventPopUp"));
//
//   const kit::StillHere stillHere(userId);                                    at the touch
//   if (stillHere(bool(co_await asked))) CanvasPopup::instance()->Show("ShowProfile", ProfileFrom(*asked));
#pragma once

#include "game/app/back_system.h"
#include "game/app/game_manager.h"
#include "game/core/time/network_clock.h"
#include "game/net/login/login.h"
#include "game/state/progress/home/home_hub.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::kit {

class StillHere {
 public:
  explicit StillHere(std::string opens) : opens(std::move(opens)) { newest = this; }
  StillHere(const StillHere&) = delete;
  ~StillHere() {
    if (newest == this) newest = nullptr;
  }
  // True once: of several touches of the same button the first that is answered opens it.
  bool operator()() const {
    const bool isAnotherOpening = PreventClick().On();
    if (isAnotherOpening || Login::Get().IsLeaving() || !newest || newest->opens != opens ||
        newest->place != place || place != Place())
      return false;
    newest = nullptr;
    return true;
  }
  // The same for what can't open without an answer. If there was none, he is told. What was asked for
  // before midnight opens nothing after it either: it may show yesterday.
  bool operator()(bool isAnswered) const {
    if (!(*this)() || day < TimeFromToGoogle::Instance()->Today()) return false;
    if (!isAnswered) SayOffline();
    return isAnswered;
  }
  static bool IsAwaited() { return newest && newest->place == Place(); }  // by the player

 private:
  struct Place {
    std::string scene = engine::App().scenes.ActiveName();
    GameState state = GameManager::GameStateCurrent();
    std::optional<home::Front> front = home::FrontInView();
    int dialogs = BackSystem::Instance()->getPopupAliveCount();
    engine::Ref<Closable> top = BackSystem::Instance()->Top();
    bool operator==(const Place&) const = default;
  };
  static inline const StillHere* newest = nullptr;
  const std::string opens;
  const Place place;
  const engine::DateTime day = TimeFromToGoogle::Instance()->ServersToday();
};

// Opens a dialog once what it shows has been read, unless the player has gone on.
inline engine::Routine ShowWhenRead(engine::Outcome read, std::string popup) {
  const StillHere stillHere(popup);
  if (stillHere(co_await read)) CanvasPopup::instance()->Show(popup);
}

}  // namespace game::kit
