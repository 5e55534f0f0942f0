/*
 * Turns a request for a dialog into an open popup. Open looks for a step to run first, DimAndLoad
 * darkens the screen and blocks touches, Load clones the template or hands out the cached object,
 * and Present fills and opens it. Loading is asynchronous, so scenesLeft tells requests from an
 * earlier scene, and awaited holds a dark layer in place until its dialog has come. After openings
 * and closings, Settle moves each dark layer to the dialog that needs it or fades it out.
 */
#include "game/ui/popups/canvas_popup.h"

#include "engine/draw/properties.h"
#include "engine/object/scoped.h"
#include "game/app/kept.h"
#include "game/app/scene_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/keys.h"
#include "game/ui/notices/second_tap.h"
#include "game/ui/notices/toasts.h"

namespace game {

using engine::SceneObject;
using engine::Tween;

namespace {
constexpr float kDark = 0.85f,
                kDarkAgain = 0.8f;   // when it comes, and when it goes back under an older dialog
constexpr float kLongestBlock = 15;  // real seconds that touches may be kept off

// BeforeShow objects can be statics of other source files, whose order of construction isn't
// fixed. A static inside the function exists as soon as the first of them registers.
std::map<std::string, BeforeShow::Step>& StepsBeforeShow() {
  static std::map<std::string, BeforeShow::Step> steps;
  return steps;
}
}  // namespace

// A second step for the same row replaces the first.
BeforeShow::BeforeShow(const std::string& rowName, Step step) {
  StepsBeforeShow()[rowName] = std::move(step);
}

void CanvasPopup::Created() {
  OSingeton::Created();
  engine::Scenes& scenes = engine::App().scenes;
  scenes.leaving.Add(this, [this](const std::string&) { SceneChanges(); });
  scenes.loaded.Add(this, [this](const std::string& name) { SetCanvas(IsBattle(name)); });
  // Kept dialogs would go on showing what they have written in another language.
  scenes.loaded.Add(this, [this, written = engine::Texts::Get().Language()](const std::string&) mutable {
    if (written == engine::Texts::Get().Language()) return;
    written = engine::Texts::Get().Language();
    // A copy is walked because Forget erases from dictPopup.
    for (const auto& [key, popup] : std::map(dictPopup)) {
      if (popup && !popup->IsOpen()) Forget(key);
    }
    PreparePopupAsync();
  });
}

void CanvasPopup::Start() { PreparePopupAsync(); }

void CanvasPopup::PreparePopupAsync() {
  for (const std::string& key : prepared) {
    if (!HasClassesOf(engine::Templates::Get().Resolved(PopupAddressableAsset::TemplateOf(key)))) continue;
    Load(key, PopupTable::Find(key).panel, true, {this, [](BasePopupUI* popup) {
                                                    if (popup) popup->Init();
                                                  }});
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
  // ShowLoaded finds the table row by this name, so it has to stay the key.
  made.name = key;
  return &made.GetOrAdd<BasePopupUI>();  // a sheet of information needs no class of its own
}

void CanvasPopup::Load(const std::string& key, PopupPanel panel, bool isCache, Then then) {
  // The cache is searched even if the caller asked for an uncached popup. An entry can be null
  // after a failed load or once its object is destroyed, and then it is loaded again.
  if (const auto found = dictPopup.find(key); found != dictPopup.end() && found->second) {
    found->second->object->SetIndex(-1);
    return then(found->second.Get());
  }
  if (isCache) {
    // Only the first request for a key starts a load; later ones just queue. Three calls during
    // one load give one object and three callbacks.
    const auto [waiting, isNew] = loading.try_emplace(key);
    waiting->second.push_back(std::move(then));
    if (!isNew) return;
  }
  const auto loaded = [=, this](const SceneObject* source) {
    BasePopupUI* popup = Make(key, source, Panel(panel));
    if (popup) {
      popup->SetBasePopup(isCache);
      // A template that already sets destroyOnDisable keeps it, even when cached.
      popup->destroyOnDisable |= !isCache;
    }
    if (!isCache) return then(popup);
    dictPopup[key] = popup;
    // The list is moved out and its entry erased before the callbacks run. One of them may call
    // Load for the same key, and after a failure that must start a new load, not join a finished
    // one.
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
  // The parent may be destroyed during the load. The Ref is null then, and the caller gets null
  // without a clone being made.
  const auto loaded = [this, key, then, parent = Ref<SceneObject>(&parent)](const SceneObject* source) {
    then(parent ? Make(key, source, *parent) : nullptr);
  };
  PopupAddressableAsset::LoadPopupAsync(key, {this, loaded});
}

void CanvasPopup::LogOutEvent() { Forget("dailyvideo"); }

void CanvasPopup::Forget(const std::string& key) {
  const auto found = dictPopup.find(key);
  if (found == dictPopup.end()) return;
  if (found->second) Destroy(*found->second->object);
  dictPopup.erase(found);
}

// --- Opening ---

CanvasPopup::SetUp CanvasPopup::SetUpFrom(const engine::Json& arguments) {
  // Arguments are ignored by a dialog that isn't a TakesArguments.
  return [arguments](BasePopupUI& popup) {
    if (auto* dialog = popup.As<TakesArguments>()) dialog->SetUpFrom(arguments);
  };
}

engine::Outcome CanvasPopup::Show(const std::string& name, ShowOptions options) {
  const PopupFacts& facts = PopupTable::Find(name);
  return Open(facts, SetUpFrom(facts.with), std::move(options));
}

engine::Outcome CanvasPopup::ShowSample(const std::string& name) {
  const PopupFacts& facts = PopupTable::Find(name);
  const auto& samples = PopupTable::Whole().samples;
  const engine::Json* sample = samples.Find(facts.name);
  // The sample under the shared key is used only if the row has no arguments of its own; otherwise
  // the row's own arguments are used.
  if (!sample && facts.with.IsNull()) sample = samples.Find(facts.key);
  return Open(facts, SetUpFrom(sample ? *sample : facts.with), {}, nullptr);
}

engine::Outcome CanvasPopup::Open(const PopupFacts& facts, SetUp setUp, ShowOptions options) {
  // A row without a step gets an empty function here, which counts as false, so the dialog opens
  // directly.
  return Open(facts, std::move(setUp), std::move(options), StepsBeforeShow()[facts.name]);
}

engine::Outcome CanvasPopup::Open(const PopupFacts& facts, SetUp setUp, ShowOptions options,
                                  const BeforeShow::Step& before) {
  const auto pledge = std::make_shared<engine::Pledge>();  // ends with false if a step drops it
  if (facts.key.empty()) {
    // Such a row has nothing to load, so its step gets a goOn that does nothing. The pledge is
    // dropped on return, and the outcome is false.
    if (before) before([] {});
    return pledge->Get();
  }
  // The row is captured by reference and must outlive the load. The scene count is copied: asked
  // at 3 and loaded at 4, a dialog is late unless it stays over scenes. A late uncached one is
  // destroyed here, since it will never be opened and closed; a cached one is kept for its next
  // show.
  const Then loaded(this, [=, this, &facts, asked = scenesLeft](BasePopupUI* popup) {
    if (!popup) ToastManager::Refuse(engine::Texts::Of("popup-cannot-open"));
    const bool isLate = popup && asked != scenesLeft && !popup->staysOverScenes;
    if (isLate && !popup->isCache) Destroy(*popup->object);
    pledge->End(popup && !isLate && Present(*popup, facts, setUp, options));
  });
  const engine::Callback<> goOn(this, [this, &facts, loaded, asked = scenesLeft] {
    if (asked == scenesLeft) DimAndLoad(facts, loaded);  // a step may have waited for the server
  });
  before ? before(goOn) : goOn();
  return pledge->Get();
}

void CanvasPopup::DimAndLoad(const PopupFacts& facts, Then then) {
  const int layer = static_cast<int>(facts.dim);
  // Counted before loading starts. Otherwise another dialog that closes meanwhile would let Settle
  // fade the layer out.
  ++awaited[layer];
  if (facts.dim != DimLayer::None) Darken(facts.dim);
  // Meanwhile no touch opens another.
  const auto noClicks = std::make_shared<engine::Token>(PreventClick().Ask());
  const auto loaded = [this, layer, then, noClicks](BasePopupUI* popup) {
    noClicks->End();
    then(popup);
    // Lowered only after the dialog had its chance to open, so Settle doesn't act too early.
    // PopupOpened then places the layer, or fades it out if the load failed and no other dialog
    // uses it.
    --awaited[layer];
    PopupOpened();
  };
  Load(facts.key, facts.panel, facts.cached, {this, loaded});
}

bool CanvasPopup::Present(BasePopupUI& popup, const PopupFacts& facts, const SetUp& setUp,
                          const ShowOptions& options) {
  popup.dim = facts.dim;
  popup.object->SetActive(true);
  Guarded(&popup, "being shown", [&] {
    setUp(popup);
    // A setUp may open the popup itself, as DialogConfirm does, or a cached popup may be open from
    // before. The row's slide is not played then.
    if (popup.IsOpen()) return BackSystem::Instance()->Push(popup);
    popup.OpenPopup(options.from.value_or(facts.from), options.seconds.value_or(facts.seconds));
  });
  if (!popup.IsOpen()) {
    // Through Disabled this also destroys an uncached popup.
    popup.object->SetActive(false);
    return false;
  }
  // Registered before `shown` runs, so a popup that is closed from within `shown` still reports
  // its end.
  popup.WhenClosed(options.closed);
  options.shown(&popup);
  return true;
}

// --- Dark layers ---

void CanvasPopup::Darken(DimLayer layer) {
  engine::Image& dark = Layer(layer);
  dark.catchesTouches = true;
  dark.object->SetActive(true);
  // Last in its panel, the layer also covers the dialogs that are already open there, until Settle
  // puts it below the new one.
  dark.object->SetIndex(-1);
  Fade(layer, kDark, 0.25f);
}

void CanvasPopup::Fade(DimLayer layer, float to, float seconds) {
  // Holds the target and not the present alpha, so Settle can see that a layer is on its way out
  // while it is still visible.
  darkness[static_cast<int>(layer)] = to;
  const auto ended = [this, layer, to] { Layer(layer).catchesTouches = to > 0; };
  Tween(Layer(layer)).To(engine::kSpriteAlpha, to, seconds).InRealTime().OnEnd(this, ended);
}

void CanvasPopup::PopupOpened() {
  Settle(DimLayer::Front, false);
  Settle(DimLayer::Behind, false);
}

void CanvasPopup::onDisablePopUp() {
  Settle(DimLayer::Front, true);
  Settle(DimLayer::Behind, true);
  if (!gobToggleDisplyAgain || !gobToggleDisplyAgain->object->IsActive()) return;
  // Closed takes the popup off the back stack before it calls this, so a free stack means that the
  // last one has gone.
  BackSystem::Instance()->isBackSystemFree() ? gobToggleDisplyAgain->EventCloseByLastPopup()
                                             : gobToggleDisplyAgain->EventClosePopupForTick();
}

// Right below the topmost open dialog that asked for it, or away.
void CanvasPopup::Settle(DimLayer layer, bool hasClosed) {
  if (awaited[static_cast<int>(layer)] > 0) return;
  engine::Image& dark = Layer(layer);
  SceneObject& panel = *dark.object->Parent();
  const BasePopupUI* top = nullptr;
  for (const BasePopupUI* popup : object->AllBelow<BasePopupUI>()) {
    // The last match wins, as later siblings lie on top.
    if (popup->IsOpen() && popup->dim == layer) top = popup;
  }
  if (!top) return Fade(layer, 0, 0.2f);
  dark.catchesTouches = true;
  // Moving the layer to the end first makes the dialog's index right for the insertion. From
  // [dark, A, B] it becomes [A, B, dark], B has index 1, and the layer lands at [A, dark, B]. With
  // B's old index 2 it would end above B. If the dialog lies in another panel, the layer stays
  // last in its own.
  dark.object->SetIndex(-1);
  if (top->object->Parent() == &panel) dark.object->SetIndex(top->object->Index());
  // A layer that Darken has just sent to 0.85 is left alone when its dialog opens. It goes to 0.8
  // after a close, or if it was fading out or off.
  if (hasClosed || darkness[static_cast<int>(layer)] == 0) Fade(layer, kDarkAgain, 0.2f);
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
  // Raised before the closes below, so a dialog that one of their callbacks asks for belongs to
  // the new count and isn't dropped as late.
  ++scenesLeft;
  for (BasePopupUI* popup : object->AllBelow<BasePopupUI>()) {
    if (!popup->IsOpen() || popup->staysOverScenes) continue;
    popup->ClosePopup();
    if (popup->IsOpen()) popup->DisablePopup();  // it is still unfolding, or has more to show
  }
}

void CanvasPopup::LateUpdate() {
  const int holders = PreventClick().Count();
  // The time limit is renewed only when the count rises. One holder at 100 s gives 115, a second
  // at 110 s gives 125, and when one of them ends it stays 125.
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

// --- The checkbox of automatic offers ---

bool ToggleShowOneTimePerDay::IsWanted() { return engine::Prefs().Int(Const::keyIgnoreDialogHeadGame) != 0; }
void ToggleShowOneTimePerDay::EventClosePopupForTick() {
  if (!toggleTick->isOn) return;
  engine::Prefs().Set(Const::keyIgnoreDialogHeadGame, 1);
  engine::Prefs().Flush();
  Hidden();
}
// Saves the choice if the box is ticked, and hides it in either case because no offer is left to
// carry it.
void ToggleShowOneTimePerDay::EventCloseByLastPopup() {
  EventClosePopupForTick();
  Hidden();
}
DESCRIBE(ToggleShowOneTimePerDay, toggleTick);

DESCRIBE(PopupOpener, Open);

}  // namespace game
