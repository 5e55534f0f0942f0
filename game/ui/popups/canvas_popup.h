// The registry of dialogs, kept over all scenes. Everything opens through it:
//
//   CanvasPopup::instance()->Show("battlePass");
//   CanvasPopup::instance()->Show<MailPopup>("mailSystemPopUp", {this, &Home::FillMail});
//
// Data opens them through a PopupOpener.
//
// The popup table says where a dialog lies and what is darkened below it. The dark layers follow the open
// dialogs by themselves; a dialog that can't be loaded leaves a message and nothing else.
#pragma once

#include "engine/draw/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/toggle.h"
#include "game/ui/popups/popup_table.h"

namespace game {

enum class PopupPos { Behind, Front };

// A box beside automatic offers. Ticked when an offer closes, it keeps them away from then on.
class ToggleShowOneTimePerDay : public engine::Component {
 public:
  Ref<engine::Toggle> toggleTick;
  static bool IsWanted();  // no offers by themselves any more
  void Show() { object->SetActive(true); }
  void Hidden() { object->SetActive(false); }
  void PopupClosed(bool wasLast);
};

class CanvasPopup : public OSingeton<CanvasPopup> {
 public:
  using Then = engine::Callback<BasePopupUI*>;  // gets none if it can't be loaded
  static Ref<CanvasPopup> instance() { return Instance(); }

  Ref<engine::SceneObject> gobPanelBehind2, gobPanelPopupBehind, gobPanelPopupFront, gobPanelFront2,
      gobPanelPopUpAlwaysFront;
  Ref<engine::Image> rawBackgroundFront, rawBackgroundBehind;  // the dark layers
  Ref<engine::SceneObject> panelPreventClick;                  // catches every touch
  Ref<engine::Camera> camera;  // shows dialogs apart from what a battle's camera does
  Ref<ToggleShowOneTimePerDay> gobToggleDisplyAgain;
  std::vector<std::string> prepared;  // made ahead, so that they open at once

  // --- Open ---
  void Show(const std::string& key);
  template <class T>
  void Show(const std::string& key, engine::Callback<T&> setUp) {
    Open(PopupTable::Find(key), [setUp](BasePopupUI& popup) {
      if (T* found = popup.object->Get<T>()) return setUp(*found);
      popup.OpenPopup();  // the plain panel that stands in for it
    });
  }

  // The shared ones. `clickBG`: a touch beside the question closes it without an answer.
  void ShowDialogConfirm(const std::string& title, const std::string& content, engine::Callback<> cbYes,
                         engine::Callback<> cbNo = {}, bool clickBG = true);
  void ShowDialogConfirmOK(const std::string& title, const std::string& content,
                           engine::Callback<> cbYes = {});
  void ShowSettingHome() { Show("settingPanel"); }
  void ShowDailogLanguage() { Show("DialogLanguage"); }

  // --- Load without opening. A cached one is the same object every time, whoever asks how ---
  void LoadPopupFront(bool isCache, const std::string& key, bool front2, Then then);
  void LoadPopupBehind(bool isCache, const std::string& key, bool behind2, Then then);
  void LoadPopUpAlwaysFront(bool isCache, const std::string& key, Then then);
  void LoadPopup(const std::string& key, PopupPos popupPos, bool isCache, Then then);
  void LoadPopupToOther(engine::SceneObject& parent, const std::string& key, Then then);  // always a new one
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
  void onDisablePopUp();  // puts the dark layers right; dialogs call it themselves
  void PopupClosed();
  void SetCanvas(bool isOverlay);  // in battles dialogs stand still while the picture shakes
  void LogOutEvent();

  void Created() override;
  void Start() override;
  void LateUpdate() override;

 private:
  void Open(const PopupFacts& facts, std::function<void(BasePopupUI&)> setUp);
  void Load(const std::string& key, PopupPanel panel, bool isCache, Then then);
  BasePopupUI* Make(const std::string& key, const engine::SceneObject* source, engine::SceneObject& parent);
  engine::SceneObject& Panel(PopupPanel panel) const;
  engine::Image& Layer(DimLayer layer) const {
    return *(layer == DimLayer::Front ? rawBackgroundFront : rawBackgroundBehind);
  }
  void Darken(DimLayer layer);
  void Settle(DimLayer layer);
  void SceneChanges();

  std::map<std::string, Ref<BasePopupUI>> dictPopup;
  std::map<std::string, std::vector<Then>>
      loading;           // cached ones that are on their way: asked for twice, made once
  int awaited[3] = {};   // dialogs that will need this dark layer
  int clickHolders = 0;  // of PreventClick, in the last tick
  double clicksDue = 0;  // the real time at which their hold is broken
};

// Lets buttons open dialogs: "onClick": ".:PopupOpener.Open(\"settingPanel\")".
class PopupOpener : public engine::Component {
 public:
  void Open(std::string key) { CanvasPopup::instance()->Show(key); }
};

// The panel that stands in for a dialog whose own is not there yet.
class PlainPopup : public BasePopupUI {
 public:
  Ref<engine::SceneObject> title;  // has the label
};

}  // namespace game
