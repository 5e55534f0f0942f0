// A player with nothing but a finger, a back key and a pilot for the battles. It notes where it has been.
#pragma once

#include <set>

#include "game/app/back_system.h"
#include "game/app/game_manager.h"
#include "game/app/scene_names.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/ship_powers.h"
#include "game/battle/results/in_game_progress_manager.h"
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
  void Press(const std::string& control, Where where = Where::current()) {
    std::string obstacle;
    const auto isInList = [&] {
      return obstacle.starts_with("is clipped") || obstacle == "is off the screen";
    };
    int looksOutOfView = 0;  // it may still be sliding in
    ComesTrue([&] {
      obstacle = Driver::Obstacle(control);
      return obstacle.empty() || (isInList() && ++looksOutOfView > 15);
    });
    if (isInList()) ui->ScrollTo(control, where), obstacle = Driver::Obstacle(control);
    if (!obstacle.empty()) GiveUp(control + " " + obstacle, where);
    if (DialogOnTop().empty()) Snap(engine::Split(control, "/").back());
    ui->Tap(control, where);
  }
  void Open(const std::string& control, const std::string& dialog, Where where = Where::current()) {
    Press(control, where);
    Meet(dialog, where);
  }
  void Go(const std::string& control, SceneName scene, Where where = Where::current()) {
    Press(control, where);
    Reach(scene, where);
  }
  // By the back key, once it is on top.
  void Close(const std::string& dialog, Where where = Where::current()) {
    Meet(dialog, where);
    ui->Seconds(0.3f);
    Rest(where);
    Snap(dialog);
    ui->Back();
    Await(
        dialog + " to close", [&] { return DialogOnTop() != dialog; }, where);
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

  static std::string DialogOnTop() {
    const auto* popup = dynamic_cast<const BasePopupUI*>(BackSystem::Instance()->Top());
    return popup ? std::string(popup->object->name.Text()) : "";
  }

  std::optional<Driver> ui;
  std::set<std::string> seen;  // scenes and dialogs
  std::set<GamePlayMode> modesFlown;

 private:
  // Looking through the screen costs more than a tick, so it is done ten times a second. A long wait
  // slows down, in case it is for a push that a busy machine has not yet delivered.
  bool ComesTrue(const std::function<bool()>& condition) {
    for (int look = 0; look < kPatience * 10; ++look, ui->Seconds(0.1f)) {
      if (condition()) return true;
      if (look > kPatience * 5) std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    return false;
  }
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
