/*
 * Carries a boss of three parts through its entrance, its forms and its end. Setup fixes the
 * health base, Begin starts the entrance and loads the first form's parts, and StartFSM opens the
 * fight. From then on Step starts whatever attack is due, while LateUpdate runs the countdowns.
 * When a form ends, Die starts EndForm, which either goes on to the next form through Transformer
 * and Revive or finishes in DieForGood. transformIndex selects the current parts and figures, so
 * the old form's parts must be dealt with before it changes.
 */
#include "game/battle/bosses/scripted/big_boss1.h"

#include "engine/value/format.h"
#include "game/app/game_manager.h"
#include "game/battle/backdrop/bg_fade_color.h"
#include "game/battle/bosses/scripted/enemy_part_boss.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/field/tutorial_boss.h"
#include "game/core/pools/pool_by_id.h"

namespace game::bosses {

DESCRIBE(BigBoss1::PartTransform, main, left, right);
DESCRIBE(BigBoss1, lBigFirePos, rBigFirePos, expEffPrefab, reviveEffPrefab, shieldEffPrefab, appearEffPrefab,
         infoDataSO, transformParts, prepareSfx, prepareExpSfx, bulletHells, cameraShake, fireballPrefab,
         fireballTimeCD, bulletHellForm1TimeCD, fireballScaleOrigin, preparePrefabs, lasers, laserTimeCD,
         bulletHellForm2TimeCD, flamePrepareEffs, flameObjs, flameParents, flameColls, flameTakeDmgTimeCD,
         flameTimeCD, bulletHellForm3TimeCD, FireBall2, ShotLaser);

namespace {

// Tracks 5 to 7 give each of three lost parts a track of its own, so that one wreck's animation
// does not replace another's.
constexpr int kPartHitTrack = 3, kFirstWreckTrack = 5, kLastWreckTrack = 7;
constexpr float kTwinX = 1.9f;
constexpr Color kNoGlow{0, 0, 0}, kRevivalGlow{0.185f, 0, 0.5f};

// By PartType. The skeleton names its wings as the boss sees them, the parts as the player does.
struct PartLook {
  const char *hit, *explosion, *wreck;
  Vec3 blastAt;
  float blastScale, tilt;
};
constexpr PartLook kPartLooks[] = {
    {"main_body_get_hit", "explosion_body", "explosion_body_idle", {0, 2.5f, 0}, 1.85f, 0},
    {"r_wing_get_hit", "explosion_r_wing", "explosion_r_wing_idle", {-1, 2, 0}, 1, -10},
    {"l_wing_get_hit", "explosion_l_wing", "explosion_l_wing_idle", {1, 2, 0}, 1, 10}};

bool InTutorial() { return GameManager::Instance()->modePlay == GamePlayMode::Tutorial; }

}  // namespace

// --- Its entrance ---

void BigBoss1::Setup(int hp, int dmg, int type) {
  entityDamageBase = dmg;
  bossType = type;
  transformIndex = 0;
  // Fewer forms mean more health in each: with hp 1000, difficulty 0 gives its one form a base of
  // 3000, difficulty 2 gives its three forms 1000 each.
  hpBase = (3 - Difficulty()) * hp;
  allowBulletHell = true;
}

void BigBoss1::Enabled() {
  ScriptedBoss::Enabled();
  skeleton->black = kNoGlow;
}

Routine BigBoss1::Begin() {
  dieNumber = Difficulty() + 1;
  enemyType = EnemyType::Boss;
  Run(Appear());
  co_await Seconds(0.1f);
  // Index 2 also makes the tutorial's form the last one: EndForm compares 2 + 1 with a dieNumber
  // of at most 3.
  transformIndex = InTutorial() ? 2 : 0;
  animation->PlayAnimation(InTutorial() ? "form3_idle" : "form1_idle");
  SetTransformInfo();
  for (const Ref<LineRendererRaycast>& laser : lasers)
    laser->onCastedAction.Add(this, &BigBoss1::LaserTakeDmg);
}

Routine BigBoss1::Appear() {
  isBlockDamage = true;
  BGFadeColor::Hold(this, {.fill = bgColor}, 2.5f);
  for (BigBoss1* twin : Objects().FindAll<BigBoss1>()) {
    if (twin == this || twin->state == EnemyState::Die) continue;
    // The newcomer takes the right side and sends the living twin to the left. This has to be
    // settled before the drop below, which starts at homeX; alone, the boss keeps 0.
    homeX = kTwinX, twin->homeX = -kTwinX;
    Tween(twin->object).MoveXTo(twin->homeX, 2.5f);
  }
  object->SetWorldPosition(Vec3{homeX, 10, 0});
  co_await Tween(object).MoveYTo(kHomeY, 2.5f);
  appearEffPrefab->SetActive(true);
  SoundManager::PlayOneShot(prepareSfx, 0.85f);
  Meeting();
  co_await Seconds(3.5f);
  StartFSM(true);
  if (InTutorial()) Health()->SetMaxLayerHealthBoss(1);
  SoundManager::PlayOneShot(prepareExpSfx);
}

void BigBoss1::StartFSM(bool isSetHealth) {
  isBlockDamage = isTransforming = false;
  canAttack = true;
  // The first volley comes early: an interval of 12 seconds gives a wait of 3 to 4. The main
  // attack's countdown is left as it is, so that attack may be due on the next Step.
  bulletHellTimeCDRuntime = Rules().Range(bulletHellTimeCD / 4, bulletHellTimeCD / 3);
  Health()->ShowHealthBar();
  if (!isSetHealth) return;
  Health()->SetMaxLayerHealthBoss(dieNumber);
  Health()->SetBossName(bossName);
}

// --- A form ---

std::array<EnemyPartBoss*, 3> BigBoss1::Parts() const {
  const PartTransform& form = transformParts.at(transformIndex);
  return {form.main.Get(), form.left.Get(), form.right.Get()};
}

bool BigBoss1::PartIsDie(PartType part) const { return Parts()[static_cast<int>(part)]->hp <= 0; }

bool BigBoss1::AllPartsAreDead() const {
  return std::ranges::all_of(Parts(), [](const EnemyPartBoss* part) { return part->hp <= 0; });
}

void BigBoss1::SetTransformInfo() {
  if (transformIndex >= std::ssize(infoDataSO->infos))
    return LogError(Format("Transform Index wrong! {0} has no form {1}", object->Describe(), transformIndex));
  const BossInfoSO::TransformInfo& form = infoDataSO->infos[transformIndex];
  float shares = 0;
  for (size_t i = 0; EnemyPartBoss * part : Parts()) {
    const PartInfo info = form.partInfos.at(i++);
    part->object->SetActive(true);
    part->SetInfo(info, *this);
    shares += info.hpRatio;
  }
  counterTrackAnim = kFirstWreckTrack;
  // The sum is truncated once, but each part truncates its own share, so the parts may hold less
  // than the form. With a base of 100 and three shares of 0.335 the form has 100, the parts 33
  // each.
  Health()->Setup(std::trunc(shares * static_cast<float>(hpBase)));
  damageCurrent = static_cast<int>(form.damageMutiply * static_cast<float>(entityDamageBase));
  bulletHells->times = transformIndex + 2;
  bulletHells->damage = damageCurrent;
  SetMainSkillInfo();
}

void BigBoss1::SetMainSkillInfo() {
  const int form = std::min(transformIndex, 2);
  const std::array attacks{&BigBoss1::FireBallAction, &BigBoss1::Form2Attack, &BigBoss1::Form3Attack};
  mainSkillAction = InTutorial() ? &BigBoss1::FormTutorialAttack : attacks[form];
  bulletHellTimeCD = std::array{bulletHellForm1TimeCD, bulletHellForm2TimeCD, bulletHellForm3TimeCD}[form];
  if (form > 0) Health()->ShowHealthBar();
  if (form < 2) return;
  for (const Ref<KtShipTakeDamage>& zone : flameColls) {
    zone->damage = static_cast<int>(infoDataSO->flameDamageRatio * static_cast<float>(damageCurrent));
    zone->timeCD = flameTakeDmgTimeCD;
  }
}

void BigBoss1::Step() {
  if (state == EnemyState::Die || !canAttack) return;
  // An attack has to set mainSkillTimeCDRuntime when it starts, or the next Step would start
  // another.
  if (mainSkillTimeCDRuntime <= 0 && mainSkillAction) (this->*mainSkillAction)();
  if (bulletHellTimeCDRuntime <= 0 && !PartIsDie(PartType::Body) && allowBulletHell) {
    bulletHells->Shot();
    bulletHellTimeCDRuntime = bulletHellTimeCD;
  }
}

void BigBoss1::LateUpdate() {
  ScriptedBoss::LateUpdate();
  CountDown(mainSkillTimeCDRuntime);
  CountDown(bulletHellTimeCDRuntime);
}

// --- Its parts ---

void BigBoss1::TakedDamageAnim(PartType part) {
  animation->PlayAnimation(kPartLooks[static_cast<int>(part)].hit, {.track = kPartHitTrack});
}

void BigBoss1::ExplosionAnim(PartType part) {
  const PartLook& look = kPartLooks[static_cast<int>(part)];
  SceneObject& blast = PoolByID::Instance()->GetInstance(*expEffPrefab, object);
  blast.SetPosition(look.blastAt);
  blast.SetScale(look.blastScale);
  if (look.tilt != 0) Tween(object).PunchAngle(look.tilt, 0.6f, 1, 1).Delay(1);
  // An attack may be using these at this moment, so the lost part's laser and flame are cut off
  // here instead of when the attack ends.
  Switch(preparePrefabs, {part}, false);
  Switch(lasers, {part}, false);
  Switch(flamePrepareEffs, {part}, false);
  Switch(flameObjs, {part}, false);
  Switch(flameColls, {part}, false);
  Run(animation->PlayMultiAnim(counterTrackAnim++, 0.5f, {}, {{look.explosion}, {look.wreck}}));
}

void BigBoss1::ClearEXPAnims() {
  for (int track = kFirstWreckTrack; track <= kLastWreckTrack; ++track) animation->SetEmptyTrack(track);
}

// --- The end of a form ---

void BigBoss1::Die() {
  // The flag stays set until StartFSM, so a form that is reported dead twice ends once.
  if (std::exchange(isTransforming, true)) return;
  isBlockDamage = true;
  Health()->HideHealthBar();
  Run(EndForm());
}

Routine BigBoss1::EndForm() {
  // Die can be called from inside a part's Break; the wait lets that hit finish before the parts
  // are hidden or disabled.
  co_await NextTick();
  if (transformIndex + 1 >= dieNumber) co_return DieForGood();
  co_await Seconds(1.5f);
  Transformer();
  isFirstTransformer = true;
}

void BigBoss1::Transformer() {
  Tween(object).MoveYTo(kHomeY, 2);
  Health()->NextHealthLayer();
  Health()->SetBossName(bossName);
  // Parts() reads transformIndex, so the old parts are hidden before it goes up. From 0 it becomes
  // 1, and the names below come out as form1_tranform_to2 and form2_idle.
  for (EnemyPartBoss* part : Parts()) part->object->SetActive(false);
  ++transformIndex;
  const Name change = Format("form{0}_tranform_to{1}", transformIndex, transformIndex + 1);
  const Name idle = Format("form{0}_idle", transformIndex + 1);
  Run(animation->PlayMultiAnim(0, 0, {this, &BigBoss1::SetTransformInfo}, {{change, 2.65f}, {idle}}));
  Run(Revive());
}

Routine BigBoss1::Revive() {
  shieldEffPrefab->SetActive(true);
  co_await Seconds(0.5f);
  reviveEffPrefab->SetActive(true);
  Tween(skeleton).To(&Skeleton::black, kRevivalGlow, 1).From(kNoGlow);
  co_await Seconds(1.5f);
  // The wrecks vanish 2 seconds in, while the glow that peaked at 1.5 still covers the skeleton.
  // The fight resumes at 3.75.
  ClearEXPAnims();
  Tween(skeleton).To(&Skeleton::black, kNoGlow, 1);
  co_await Seconds(1.75f);
  StartFSM(false);
}

void BigBoss1::DieForGood() {
  TweensOf(*object).End();
  // Ends the attack routines, so that none of them wakes from a wait and switches a laser or flame
  // on again.
  StopRoutines();
  for (EnemyPartBoss* part : Parts()) part->DisablePart();
  canAttack = false;
  if (InTutorial()) {
    state = EnemyState::Die;
    onDieAction.Raise();
    dieFX->ShowExpTutorial({this, [this] { Run(FleeFromTutorial()); }});
  } else {
    // The qualified call goes past BigBoss1::Die, which would return at once because
    // isTransforming is still set.
    EnemyEntity::Die();
  }
}

Routine BigBoss1::FleeFromTutorial() {
  for (int track = 2; track <= kLastWreckTrack; ++track) animation->SetEmptyTrack(track);
  animation->PlayAnimation("form4_idle2");
  co_await Seconds(3);
  TutorialBossBeaten().Raise();
  co_await Seconds(1);
  co_await Tween(object).MoveBy({0, 15}, 0.5f);
  // The state is already Die, so ScriptedBoss::Disabled destroys the object once it is switched
  // off.
  object->SetActive(false);
}

}  // namespace game::bosses
