// ./play --scene TestSpecial [--level N]: the gallery of special enemies, which the Gallery's page "Special
// enemies" leads to. N counts from 1; 100 more is hard, 200 more crazy.
//
// Each file in assets/levels/specials, captains and traps is a page, with one turn for each difficulty that
// comes again and again at the piloted ship, scaled as in a trial. After them come the templates in
// test/exhibits, which show what no level brings.
#include "engine/asset/assets.h"
#include "engine/object/scoped.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/app/game_manager.h"
#include "game/app/scene_names.h"
#include "game/battle/backdrop/camera_movement.h"
#include "game/battle/enemies/basic/basic_enemy.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/movement/goto_pos.h"
#include "game/battle/enemies/older/wobble.h"
#include "game/battle/enemies/spawn/difficulty.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/enemies/special/projectiles.h"
#include "game/battle/enemies/turrets/meteorites.h"
#include "game/battle/field/enemy_bullets.h"
#include "game/battle/fight/hazards/meteor.h"
#include "game/battle/player/player_controller.h"
#include "game/battle/traps/blind_effect.h"
#include "game/battle/traps/groups/spawn_manager.h"
#include "game/battle/traps/hostile/hostile_drone.h"

namespace game {

// The root of a page that is a template. It starts those of its parts that need a caller.
class Exhibit : public Component {
 public:
  std::string folder = "specials";  // whose roster lists it
  std::string title, hint;
  engine::Name picture;
  float seconds = 12;  // until the page is made anew

  // Does by hand what a level's spawning would do for these parts. Each kind is looked for below
  // the root, so an exhibit may hold several kinds, or none.
  void Start() override {
    // One record serves all enemies of the exhibit, so they share the same health and damage
    // whatever the difficulty.
    const auto record = std::make_shared<EnemyData>();
    record->baseData.hp = 600, record->baseData.damage = 12;
    for (BasicEnemy* enemy : object->AllBelow<BasicEnemy>()) {
      enemy->Setup(record);
      // Raised by hand, so that what waits for the end of the start action begins at once.
      enemy->Movement()->onDoneStartActionExtension.Raise();
    }
    for (AxitMovingPool* puddle : object->AllBelow<AxitMovingPool>())
      puddle->DoJumpMoveTo(puddle->object->WorldPosition() + Vec3{0, -3}, 1);
    // As with the puddles above, the goal lies three units below the part's own place, so the
    // template decides where it goes.
    for (KtGotoPosAndAction* thrown : object->AllBelow<KtGotoPosAndAction>())
      thrown->Setup(thrown->object->WorldPosition() + Vec3{0, -3}, 1.5f, engine::Ease::OutQuad);
    for (auto* drone : object->AllBelow<traps::HostileDrone>()) {
      drone->SetUpMetric(1, 2, 12, 1, 1);
      // When the attack reports its end, the drone is switched off and stays so until the page is
      // made anew.
      drone->StartAttack({drone, [drone] { drone->object->SetActive(false); }});
    }
    // The trap is set 9 units above the origin and points straight down.
    for (auto* trap : object->AllBelow<traps::TrapGeneralBase>())
      trap->SetUp({.pos = {0, 9, 0}, .angle = -90, .damage = 12}, {}, true);
  }
  void Update() override {
    // The movers are looked for on each frame, so those that appear later move as well.
    for (older::EnemyMovement* mover : object->AllBelow<older::EnemyMovement>()) mover->LoopMove();
  }
};
DESCRIBE(Exhibit, folder, title, hint, picture, seconds);

namespace {

// Exactly one of level and exhibit is set, and SpecialArena::Open tells the two kinds apart by
// exhibit.
struct ArenaPage {
  std::string folder, title, hint;
  engine::Name picture;
  engine::Asset<ChapterData> level;  // either this
  TemplateRef exhibit;               // or this
};

// A level is named "TITLE: HINT", and its file "NUMBER_PICTURE".
std::vector<ArenaPage> ArenaPages() {
  // The order of this list gives the pages their numbers. The roster and the arena both count
  // through it, so a number chosen in one means the same page in the other.
  std::vector<ArenaPage> pages;
  for (const std::string folder : {"specials", "captains", "traps"}) {
    for (const std::string& key : engine::AssetKeys<ChapterData>(folder)) {
      const auto level = engine::LoadNow<ChapterData>(key);
      // The name must contain a colon and a space, which belong to neither part: "Wasp: Keep away"
      // gives "Wasp" and "Keep away".
      const size_t colon = level->name.find(": ");
      // Only the first underscore separates: in specials, "12_big_wasp" gives "specials/big_wasp".
      const engine::Name picture(folder + "/" + key.substr(key.find('_') + 1));
      pages.push_back(
          {folder, level->name.substr(0, colon), level->name.substr(colon + 2), picture, level, {}});
    }
  }
  for (const std::string& key : engine::AssetKeys<engine::Template>("test/exhibits")) {
    const TemplateRef source(key);
    // Read from the template itself, without cloning it. Its root must have an Exhibit.
    const Exhibit& exhibit = *source->Get<Exhibit>();
    pages.push_back({exhibit.folder, exhibit.title, exhibit.hint, exhibit.picture, {}, source});
  }
  return pages;
}

// It belongs to the app and not to a scene, so the roster's choice survives the change from the
// Gallery to the arena.
engine::Scoped<std::optional<int>> chosenArenaPage(engine::Scope::App);  // from 1, like --level

}  // namespace

// In the Gallery: a button for each of the arena's pages from one folder.
class SpecialRoster : public Component {
 public:
  TemplateRef cell;
  std::string folder = "specials";

  void Created() override {
    int number = 0;
    for (const ArenaPage& page : ArenaPages()) {
      // Counted before the folder is compared, because the number is a place in the whole list.
      // After 20 specials, the first captain has 21.
      ++number;
      if (page.folder != folder) continue;
      SceneObject& made = engine::Clone(*cell, {.parent = object});
      made.name = engine::Name(page.title);
      made.FindBelow("Picture")->Get<engine::Image>()->picture.Set(page.picture);
      made.FindBelow("Caption")->Get<engine::Label>()->SetText(page.title);
      // The number is copied into the listener, since the loop goes on counting. The choice is
      // stored before loading, as the arena reads it in Start.
      made.Get<engine::Button>()->onClick.Add(this, [chosen = number] {
        *chosenArenaPage = chosen;
        KtSceneSystem::LoadScene("TestSpecial");
      });
    }
  }
};
DESCRIBE(SpecialRoster, cell, folder);

class SpecialArena : public Component {
 public:
  static constexpr int kOrder = -10;  // chooses a mode without a level before the enemies' manager looks
  Ref<engine::Label> title, hint, number, difficultyName;
  Ref<PlayerController> ship;
  Ref<CameraMovement> camera;  // stands still for exhibits

  void Next() { Open(shown + 1); }
  void Previous() { Open(shown - 1); }
  void NextDifficulty() {
    // After the last difficulty comes the first again: (2 + 1) % 3 = 0. The same page then starts
    // over.
    difficulty = (difficulty + 1) % kDifficulties;
    Open(shown);
  }
  void ToGallery() { KtSceneSystem::LoadScene("Gallery"); }

  void Created() override { GameManager::Instance()->modePlay = GamePlayMode::Campaign; }
  void Start() override {
    // The choice is taken out as it is read, so a later visit without one goes by the command
    // line. No level there counts as 1.
    const int asked = std::exchange(*chosenArenaPage, {}).value_or(std::max(engine::App().options.level, 1));
    pages = ArenaPages();
    // 214 gives 214 / 100 % 3 = 2, the third difficulty, and 214 % 100 - 1 = 13, the index of page
    // 14.
    difficulty = asked / 100 % kDifficulties;
    ship->StartAttack();
    Open(asked % 100 - 1);
  }
  void Destroyed() override {
    // The trial mode is kept in the manager, which may outlive this scene, so it is put back for
    // other battles. The test is for an exit where the manager went first.
    if (GameManager::hasInstance()) GameManager::Instance()->trialModePlay = TrialModePlay::NORMAL;
  }

 private:
  static constexpr int kDifficulties = 3;

  void Open(int index) {
    const int count = static_cast<int>(pages.size());
    // Adding count lets -1 wrap round: with 30 pages it gives 29, and 30 gives 0.
    shown = (index + count) % count;
    const ArenaPage& page = pages[shown];
    // The routines stop before the clearing, or one of them could bring something new right after
    // it.
    StopRoutines();
    Clear();

    // The difficulty is cast to a trial mode here, and it also picks the level's duration and the
    // manager's scaling, so the three must keep the same order.
    const auto mode = GameManager::Instance()->trialModePlay = static_cast<TrialModePlay>(difficulty);
    title->SetText(page.title);
    hint->SetText(page.hint);
    number->SetText(engine::Format("{0} / {1}", shown + 1, count));
    difficultyName->SetText(engine::NameOf(mode));
    // Exhibits have no difficulty, so its whole button is hidden.
    difficultyName->object->Parent()->SetActive(!page.exhibit);
    camera->SetEnabled(!page.exhibit);
    // An earlier page may have left the camera to one side. Only x and y return to the centre; the
    // depth stays.
    if (page.exhibit) camera->object->SetPosition({0, 0, camera->object->Position().z});
    // A level plays just the first turn of the duration for this difficulty; at() throws if there
    // is none.
    Run(page.exhibit ? Show(page.exhibit) : Fight(page.level->durations.at(difficulty).turns.at(0)));
  }

  // Used between pages and between rounds of an exhibit. Enemies, traps and stars are switched
  // off, while the exhibit and the meteorites' hosts are destroyed. The trap groups stop spawning
  // before the traps are swept up, so no new ones follow.
  void Clear() {
    if (exhibit) engine::Destroy(*exhibit);
    for (EnemyEntity* enemy : engine::Objects().FindAll<EnemyEntity>()) enemy->object->SetActive(false);
    for (auto* host : engine::Objects().FindAll<MeteoriteBongkeController>()) engine::Destroy(*host->object);
    traps::TrapSpawnManager::Instance()->StopSpawnAllTrapGroup();
    for (auto* trap : engine::Objects().FindAll<traps::TrapBase>()) trap->object->SetActive(false);
    for (auto* star : engine::Objects().FindAll<fight::Boss10MeteorBullet>()) star->object->SetActive(false);
    traps::PlayerBlindEffectManager::Instance()->ClearAll();
    ClearEnemyBullets();
  }

  Routine Show(TemplateRef source) {
    while (true) {
      exhibit = &engine::Clone(*source);
      co_await engine::Seconds(exhibit->Get<Exhibit>()->seconds);
      Clear();
    }
  }

  // Must come before GetInstance is asked for the same id. The template is the one that the
  // manager's chapter has for it.
  static void AddPool(int id) {
    const Ref<EnemyManager> manager = EnemyManager::Instance();
    manager->poolInstance.AddPool(id, *manager->chapter->TemplateOf(id), 1);
  }

  // Not through the manager's turns, where an enemy grows each time it comes again.
  void Bring(const EnemyData& enemy) const {
    const Ref<EnemyManager> manager = EnemyManager::Instance();
    const int id = EnemyUtils::GetEnemyID(enemy);
    AddPool(id);
    // Such an enemy holds another one inside, whose pool must be ready too.
    if (EnemyExtension::IsBeetleContainerEnemy(enemy.baseData))
      AddPool(EnemyExtension::BeetleHoldingEnemyID(enemy.baseData));
    // Scaled from the level's own record each time, so the fifth round is as hard as the first.
    manager->poolInstance.GetInstance(id)->Get<EnemyEntity>()->Setup(
        Scaled(enemy, *manager->modes.at(difficulty), 0, 0));
  }

  // Each trap waits in a routine of its own, so delays of 1 and 3 seconds run side by side and
  // don't add up to 4.
  Routine BringTrap(const TrapData& trap) {
    co_await engine::Seconds(trap.delay);
    const int id = EnemyUtils::GetEnemyID(trap);
    AddPool(id);
    EnemyManager::Instance()->poolInstance.GetInstance(id)->GetBelow<ITrapSetup>()->SetUp(trap);
  }

  // The turn is held by reference across the waits. It lives in a level that pages holds, and
  // pages is filled once, in Start.
  Routine Fight(const TurnData& turn) {
    while (true) {
      for (const auto* enemies : {&turn.baseEnemy, &turn.specialEnemy, &turn.captainEnemy}) {
        for (const EnemyData& enemy : *enemies) Bring(enemy);
      }
      float lastTrap = 0;
      for (const TrapData& trap : turn.traps) {
        Run(BringTrap(trap));
        lastTrap = std::max(lastTrap, trap.delay);
      }
      // Waits for the longest delay, for instance 4 of 1, 4 and 2. Otherwise a round could seem
      // over before its last trap had come.
      co_await engine::Seconds(lastTrap);
      // Looks every 1.5 seconds, the first time after one such wait, and starts the next round
      // when no enemy, trap or star is left.
      do {
        co_await engine::Seconds(1.5f);
      } while (engine::Objects().FindFirst<EnemyEntity>() || engine::Objects().FindFirst<traps::TrapBase>() ||
               engine::Objects().FindFirst<fight::Boss10MeteorBullet>());
    }
  }

  std::vector<ArenaPage> pages;
  Ref<SceneObject> exhibit;
  int shown = 0, difficulty = 0;
};
DESCRIBE(SpecialArena, title, hint, number, difficultyName, ship, camera, Next, Previous, NextDifficulty,
         ToGallery);

}  // namespace game
