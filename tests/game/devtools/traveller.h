// A player with nothing but a finger and a pilot for the battles. It notes where it has been.
#pragma once

#include <set>

#include "game/app/back_system.h"
#include "game/app/game_manager.h"
#include "game/app/scene_names.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/ship_powers.h"
#include "game/battle/results/in_game_progress_manager.h"
#include "game/ui/kit/widgets/tabs.h"
#include "game/ui/popups/base_popup.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game {

struct Traveller : OnlineTest {
  using Where = Driver::Where;
  static constexpr float kPatience = 20;  // seconds

  // The first step that fails ends the test, since all later ones would fail too.
  struct Stuck : std::runtime_error {
    using runtime_error::runtime_error;
  };

  void SwitchOn() {
    ui.emplace(*game);
    StartWholeApp(*game, Prompts::On);
    game->On(engine::Phase::Touches, {&server, [this] { NoteWhatIsShown(); }});
    game->Load("NEW_Init");
  }

  // --- Waiting ---
  void Await(const std::string& what, const std::function<bool()>& condition,
             Where where = Where::current()) {
    if (!ComesTrue(condition)) GiveUp("waited in vain for " + what, where);
  }
  // Until the server has answered and nothing holds the screen.
  void Rest(Where where = Where::current()) {
    if (!TickUntil([] { return Requests::Get().Idle(); })) GiveUp("a request never ends", where);
    Await(
        "the back key", [] { return !BackSystem::Instance()->isLock(); }, where);
  }
  void Reach(SceneName scene, Where where = Where::current()) {
    Await(
        engine::NameOf(scene), [scene] { return KtSceneSystem::IsScene(scene); }, where);
  }
  void Meet(const std::string& dialog, Where where = Where::current()) {
    Await(
        dialog, [&] { return DialogOnTop() == dialog; }, where);
  }

  // --- Touching ---
  // The finger comes down in the very tick in which the control is found free and at rest: a tip of the top
  // bar may cover it at any time.
  void Press(const std::string& control, Where where = Where::current()) {
    if (DialogOnTop().empty()) Snap(engine::Split(control, "/").back());
    std::string obstacle;
    int looksOutOfView = 0;  // it may still be sliding in
    const auto isReady = [&] {
      obstacle = Driver::Obstacle(control);
      const bool isInList = obstacle.starts_with("is clipped") || obstacle == "is off the screen";
      if (isInList && ++looksOutOfView == 15) ui->ScrollTo(control, where);
      if (!obstacle.empty()) return false;
      const engine::Vec2 before = PlaceOf(control);
      game->Tick();
      return Driver::Sees(control) && Distance(before, PlaceOf(control)) < 2;
    };
    if (!ComesTrue(isReady)) GiveUp(control + " " + (obstacle.empty() ? "never rests" : obstacle), where);
    ui->TapAt(PlaceOf(control));
  }
  void Open(const std::string& control, const std::string& dialog, Where where = Where::current()) {
    Press(control, where);
    Meet(dialog, where);
  }
  void Go(const std::string& control, SceneName scene, Where where = Where::current()) {
    Press(control, where);
    Reach(scene, where);
  }
  // Once it is on top and each of its tabs has been seen. One without a button closes by a touch beside it.
  void Close(const std::string& dialog, Where where = Where::current()) {
    Meet(dialog, where);
    ui->Seconds(0.3f);
    Rest(where);
    Snap(dialog);
    const BasePopupUI& popup = *PopupOnTop();
    std::set<const kit::Tabs*> leafed;
    LeafThrough(*popup.object, leafed, where);
    const bool hasButton = popup.closeBtn && popup.closeBtn->object->IsActive();
    if (hasButton) Press(Driver::PathOf(*popup.closeBtn->object), where);
    const auto isClosed = [&] {
      if (!hasButton) ui->TapAt({10, 20});  // beside the dialog; a show takes several
      return DialogOnTop() != dialog;
    };
    Await(dialog + " to close", isClosed, where);
  }
  void Look(const std::string& control, const std::string& dialog, Where where = Where::current()) {
    Press(control, where);
    Close(dialog, where);
  }

  // --- Battles ---
  void Fly(float seconds) {
    const auto pilot = engine::Templates::Get().Build("Pilot", engine::Json::Parse(R"({"Pilot": {}})"));
    const engine::Ref<engine::SceneObject> flying = &engine::Clone(*pilot);
    ui->Seconds(seconds);
    Await("the pilot to answer an offer", [] { return !engine::Time().Paused(); });
    Snap("battle");
    modesFlown.insert(GameManager::Instance()->modePlay);
    Destroy(*flying);
  }
  // The pilot flies the first moments. The turns that are skipped earn their experience.
  void Win(Where where = Where::current()) {
    Await(
        "the first wave", [] { return EnemyManager::Instance()->IsReadyToPlay(); }, where);
    Fly(0.5f);
    EnemyManager& enemies = *EnemyManager::Instance();
    for (size_t turn = 1; enemies.levelDataCurrent && turn < enemies.levelDataCurrent->turns.size(); ++turn)
      InGameProgressManager::Instance()->IncreaseExp();
    enemies.Run(enemies.Win());
  }
  void BeShotDown(const std::string& thenShown, Where where = Where::current()) {
    Await(
        thenShown, [&] { return Ship() && (Ship()->TakeHit(1e6f), Driver::Sees(thenShown)); }, where);
  }

  static const BasePopupUI* PopupOnTop() {
    return dynamic_cast<const BasePopupUI*>(BackSystem::Instance()->Top());
  }
  static std::string DialogOnTop() {
    const BasePopupUI* popup = PopupOnTop();
    return popup ? std::string(popup->object->name.Text()) : "";
  }

  std::optional<Driver> ui;
  std::set<std::string> seen;  // scenes and dialogs
  std::set<GamePlayMode> modesFlown;

 private:
  // Looking through the screen costs more than a tick, so it is done ten times a second. Before each look
  // both ends of the line have a turn, so a push takes a few looks however busy the machine is.
  bool ComesTrue(const std::function<bool()>& condition) {
    for (int look = 0; look < kPatience * 10; ++look, ui->Seconds(0.1f)) {
      if (condition()) return true;
      server.With([](standin::Accounts&) {});
      engine::Traffic::LetSocketsWork();
    }
    return false;
  }
  // Touches every tab, and the tabs on its page, and ends on the one that was chosen.
  void LeafThrough(engine::SceneObject& screen, std::set<const kit::Tabs*>& done, Where where) {
    for (const kit::Tabs* row : screen.AllBelow<kit::Tabs>()) {
      const size_t first = row->Chosen(), count = row->tabs.size();
      const auto tab = [&](size_t step) {
        return Driver::PathOf(*row->object) + "/" + row->tabs.at((first + step) % count).name;
      };
      if (done.contains(row) || !Driver::Sees(tab(0))) continue;
      done.insert(row);
      for (size_t step = 1; step <= count; ++step) {
        Press(tab(step), where);
        ui->Seconds(0.3f);
        Rest(where);
        LeafThrough(screen, done, where);
      }
    }
  }
  static engine::Vec2 PlaceOf(const std::string& control) { return Driver::PlaceOf(*Driver::Find(control)); }
  void NoteWhatIsShown() {
    seen.insert(game->scenes.ActiveName());
    seen.insert(DialogOnTop());
  }
  void Snap(const std::string& name) {
    if (!std::getenv("STARVEIL_JOURNEY")) return;
    ui->Seconds(0.6f);  // fades end
    Driver::Picture("journey_" + std::to_string(1000 + pictures++).substr(1) + "_" + name);
  }
  [[noreturn]] void GiveUp(const std::string& why, Where where) {
    Snap("stuck");
    throw Stuck(engine::Format("{0}:{1}: {2}, in {3} under \"{4}\"", where.file_name(), where.line(), why,
                               game->scenes.ActiveName(), DialogOnTop()));
  }

  int pictures = 0;
};

}  // namespace game
