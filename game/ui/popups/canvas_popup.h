// The registry of dialogs, kept over all scenes. Everything opens through it:
//
//   CanvasPopup::instance()->Show("ShowBattlePass");                    a row of the popup table, or a key
//   CanvasPopup::instance()->Show("ShowChestOpenPopUp", ChestChoice{true},
//                                 {.closed = {this, &Shop::Refresh}});
//   const bool opened = co_await CanvasPopup::instance()->Show("ShowPiggyBank");
//
// Data opens them through a PopupOpener.
//
// The popup table says where a dialog lies and what is darkened below it. The dark layers follow the open
// dialogs by themselves; a dialog that can't be loaded leaves a message and nothing else.
#pragma once

#include "engine/draw/camera.h"
#include "engine/text/texts.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/toggle.h"
#include "game/ui/popups/popup_arguments.h"
#include "game/ui/popups/popup_table.h"

namespace game {

enum class PopupPos { Behind, Front };

// The "don't show again" checkbox of automatic offers. If it is ticked when an offer closes, no more are
// shown.
class ToggleShowOneTimePerDay : public engine::Component {
 public:
  Ref<engine::Toggle> toggleTick;
  static bool IsWanted();  // true: automatic offers are off
  void Show() { object->SetActive(true); }
  void Hidden() { object->SetActive(false); }
  void EventClosePopupForTick();  // others are still open: it stays unless it is ticked
  void EventCloseByLastPopup();
};

struct ShowOptions {
  engine::Callback<BasePopupUI*> shown = {};     // once it is open; not called if it can't be
  engine::Callback<> closed = {};                // once, when this showing ends
  std::optional<float> from = {}, seconds = {};  // override the row's slide animation
};

// A hook that runs before a popup row is dimmed or loaded. Define it beside its dialog; it calls `goOn` now,
// later or never:
//
//   static const BeforeShow video("ShowDialogRewardVideo", [](auto goOn) { if (IsAvailable()) goOn(); });
//
// A row without a dialog does only this: it leads to a place of the game.
class BeforeShow {
 public:
  using Step = std::function<void(std::function<void()> goOn)>;
  BeforeShow(const std::string& rowName, Step step);
};

class CanvasPopup : public OSingeton<CanvasPopup> {
 public:
  using Then = engine::Callback<BasePopupUI*>;  // gets null if the popup can't be loaded
  static Ref<CanvasPopup> instance() { return Instance(); }

  Ref<engine::SceneObject> gobPanelBehind2, gobPanelPopupBehind, gobPanelPopupFront, gobPanelFront2,
      gobPanelPopUpAlwaysFront;
  Ref<engine::Image> rawBackgroundFront, rawBackgroundBehind;  // the dark layers
  Ref<engine::SceneObject> panelPreventClick;                  // catches every touch
  Ref<engine::Camera> camera;  // draws dialogs independently of the battle's camera
  Ref<ToggleShowOneTimePerDay> gobToggleDisplyAgain;
  std::vector<std::string> prepared;  // preloaded, so that they open at once

  // --- Open. The outcome ends when the dialog is open, or with false when it won't be ---
  engine::Outcome Show(const std::string& name, ShowOptions options = {});
  template <class Record>
  engine::Outcome Show(const std::string& name, Record arguments, ShowOptions options = {}) {
    return Open(PopupTable::Find(name), SetUpWith(std::move(arguments)), std::move(options));
  }
  engine::Outcome ShowSample(const std::string& name);  // with the table's sample, and without its BeforeShow

  // The shared dialogs. `clickBG`: a touch outside the confirmation closes it without an answer.
  void ShowDialogConfirm(const engine::Wording& title, const engine::Wording& content,
                         engine::Callback<> cbYes, engine::Callback<> cbNo = {}, bool clickBG = true);
  void ShowDialogConfirmOK(const engine::Wording& title, const engine::Wording& content,
                           engine::Callback<> cbYes = {});
  void ShowSettingHome() { Show("settingPanel"); }
  void ShowDailogLanguage() { Show("DialogLanguage"); }

  // --- Load without opening. A cached popup is the same object for every caller ---
  void LoadPopupFront(bool isCache, const std::string& key, bool front2, Then then);
  void LoadPopupBehind(bool isCache, const std::string& key, bool behind2, Then then);
  void LoadPopUpAlwaysFront(bool isCache, const std::string& key, Then then);
  void LoadPopup(const std::string& key, PopupPos popupPos, bool isCache, Then then);
  void LoadPopupToOther(engine::SceneObject& parent, const std::string& key, Then then);  // always a new one
  // New ones for a screen of their own; see own_popup.h.
  void GetItemDetailPopupInInventory(engine::SceneObject& parent, Then then) {
    LoadPopupToOther(parent, "itemDetailPopup", std::move(then));
  }
  void GetUIDronePopupDetailInInventory(engine::SceneObject& parent, Then then) {
    LoadPopupToOther(parent, "droneDetailPopup", std::move(then));
  }
  void GetPopupSelectDroneBeforePlay(engine::SceneObject& parent, Then then) {
    LoadPopupToOther(parent, "droneSelectionToPlayPopup", std::move(then));
  }
  // Opens one that was loaded, as the row of its key says.
  template <class Record>
  static bool ShowLoaded(BasePopupUI& popup, Record arguments) {
    return Present(popup, PopupTable::Find(popup.object->name.Text()), SetUpWith(std::move(arguments)), {});
  }
  template <class T>
  T* GetPopupCached(const std::string& key) const {
    const auto found = dictPopup.find(key);
    if (found != dictPopup.end() && found->second) return found->second->object->template Get<T>();
    engine::LogError("Not found " + key + " popup!");
    return nullptr;
  }

  // --- The rest of the screen ---
  void ShowPanelPopupFront() { Darken(DimLayer::Front); }
  void ShowPanelPopupBehind() { Darken(DimLayer::Behind); }
  // Dialogs call these two themselves, once they are open and once they have closed.
  void PopupOpened();
  void onDisablePopUp();
  void SetCanvas(bool isOverlay);  // in battles dialogs stand still while the picture shakes
  // Each scene brings its own top bar, so these change nothing.
  void ActiveTopbar(bool /*isActive*/) {}
  void TopbarSortingLayer(int /*layer*/) {}
  void LogOutEvent();
  void Forget(const std::string& key);  // destroys a cached dialog, so that its next show loads it anew

  void PreparePopupAsync();

  void Created() override;
  void Start() override;
  void LateUpdate() override;

 private:
  using SetUp = std::function<void(BasePopupUI&)>;
  static SetUp SetUpFrom(const engine::Json& arguments);
  template <class Record>
  static SetUp SetUpWith(Record arguments) {
    return [arguments = std::move(arguments)](BasePopupUI& popup) {
      if (auto* dialog = popup.As<Takes<Record>>()) return dialog->SetUp(arguments);
      throw std::invalid_argument(popup.Describe() + " takes other arguments");
    };
  }
  static bool Present(BasePopupUI& popup, const PopupFacts& facts, const SetUp& setUp,
                      const ShowOptions& options);
  engine::Outcome Open(const PopupFacts& facts, SetUp setUp, ShowOptions options);
  engine::Outcome Open(const PopupFacts& facts, SetUp setUp, ShowOptions options,
                       const BeforeShow::Step& before);
  void DimAndLoad(const PopupFacts& facts, Then then);
  void Load(const std::string& key, PopupPanel panel, bool isCache, Then then);
  BasePopupUI* Make(const std::string& key, const engine::SceneObject* source, engine::SceneObject& parent);
  engine::SceneObject& Panel(PopupPanel panel) const;
  engine::Image& Layer(DimLayer layer) const {
    return *(layer == DimLayer::Front ? rawBackgroundFront : rawBackgroundBehind);
  }
  void Darken(DimLayer layer);
  void Settle(DimLayer layer, bool hasClosed);
  void Fade(DimLayer layer, float to, float seconds);
  void SceneChanges();

  std::map<std::string, Ref<BasePopupUI>> dictPopup;
  std::map<std::string, std::vector<Then>>
      loading;             // cached popups being loaded, with their waiting callbacks
  int awaited[3] = {};     // dialogs that will need this dark layer
  float darkness[3] = {};  // where each dark layer's fade leads
  int scenesLeft = 0;      // a dialog that was asked for in an earlier scene is too late
  int clickHolders = 0;    // PreventClick's token count in the last tick
  double clicksDue = 0;    // real time at which PreventClick times out
};

// Lets buttons open dialogs: "onClick": ".:PopupOpener.Open(\"settingPanel\")".
class PopupOpener : public engine::Component {
 public:
  void Open(std::string key) { CanvasPopup::instance()->Show(key); }
};

}  // namespace game
