// Try the sky's colors, the movers and the job shooters: `./play --scene TestBattleParts`.
#include "engine/collision/body.h"
#include "engine/input/input.h"
#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "engine/value/format.h"
#include "game/battle/backdrop/bg_fade_color.h"
#include "game/battle/bullets/jobs/shooters.h"
#include "game/battle/enemies/movement/enemy_movement_job.h"
#include "game/battle/field/event_names.h"
#include "game/battle/hud/transition_effect_ui.h"
#include "game/core/game_event_manager.h"
#include "game/core/play_area.h"

namespace game::devtools {

using namespace engine;

// Starts a level by its events, without the usual way into it, and then applies the speed and the
// two sky colors once. Later changes to these fields have no effect, since they are read only in
// Start.
class TessarTestingScene : public Component {
 public:
  bool autoUpdate = true;  // else the three below are not applied
  float timeScale = 1;
  Color fillColor, additiveColor{0, 0, 0};

  void Start() override {
    GameEventManager::TriggerEvent(KtCommonDatas::EnterLevel);
    GameEventManager::TriggerEvent(KtCommonDatas::StartPlayLevel);
    TransitionEffectUI::Instance()->ShowEffect();
    if (!autoUpdate) return;
    // The token is kept in a member, so that it lives as long as this component and not just until
    // Start returns.
    scale = Time().scale.Ask(timeScale);
    BGFadeColor::Instance()->FadeFillToColor(fillColor, 0.01f);
    BGFadeColor::Instance()->FadeAdditiveToColor(additiveColor, 0.01f);
  }

 private:
  Token scale;
};
DESCRIBE(TessarTestingScene, autoUpdate, timeScale, fillColor, additiveColor);

// Space sends objects across the play area, by tweens or by the enemies' mover, to compare what they cost.
class TestMoveJob : public Component {
 public:
  TemplateRef testObject;
  int numberInstance = 1;
  bool usingJob = false;

  void Update() override {
    if (Input::Get().KeyWentDown("Space")) Send();
  }
  // Each object gets its own random start, end and duration of 3 to 5 seconds. Both ways of moving
  // are given the same points and seconds, so that only the mover differs.
  void Send() {
    for (int i = 0; i < numberInstance; ++i) {
      const Vec3 from = Anywhere(), to = Anywhere();
      // The doubled ends add no length, which is why the plain distance serves as sumDistance
      // below: from (0, 0) to (3, 4) the three parts are 0 + 5 + 0.
      const std::vector<Vec3> path{from, from, to, to};
      const float seconds = App().random.Range(3.f, 5.f);
      SceneObject& one = Spawn(*testObject, {.inWorld = from});
      if (usingJob) {
        EnemyMovementJob::Instance()->AddMoveData(one, {.points = path, .sumDistance = Distance(from, to)},
                                                  seconds);
      } else {
        Tween(one).MoveAlong(Path(path, PathKind::Linear), seconds);
      }
    }
  }

 private:
  // Corners 0 and 2 give the range of x, corners 0 and 1 that of y, so the order of the corners
  // matters here.
  static Vec3 Anywhere() {
    const auto& corners = UIPosToWorld::Get().corners;
    return {App().random.Range(corners[0].x, corners[2].x), App().random.Range(corners[0].y, corners[1].y)};
  }
};
DESCRIBE(TestMoveJob, testObject, numberInstance, usingJob, Send);

// Fires volleys at a steady pace and sums up what they did. It stays idle until StartAutoShoot,
// because nextVolley begins at infinity, which no clock passes.
class TestMultiShooter : public Component {
 public:
  Ref<bullet_hell::GeneralShooterPlayer> generalShooter;
  Ref<bullet_hell::BouncingShooterPlayer> bouncingShooter;
  float cooldown = 1;
  float totalDamage = 0;
  int totalHits = 0, totalKills = 0;

  // The first volley comes half a second later. A call while it is already shooting just moves the
  // next volley to that moment.
  void StartAutoShoot() { nextVolley = Time().time + 0.5; }
  void Update() override {
    if (Time().time <= nextVolley) return;
    // Counts from now, not from the moment that was due, so a late frame is not made up for: with
    // a cooldown of 1, a volley due at 2.00 but fired at 2.03 puts the next at 3.03.
    nextVolley = Time().time + cooldown;
    // Either shooter may be left unset. Both report to Count, so the totals don't tell them apart.
    if (generalShooter) generalShooter->StartShoot({}, {this, &TestMultiShooter::Count});
    if (bouncingShooter) bouncingShooter->StartShoot({}, {this, &TestMultiShooter::Count});
  }

 private:
  void Count(const bullet_hell::ShootThread& volley) {
    totalDamage += volley.countTotalDamage;
    totalHits += volley.countTotalHits;
    totalKills += volley.countTotalKills;
  }

  double nextVolley = INFINITY;
};
DESCRIBE(TestMultiShooter, generalShooter, bouncingShooter, cooldown, StartAutoShoot);

// Logs the velocity of the Body on its own object at every Update, so that object must have one.
class KtLogVelocity : public Component {
 public:
  void Start() override { body = Get<Body>(); }
  void Update() override { LogInfo(Format("({0:0.00}, {1:0.00})", body->velocity.x, body->velocity.y)); }

 private:
  Ref<Body> body;
};
DESCRIBE(KtLogVelocity);

}  // namespace game::devtools
