// Which dialogs there are, by key: each room lists its own in assets/config/popups/ROOM.json. A dialog looks
// as its template assets/templates/popups/KEY.json says; without one, a plain panel stands in for it.
#pragma once

#include "engine/asset/config.h"
#include "game/ui/popups/base_popup.h"

namespace game {

enum class PopupPanel { Behind2, Behind, Front, Front2, AlwaysFront };
ENUM_NAMES(PopupPanel, Behind2, Behind, Front, Front2, AlwaysFront);

// How a dialog is shown if nobody says otherwise.
struct PopupFacts {
  std::string key, title;
  PopupPanel panel = PopupPanel::Front;
  bool cached = false;  // one object for all times it is shown
  DimLayer dim = DimLayer::None;
  float from = 200, seconds = 0.2f;  // its slide
};

struct PopupTable {
  std::vector<PopupFacts> popups;

  static const std::vector<PopupFacts>& All();  // of all rooms
  // Throws for an unknown key. The first of a key counts.
  static const PopupFacts& Find(const std::string& key);
};

// Loads dialogs' templates. The answer is none if one can't be read; an unknown key throws.
namespace PopupAddressableAsset {
void LoadPopupAsync(const std::string& key, engine::Callback<const engine::SceneObject*> then);
const engine::SceneObject* LoadPopupSync(const std::string& key);
}  // namespace PopupAddressableAsset

}  // namespace game
