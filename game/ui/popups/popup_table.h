// The popup table, with a named row for each way to show a dialog: every room lists its own in
// assets/config/popups/ROOM.json. A dialog looks as its template assets/templates/popups/KEY.json says.
#pragma once

#include "engine/asset/config.h"
#include "game/ui/popups/base_popup.h"

namespace game {

// The last lies on top. Dialogs in Front2 open others of any panel, so it lies below those.
enum class PopupPanel { Behind2, Front2, Behind, Front, AlwaysFront };
ENUM_NAMES(PopupPanel, Behind2, Front2, Behind, Front, AlwaysFront);

// One show operation. Several may share a key.
struct PopupFacts {
  std::string name;  // "ShowBattlePass"
  std::string key;   // of its template, and in the cache; empty: there is no dialog (BeforeShow)
  PopupPanel panel = PopupPanel::Front;
  DimLayer dim = DimLayer::None;
  bool cached = false;                // one object for all times it is shown
  float from = 200, seconds = 0.15f;  // its slide
  engine::Json with;                  // default argument record, if the caller gives none
};

struct PopupTable {
  std::vector<PopupFacts> popups;
  // Argument records by row name or key, with which tests, the gallery and --popup open a dialog.
  engine::OrderedMap<std::string, engine::Json> samples;
  std::vector<std::string> screens;  // the room's scenes, which the same test opens

  static const PopupTable& Whole();  // of all rooms
  static const std::vector<PopupFacts>& All() { return Whole().popups; }
  // The row of this name, else the first of this key. Throws std::out_of_range.
  static const PopupFacts& Find(const std::string& name);
};

// Loads dialogs' templates. The result is null if one can't be read; an unknown key throws.
namespace PopupAddressableAsset {
std::string TemplateOf(const std::string& key);
void LoadPopupAsync(const std::string& key, engine::Callback<const engine::SceneObject*> then);
const engine::SceneObject* LoadPopupSync(const std::string& key);
}  // namespace PopupAddressableAsset

}  // namespace game
