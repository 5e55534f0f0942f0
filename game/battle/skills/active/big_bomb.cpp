// Big bomb: waves of bombs are laid around the character in ways and rows. Each counts down and explodes.
#include <deque>

#include "engine/draw/properties.h"
#include "engine/tween/tween.h"
#include "game/battle/skills/active/fan.h"
#include "game/battle/skills/active/level_entries.h"
#include "game/battle/survivor/skills/skill_control.h"
#include "game/core/util/random_utility.h"
#include "game/fx/shake.h"
#include "game/fx/sound_fx.h"

namespace game::skills {

// The marker of one bomb: two rings spin in, then a disc fills them.
class SkillBigBombNotification : public Component {
 public:
  Ref<engine::Sprite> rendererBombZone, rendererNotifyShootBullet, rendererNotifyCountdown;
  SoundFxToPlay sfxStartNotify;
  float rotateAngle = 360, endScaleNotifyCountdown = 1;
  float durationRotatePercentage = 1, durationCountdownPercentage = 1;  // shares of the countdown's unit
  engine::Easing easeRotate = engine::Ease::OutSine, easeBlinkSprite = Curve(1);
  engine::Easing easeScaleCountdown = engine::Ease::Linear, easeFadeCountdown = engine::Ease::OutExpo;
  std::vector<Ref<engine::Sprite>> rendererMarks;
  Ref<engine::Sprite> rendererCountdown;
  engine::Gradient colorMarkOverLevel, colorCountdownOverLevel;

  // Expects the level as a share of the highest one, as SpawnBomb passes it.
  void UpdateOnLevelChanged(float levelProgress) {
    for (const auto& mark : rendererMarks) mark->color = colorMarkOverLevel.At(levelProgress);
    rendererCountdown->color = colorCountdownOverLevel.At(levelProgress);
  }

  // Switching the marker off cancels it.
  void StartNotify(float size, float countdownDuration,
                   engine::Callback<SkillBigBombNotification*> onFinished) {
    object->SetScale(size);
    sfxStartNotify.PlaySound();
    Run(CountDown(countdownDuration, std::move(onFinished)));
  }

 private:
  Routine CountDown(float unit, engine::Callback<SkillBigBombNotification*> onFinished) {
    using engine::Tween;
    // The two phases follow one another, so with shares of 1 and 1 and a unit of 1 second the bomb
    // goes off after 2 seconds.
    const float spin = durationRotatePercentage * unit, countdown = durationCountdownPercentage * unit;
    // A marker that is used again would otherwise still show the full disc of its last countdown.
    rendererNotifyCountdown->color.a = 0;
    rendererNotifyCountdown->object->SetScale(0);
    SpinIn(*rendererBombZone, rotateAngle, spin);
    SpinIn(*rendererNotifyShootBullet, -rotateAngle, spin);
    // The tweens run by themselves; this wait of the same length keeps the disc from starting
    // before the rings are done.
    co_await engine::Seconds(spin);
    Tween(rendererNotifyCountdown).To(engine::kSpriteAlpha, 1, countdown).Ease(easeFadeCountdown);
    Tween(rendererNotifyCountdown).ScaleTo(endScaleNotifyCountdown, countdown).Ease(easeScaleCountdown);
    co_await engine::Seconds(countdown);
    // Comes last, because the receiver switches this marker off, which ends the routine.
    onFinished(this);
  }

  void SpinIn(engine::Sprite& ring, float degrees, float seconds) {
    ring.color.a = 0;
    engine::Tween(ring).TurnBy(degrees, seconds).Ease(easeRotate);
    engine::Tween(ring).To(engine::kSpriteAlpha, 1, seconds).Ease(easeBlinkSprite);
  }
};
DESCRIBE(SkillBigBombNotification, rendererBombZone, rendererNotifyShootBullet, rendererNotifyCountdown,
         sfxStartNotify, rotateAngle, endScaleNotifyCountdown, durationRotatePercentage,
         durationCountdownPercentage, easeRotate, easeBlinkSprite, easeScaleCountdown, easeFadeCountdown,
         rendererMarks, rendererCountdown, colorMarkOverLevel, colorCountdownOverLevel);

// OnTriggerSkill lays the markers, and each marker that finishes its countdown calls
// OnFinishedNotify. That starts Explode, which looks for targets and puts them into queueHits, and
// LateUpdate deals the blows over the following frames. All bombs share attackBlow, so one still
// counting down when the next attack starts strikes with the newer damage.
class SkillControlBigBombV2 : public SurvivorActiveSkillControlAbstract {
 public:
  static constexpr int MAX_HIT_PER_EXPLOSION = 15;

  struct LevelConfig {
    int numWays = 1;
    std::vector<int> numBombsSequence;  // of each way, from the innermost row out
    float verticalSpacing = 1;          // between rows
    float horizontalSpacing = 0;        // within a row: degrees for arcs, else a distance

    // Bombs of a single wave: rows of 1, 2 and 3 in 4 ways make 6 * 4 = 24. OnLevelChanged pools
    // that many markers.
    int GetTotalNumBombs() const {
      int ofOneWay = 0;
      for (const int inRow : numBombsSequence) ofOneWay += inRow;
      return ofOneWay * numWays;
    }
  };

  std::vector<LevelConfig> levelConfigs;  // the level is the index
  Curve bombSizePerLevel = OverLevel(1, 2), delaySpawnBetweenBombPerLevel = OverLevel(1, 2);
  Curve bombPushForceEachLevel = OverLevel(0.1f, 0.3f);
  float delayBetweenWave = 1, durationCountdown = 1, durationPush = 0.1f;
  bool isUseCircleSpawnRange = true, isUseCircleExplosion = true;
  Vec2 baseRectExplodeArea{1, 1};
  int startAffectBulletFromLevel = 7, numHitProcessPerFrame = 10, takedDamageTxtGroupId = 0;

  TemplateRef prefabNotification, vfxExplode, vfxExplodeEvolved;
  SoundFxToPlay sfxExplode;
  ShakingConfig shakeOnExplode;

  // With the run's buffs.
  float ModifiedBombSize() const { return Range(At(bombSizePerLevel)); }
  float ModifiedBombPushForce() const { return PushForce(At(bombPushForceEachLevel)); }

  // Bombs outlast the attack that laid them, so their hits are dealt whether or not one is running.
  void LateUpdate() override {
    for (int handled = 0; handled <= numHitProcessPerFrame && !queueHits.empty();) {
      const HitData next = queueHits.front();
      queueHits.pop_front();
      // Targets that are gone or asleep by now are dropped and do not use up the frame's share.
      if (!next.hit || !next.hit->Awake()) continue;
      // A copy, since the push belongs to one hit and attackBlow serves them all.
      Blow blow = attackBlow;
      blow.push = next.pushForce;
      Strike(*next.hit, blow);
      ++handled;
    }
  }

 private:
  struct HitData {
    LifeRef<SceneObject> hit;
    Vec2 pushForce;
  };

  // Decides both whether the search takes in bullets and whether the blow clears them.
  bool ClearsBullets() const { return Level() >= startAffectBulletFromLevel; }

  void OnLevelChanged() override {
    PrePool(prefabNotification, EntryAt(levelConfigs, Level()).GetTotalNumBombs());
  }

  Routine OnTriggerSkill() override {
    // Set before the first bomb is laid, as LateUpdate builds its blows from it.
    attackBlow = {.damage = Damage(), .pushDuration = durationPush, .clearsBullets = ClearsBullets()};
    // Pattern and spacings are taken once, so the layout stays the same through all waves of an
    // attack.
    const LevelConfig& pattern = EntryAt(levelConfigs, Level());
    const float waveWait = Speed(delayBetweenWave);
    const float rowSpacing = Range(pattern.verticalSpacing), spread = Range(pattern.horizontalSpacing);
    for (int wave = 0; wave < numWaves; ++wave) {
      // Fixed for the wave. Its bombs are laid over many ticks, and the pattern would be torn
      // apart if it followed a moving character.
      const Vec2 anchor = Position(), aim = Aim(anchor, battleAnalyzer->TargetEnemy());
      float distance = 0;
      for (const int inRow : pattern.numBombsSequence) {
        // Added before the row is laid, so with a spacing of 1 the rows lie at 1, 2, 3 and none at
        // the character's feet.
        distance += rowSpacing;
        for (int k = 0; k < pattern.numWays; ++k) {
          // Ways divide the full circle, starting from the aim: 4 ways point to 0, 90, 180 and 270
          // degrees.
          const Vec2 way = Turned(aim, 360.f * static_cast<float>(k) / static_cast<float>(pattern.numWays));
          // A row given as 0 still gets one bomb.
          for (int i = std::max(inRow, 1) - 1; i >= 0; --i) {
            SpawnBomb(anchor + PlaceOfBomb(way, distance, spread * PlaceInRow(i, inRow), inRow));
            // One bomb a tick, so a wave of 24 takes at least 24 ticks to lay.
            co_await engine::NextTick();
          }
        }
        co_await engine::Seconds(At(delaySpawnBetweenBombPerLevel));
      }
      co_await engine::Seconds(waveWait);
    }
  }

  // An arc keeps its width however many lie in it; a straight row grows with them.
  Vec2 PlaceOfBomb(Vec2 way, float distance, float aside, int inRow) const {
    if (isUseCircleSpawnRange) return Turned(way, aside) * distance;
    // The second vector is the way turned a quarter clockwise: (0, 1) gives (1, 0). A single bomb
    // has the factor 0 and lies on the way itself; three have the factor 2.
    return way * distance + Vec2(way.y, -way.x) * (aside * static_cast<float>(inRow - 1));
  }

  void SpawnBomb(Vec2 at) {
    auto& marker = Launch<SkillBigBombNotification>(prefabNotification, at, Rules().OnCircle());
    marker.UpdateOnLevelChanged(static_cast<float>(Level()) / ActiveSkill::MAX_LEVEL);
    marker.StartNotify(ModifiedBombSize(), durationCountdown,
                       {this, &SkillControlBigBombV2::OnFinishedNotify});
  }

  void OnFinishedNotify(SkillBigBombNotification* marker) {
    // Runs on the skill and not on the marker, whose routines end when it is switched off below.
    // Place and direction are read while it is still active.
    Run(Explode(marker->object->WorldPosition().XY(), marker->object->Up().XY()));
    marker->object->SetActive(false);
  }

  Routine Explode(Vec2 at, Vec2 up) {
    // Worked out again at the blast and not taken from the marker.
    const float size = ModifiedBombSize();
    PlayEffect(ByForm(vfxExplode, vfxExplodeEvolved), at, size);
    sfxExplode.PlaySound();
    shakeOnExplode.StartShake();
    // Targets are sought a tick after the effect starts, so what counts is where they stand then.
    co_await engine::NextTick();
    // The box grows with the bomb and turns with the marker: a base of 1 by 1 at size 2 covers 2
    // by 2.
    const Probe area = isUseCircleExplosion ? Probe::Circle(at, size)
                                            : Probe::Box(at, baseRectExplodeArea * size, AngleOfUp(up));
    // One explosion queues at most 15 targets. All are pushed along the marker's up direction, not
    // away from the centre, and one caught by two explosions is queued twice.
    for (const LifeRef<SceneObject>& hit : TargetsIn(area, MAX_HIT_PER_EXPLOSION, ClearsBullets()))
      queueHits.push_back({hit, up * ModifiedBombPushForce()});
  }

  Blow attackBlow;
  // First in, first out, across all explosions. The targets are held by LifeRef because they may
  // be gone before their turn comes.
  std::deque<HitData> queueHits;
};
DESCRIBE_AS("BigBombLevelConfig", SkillControlBigBombV2::LevelConfig, numWays, numBombsSequence,
            verticalSpacing, horizontalSpacing);
DESCRIBE(SkillControlBigBombV2, levelConfigs, bombSizePerLevel, delaySpawnBetweenBombPerLevel,
         bombPushForceEachLevel, delayBetweenWave, durationCountdown, durationPush, isUseCircleSpawnRange,
         isUseCircleExplosion, baseRectExplodeArea, startAffectBulletFromLevel, numHitProcessPerFrame,
         takedDamageTxtGroupId, prefabNotification, vfxExplode, vfxExplodeEvolved, sfxExplode,
         shakeOnExplode);

}  // namespace game::skills
