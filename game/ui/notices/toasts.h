// Toasts: one line that comes, stays a while and goes by itself.
//
//   ToastManager::Show("Copied");
//   ToastManager::Refuse("You have lost connection!", 2, ToastType::Top);
//   ToastManager::ShowWithCustomColor("Downloaded", {0, 1, 0});
#pragma once

#include "engine/object/pool.h"
#include "engine/object/template.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/label.h"
#include "engine/value/enum_names.h"
#include "game/core/singletons.h"

namespace game {

enum class ToastType { Mid, Top };
ENUM_NAMES(ToastType, Mid, Top);

class ToastManager : public OSingeton<ToastManager> {
 public:
  engine::TemplateRef toastMidPrefab, toastTopPrefab;

  // Without a ToastManager, in tests for instance, toasts are logged instead.
  static void Show(const std::string& content, float time = 1, ToastType toastType = ToastType::Mid) {
    ShowWithCustomColor(content, {1, 1, 1}, time, toastType);
  }
  static void ShowWithCustomColor(const std::string& content, engine::Color color, float time = 1,
                                  ToastType toastType = ToastType::Mid) {
    Put(content, color, time, toastType, "toast");
  }
  // Why something does not go: it is locked, lacking, offline or has failed. It sounds like a no.
  static void Refuse(const std::string& content, float time = 1, ToastType toastType = ToastType::Mid,
                     engine::Color color = {1, 1, 1}) {
    Put(content, color, time, toastType, "Refused");
  }
  // For event bindings in templates. Say takes the key of a text, SayFailure a message for the player.
  void Say(std::string key);
  void SayFailure(std::string content) { Refuse(content, 2.5f); }

 private:
  static void Put(const std::string& content, engine::Color color, float time, ToastType toastType,
                  engine::Name sound);
  // Its own pools, since it outlives scenes.
  std::unique_ptr<engine::Pool> pools[2];
};

class ToastObj : public engine::Component {
 public:
  ToastType toastType = ToastType::Mid;
  engine::Ref<engine::Label> text;
  engine::Ref<engine::FadeGroup> cg;

  void Setup(const std::string& content, float time, engine::Color color);
  void Hide();  // it leaves now
  void Enabled() override { Run(Pass()); }

 private:
  engine::Routine Pass();
  engine::Routine Leave();
  float duration = 1;  // real seconds, fade-in included
};

}  // namespace game
