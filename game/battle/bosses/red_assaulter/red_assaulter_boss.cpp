/*
 * Scripts one boss from its entrance to its death. Start runs Enter, which flies it in and raises
 * the show events. Rounds picks the attacks, with the laser fan in one round of four, and runs
 * them beside itself, so an attack, its hop and the next round can overlap. StopAllAttack ends the
 * routines, guns and lasers together.
 */
#include "game/battle/bosses/red_assaulter/red_assaulter_boss.h"

#include "game/battle/backdrop/bg_fade_color.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/core/play_area.h"

namespace game::bosses {

DESCRIBE(RedAssaulterBoss, onShowDoneAction, onAfterShowDoneAction, onDieActionEvents, colls, atk1Guns,
         atk2Guns, atk3Guns, laserObjs, lines, shockwaveObj, clipLaserPrepare, clipLaser, clipStart,
         StartAttack);

namespace {

// The rows of the table below are found by the count minus kFewestLasers, so these limits and the
// table must change together.
constexpr int kFewestLasers = 3, kMostLasers = 7;
// The angles of a fan of 3, 4 ... 7 lasers.
constexpr float kFanAngles[][kMostLasers] = {{0, 50, -50},
                                             {70, 20, -20, -70},
                                             {0, 30, 60, -30, -60},
                                             {50, 30, 10, -10, -30, -50},
                                             {75, 45, 15, 0, -15, -45, -75}};

// Turns and shows the rays below `count` and hides the others. With 5, the row is {0, 30, 60, -30,
// -60}: ray 3 gets -30 and ray 5 is hidden. A count of 0 hides all of them without reading the
// table.
void PlaceInFan(SceneObject& ray, int index, int count) {
  if (index < count)
    ray.SetAngle(kFanAngles[std::clamp(count, kFewestLasers, kMostLasers) - kFewestLasers][index]);
  ray.SetActive(index < count);
}

}  // namespace

void RedAssaulterBoss::Setup(int hp, int dmg, int) {
  Health()->Setup(static_cast<float>(hp));
  entityDamageBase = dmg;
  // These are integer divisions: a damage of 20 gives 4, 20 and 6 to the three sets of guns.
  atk1Guns->SetDamageForShotList(dmg / 5);
  atk2Guns->SetDamageForShotList(dmg);
  atk3Guns->SetDamageForShotList(dmg / 3);
  for (const Ref<LineRendererRaycast>& laser : laserObjs)
    laser->onCastedAction.Add(this, &RedAssaulterBoss::LaserDmg);
}

void RedAssaulterBoss::Start() {
  movement = Get<BossMovement>();
  Health()->SetMaxLayerHealthBoss(1);
  Health()->SetBossName(bossName);
  Run(Enter());
}

// Up through the screen far below the ship, then down from the top.
Routine RedAssaulterBoss::Enter() {
  BGFadeColor::Hold(this, {.fill = bgColor}, 1);
  isBlockDamage = true;
  state = EnemyState::Fly;
  // Kept to undo the flip: the boss flies up with its height mirrored and gets this scale back
  // beyond the top edge.
  const Vec3 upright = object->Scale();
  object->SetWorldPosition(Vec3{0, UIPosToWorld::Get().yMin - 3.5f, 0});
  object->SetScale(Vec3{upright.x, -upright.y, upright.z});
  co_await Tween(object).MoveYTo(UIPosToWorld::Get().yMax + 3, 2.5f).Ease(Ease::Linear);

  object->SetScale(upright);
  skeleton->materials = {};
  colls->SetActive(true);
  Meeting();
  co_await Tween(object).MoveYTo(UIPosToWorld::Get().yMax - BossMovement::kBelowTop, 2).Ease(Ease::OutSine);

  onShowDoneAction.Raise();
  state = EnemyState::Idle;
  animation->PlayAnimation("idle");
  // The length of this clip also times the shake, which outlasts it by a quarter of a second, and
  // the wait before the last event.
  const float display = animation->GetTimeAnim("action-shoot3_3");
  Run(animation->PlayAnimationAndClearTrack("action-shoot3_3", true, 1));
  TessarCameraExtension::ShakePosition(nullptr, {0, display + 0.25f, 0.15f, 20});
  Run(SoundManager::PlayOneShotNumber(clipStart, 1, 5, 0.25f));
  co_await Seconds(display);
  onAfterShowDoneAction.Raise();
}

// A round does not wait for its attack's end.
Routine RedAssaulterBoss::Rounds() {
  while (true) {
    if (attackTypeIndex == 3) {
      // This attack has no HopAfter, because it calls for its own hop while the lasers burn.
      Run(AttackLaser());
      co_await Seconds(4.5f);
    } else if (const int attack = 1 + Rules().Below(4); attack <= 2) {
      const int loop = attack == 1 ? 1 + Rules().Below(2) : 1;
      // The inner Run starts the attack and the outer one waits for it and hops, so neither holds
      // up this loop.
      Run(HopAfter(Run(attack == 1 ? Attack1(loop) : Attack2(loop))));
      // A first attack with a loop of 2 holds the round for 5 seconds, plus the timeMove below.
      // Attacks 3 and 4 add only timeMove.
      co_await Seconds(static_cast<float>(loop) * 2.5f);
    } else {
      Run(HopAfter(Run(attack == 3 ? Attack3() : Attack4())));
    }
    attackTypeIndex = (attackTypeIndex + 1) % 4;
    co_await Seconds(movement->timeMove);
  }
}

Routine RedAssaulterBoss::HopAfter(RunningRoutine attack) {
  co_await attack;
  movement->NextMove();
}

// --- Shots ---

Routine RedAssaulterBoss::Attack1(int loop) {
  // In 51 of 100 cases the second guns fire two volleys and `loop` is ignored. The shots run on
  // their own, so the 3 seconds below set only when the hop comes.
  Run(Rules().Below(100) < 51 ? TypeAttack2(2) : TypeAttack1(loop));
  co_await Seconds(3);
}

Routine RedAssaulterBoss::Attack2(int loop) {
  Run(TypeAttack1(loop));
  co_await Seconds(3.5f);
}

Routine RedAssaulterBoss::Attack3() {
  Run(TypeAttack3());
  co_await Seconds(0.4f);
  // Halves the time of the hop started next. Land reads the scale as well, so it has to stay until
  // the landing for the rest to be halved too.
  movement->timeScale = 2;
  movement->NextMove();
  co_await Seconds(1);
  movement->timeScale = 1;
  Run(TypeAttack3());
  co_await Seconds(1.5f);
}

Routine RedAssaulterBoss::Attack4() {
  Run(TypeAttack3());
  co_await Seconds(2.25f);
}

Routine RedAssaulterBoss::TypeAttack1(int loop) {
  for (int i = 0; i < loop; ++i) {
    animation->PlayAnimation("action-shoot1", {.track = 2, .speed = 1.5f});
    atk1Guns->StartShotRoutine();
    co_await Seconds(1.5f);
    animation->SetEmptyTrack(2);
  }
}

Routine RedAssaulterBoss::TypeAttack2(int loop) {
  co_await NextTick();
  animation->PlayAnimation("action-shoot2", {.track = 3});
  for (int i = 0; i < loop; ++i) {
    atk2Guns->StartShotRoutine();
    // Two seconds between volleys and four after the last: a loop of 2 holds the animation track
    // for 6 seconds.
    co_await Seconds(i + 1 < loop ? 2 : 4);
  }
  animation->SetEmptyTrack(3);
}

Routine RedAssaulterBoss::TypeAttack3() {
  co_await NextTick();
  atk3Guns->StartShotRoutine();
}

// --- The fan ---

Routine RedAssaulterBoss::AttackLaser() {
  co_await NextTick();
  // Difficulty 0 gives 3 to 5 lasers, and difficulty 2 gives 5 to 7.
  const int count = kFewestLasers + Difficulty() + Rules().Below(3);
  // The clip plays at triple speed, so its length is divided by 3 to wait for its real end.
  co_await Seconds(animation->PlayAnimation("action-shoot3_1", {.track = 2, .speed = 3}) / 3);

  animation->PlayAnimation("action-shoot3_2", {.track = 2});
  SoundManager::PlayOneShot(clipLaserPrepare);
  shockwaveObj->SetActive(true);
  // The lines take the same count and angles as the lasers will, so each line shows where a beam
  // is about to appear.
  SetLineByLaserNumber(count);
  co_await Seconds(2.5f);

  // 1.25 is 1 / 0.8, the stretch from the slower playback: a clip of 2 seconds lasts 2.5.
  const float seconds = 1.25f * animation->PlayAnimation("action-shoot3_3", {.track = 2, .speed = 0.8f});
  DisableLines();
  SetLaserByNumber(count);
  movement->NextMove();
  // Kept so that DisableLasers can cut the sound off if the boss dies during the beam.
  laserSoundCoroutine = Run(SoundManager::PlayOneShotInTime(clipLaser, seconds));
  co_await Seconds(seconds);

  animation->SetEmptyTrack(2);
  DisableLasers();
}

void RedAssaulterBoss::SetLineByLaserNumber(int n) {
  for (int i = 0; i < std::ssize(lines); ++i) PlaceInFan(*lines[i], i, n);
}

void RedAssaulterBoss::SetLaserByNumber(int n) {
  for (int i = 0; i < std::ssize(laserObjs); ++i) PlaceInFan(*laserObjs[i]->object, i, n);
}

void RedAssaulterBoss::DisableLines() { SetLineByLaserNumber(0); }

void RedAssaulterBoss::DisableLasers() {
  SetLaserByNumber(0);
  DisableLines();
  laserSoundCoroutine.Stop();
}

// --- Its death ---

void RedAssaulterBoss::Die() {
  // A boss that is already dying ignores further deaths.
  if (state != EnemyState::Die) ScriptedBoss::Die();
}

void RedAssaulterBoss::FinishDeath() {
  animation->PlayAnimation("die", {.resetToIdle = true});
  // Tracks 2 and 3 belong to the attacks. Their routines are about to be stopped and would not
  // reach their own clearing of the tracks.
  animation->SetEmptyTrack(2);
  animation->SetEmptyTrack(3);
  onDieActionEvents.Raise();
  StopAllAttack();
}

void RedAssaulterBoss::StopAllAttack() {
  // The routines stop first, so that none can start guns or lasers again after they are switched
  // off. Ending a routine does not hide the lasers it has shown, hence the explicit call below.
  StopRoutines();
  for (const Ref<ZedoShotCtrl>& guns : {atk1Guns, atk2Guns, atk3Guns}) guns->StopShotRoutine();
  DisableLasers();
}

}  // namespace game::bosses
