// Whether the player still is where he touched a button. What it opens may have to be read first, and on a
// slow line he goes on meanwhile: to a dialog, to the other front, to another scene, or to another such
// button.
//
//   Run(kit::ShowWhenRead(Ask(protocol::GetNewbie{}), "ShowNewbieEventPopUp"));
//
//   const kit::StillHere stillHere;                                            at the touch
//   if (co_await asked && stillHere()) CanvasPopup::instance()->Show("ShowProfile", ProfileFrom(*asked));
#pragma once

#include "game/app/back_system.h"
#include "game/state/progress/home/home_hub.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::kit {

class StillHere {
 public:
  bool operator()() const { return touch == newest && place == Place(); }

 private:
  struct Place {
    std::string scene = engine::App().scenes.ActiveName();
    std::optional<home::Front> front = home::FrontInView();
    int dialogs = BackSystem::Instance()->getPopupAliveCount();
    engine::Ref<Closable> top = BackSystem::Instance()->Top();
    bool operator==(const Place&) const = default;
  };
  static inline int newest = 0;
  const int touch = ++newest;
  const Place place;
};

// Opens a dialog once what it shows has been read, unless the player has gone on.
inline engine::Routine ShowWhenRead(engine::Outcome read, std::string popup) {
  const StillHere stillHere;
  if (co_await read && stillHere()) CanvasPopup::instance()->Show(popup);
}

}  // namespace game::kit
