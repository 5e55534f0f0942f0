// Toasts: one line that comes, stays a while and goes by itself.
//
//   ToastManager::Show("Copied");
//   ToastManager::Show("You have lost connection!", 2, ToastType::Top);
//   ToastManager::ShowWithCustomColor("Not enough gold", {1, 0, 0});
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
                                  ToastType toastType = ToastType::Mid);
  // For event bindings in templates; SayLong shows the text longer.
  void Say(std::string content) { Show(content); }
  void SayLong(std::string content) { Show(content, 2.5f); }

 private:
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
