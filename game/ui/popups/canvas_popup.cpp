#include "game/ui/popups/canvas_popup.h"

#include "engine/draw/properties.h"
#include "engine/ui/label.h"
#include "game/app/scene_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/keys.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/dialog_language.h"

namespace game {

using engine::SceneObject;
using engine::Tween;

namespace {
constexpr float kDark = 0.85f,
                kDarkAgain = 0.8f;   // when it comes, and when it goes back under an older dialog
constexpr float kLongestBlock = 15;  // real seconds that touches may be kept off
}  // namespace

void CanvasPopup::Created() {
  OSingeton::Created();
  engine::Scenes& scenes = engine::App().scenes;
  scenes.leaving.Add(this, [this](const std::string&) { SceneChanges(); });
  scenes.loaded.Add(this, [this](const std::string& name) { SetCanvas(IsBattle(name)); });
}

void CanvasPopup::Start() {
  DialogLanguage::Restore();
  for (const std::string& key : prepared) {
    const PopupFacts& facts = PopupTable::Find(key);
    Load(key, facts.panel, true, {});
  }
}

SceneObject& CanvasPopup::Panel(PopupPanel panel) const {
  switch (panel) {
    case PopupPanel::Behind2:
      return *gobPanelBehind2;
    case PopupPanel::Behind:
      return *gobPanelPopupBehind;
    case PopupPanel::Front2:
      return *gobPanelFront2;
    case PopupPanel::AlwaysFront:
      return *gobPanelPopUpAlwaysFront;
    default:
      return *gobPanelPopupFront;
  }
}

// --- Loading ---

BasePopupUI* CanvasPopup::Make(const std::string& key, const SceneObject* source, SceneObject& parent) {
  if (!source) return nullptr;
  SceneObject& made = Clone(*source, {.parent = &parent});
  made.name = key;
  if (PlainPopup* plain = made.Get<PlainPopup>()) {
    if (plain->title) plain->title->Get<engine::Label>()->SetText(PopupTable::Find(key).title);
  }
  return made.Get<BasePopupUI>();
}

void CanvasPopup::Load(const std::string& key, PopupPanel panel, bool isCache, Then then) {
  if (const auto found = dictPopup.find(key); found != dictPopup.end() && found->second) {
    found->second->object->SetIndex(-1);
    return then(found->second.Get());
  }
  if (isCache) {
    const auto [waiting, isNew] = loading.try_emplace(key);
    waiting->second.push_back(std::move(then));
    if (!isNew) return;
  }
  const auto loaded = [=, this](const SceneObject* source) {
    BasePopupUI* popup = Make(key, source, Panel(panel));
    if (popup) {
      popup->isCache = isCache;
      popup->destroyOnDisable |= !isCache;
    }
    if (!isCache) return then(popup);
    dictPopup[key] = popup;
    const std::vector<Then> waited = std::move(loading.at(key));
    loading.erase(key);
    for (const Then& one : waited) one(popup);
  };
  PopupAddressableAsset::LoadPopupAsync(key, {this, loaded});
}

void CanvasPopup::LoadPopupFront(bool isCache, const std::string& key, bool front2, Then then) {
  Load(key, front2 ? PopupPanel::Front2 : PopupPanel::Front, isCache, std::move(then));
}
void CanvasPopup::LoadPopupBehind(bool isCache, const std::string& key, bool behind2, Then then) {
  Load(key, behind2 ? PopupPanel::Behind2 : PopupPanel::Behind, isCache, std::move(then));
}
void CanvasPopup::LoadPopUpAlwaysFront(bool isCache, const std::string& key, Then then) {
  Load(key, PopupPanel::AlwaysFront, isCache, std::move(then));
}
void CanvasPopup::LoadPopup(const std::string& key, PopupPos popupPos, bool isCache, Then then) {
  Load(key, popupPos == PopupPos::Front ? PopupPanel::Front : PopupPanel::Behind, isCache, std::move(then));
}
void CanvasPopup::LoadPopupToOther(SceneObject& parent, const std::string& key, Then then) {
  const auto loaded = [this, key, then, parent = Ref<SceneObject>(&parent)](const SceneObject* source) {
    then(parent ? Make(key, source, *parent) : nullptr);
  };
  PopupAddressableAsset::LoadPopupAsync(key, {this, loaded});
}

void CanvasPopup::LogOutEvent() {
  const auto found = dictPopup.find("dailyvideo");
  if (found == dictPopup.end()) return;
  if (found->second) Destroy(*found->second->object);
  dictPopup.erase(found);
}

// --- Opening ---

void CanvasPopup::Show(const std::string& key) {
  const PopupFacts& facts = PopupTable::Find(key);
  Open(facts, [&facts](BasePopupUI& popup) { popup.OpenPopup(facts.from, facts.seconds); });
}

void CanvasPopup::Open(const PopupFacts& facts, std::function<void(BasePopupUI&)> setUp) {
  const int layer = static_cast<int>(facts.dim);
  ++awaited[layer];
  if (facts.dim != DimLayer::None) Darken(facts.dim);
  const auto loaded = [this, &facts, layer, setUp](BasePopupUI* popup) {
    --awaited[layer];
    if (popup) {
      popup->dim = facts.dim;
      Guarded(popup, "being shown", [&] { setUp(*popup); });
    } else {
      ToastManager::Show("This can't be opened now");
    }
    onDisablePopUp();
  };
  Load(facts.key, facts.panel, facts.cached, {this, loaded});
}

// --- Dark layers ---

void CanvasPopup::Darken(DimLayer layer) {
  engine::Image& dark = Layer(layer);
  dark.catchesTouches = true;
  dark.object->SetActive(true);
  dark.object->SetIndex(-1);
  Tween(dark).To(engine::kSpriteAlpha, kDark, 0.25f).InRealTime();
}

void CanvasPopup::onDisablePopUp() {
  Settle(DimLayer::Front);
  Settle(DimLayer::Behind);
}

void CanvasPopup::PopupClosed() {
  onDisablePopUp();
  if (gobToggleDisplyAgain) gobToggleDisplyAgain->PopupClosed(BackSystem::Instance()->isBackSystemFree());
}

// Right below the topmost open dialog that asked for it, or away.
void CanvasPopup::Settle(DimLayer layer) {
  if (awaited[static_cast<int>(layer)] > 0) return;
  engine::Image& dark = Layer(layer);
  SceneObject& panel = *dark.object->Parent();
  const BasePopupUI* top = nullptr;
  for (const BasePopupUI* popup : object->AllBelow<BasePopupUI>()) {
    if (popup->IsOpen() && popup->dim == layer) top = popup;
  }
  if (!top) {
    dark.catchesTouches = false;
    Tween(dark).To(engine::kSpriteAlpha, 0, 0.2f).InRealTime();
    return;
  }
  dark.catchesTouches = true;
  dark.object->SetIndex(-1);
  if (top->object->Parent() == &panel) dark.object->SetIndex(top->object->Index());
  if (dark.color.a < kDarkAgain || !engine::TweensOf(dark).Count())
    Tween(dark).To(engine::kSpriteAlpha, kDarkAgain, 0.2f).InRealTime();
}

// --- The rest of the screen ---

void CanvasPopup::SetCanvas(bool isOverlay) {
  if (!camera) return;
  camera->SetEnabled(isOverlay);
  for (const SceneObject* root : engine::App().scenes.KeptRoots()) {
    if (engine::Canvas* canvas = root->Get<engine::Canvas>())
      canvas->camera = isOverlay ? camera : Ref<engine::Camera>();
  }
}

void CanvasPopup::SceneChanges() {
  for (BasePopupUI* popup : object->AllBelow<BasePopupUI>()) {
    if (popup->IsOpen() && !popup->staysOverScenes) popup->ClosePopup();
  }
}

void CanvasPopup::LateUpdate() {
  const int holders = PreventClick().Count();
  if (holders > clickHolders) clicksDue = engine::Time().realTime + kLongestBlock;
  clickHolders = holders;
  if (holders > 0 && engine::Time().realTime >= clicksDue) {
    engine::LogWarning("touches were kept off for too long");
    PreventClick().Break();
  }
  panelPreventClick->SetActive(PreventClick().On());
}

DESCRIBE(CanvasPopup, gobPanelBehind2, gobPanelPopupBehind, gobPanelPopupFront, gobPanelFront2,
         gobPanelPopUpAlwaysFront, rawBackgroundFront, rawBackgroundBehind, panelPreventClick, camera,
         gobToggleDisplyAgain, prepared, LogOutEvent);
bool ToggleShowOneTimePerDay::IsWanted() { return engine::Prefs().Int(Const::keyIgnoreDialogHeadGame) != 0; }
void ToggleShowOneTimePerDay::PopupClosed(bool wasLast) {
  if (!object->IsActive()) return;
  if (toggleTick->isOn) engine::Prefs().Set(Const::keyIgnoreDialogHeadGame, 1);
  if (toggleTick->isOn || wasLast) Hidden();
}
DESCRIBE(ToggleShowOneTimePerDay, toggleTick);

DESCRIBE(PopupOpener, Open);
DESCRIBE(PlainPopup, title);

}  // namespace game
