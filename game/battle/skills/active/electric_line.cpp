// Electric line: lightning strikes enemies near the character and jumps on from one to the next.
#include "engine/draw/line.h"
#include "engine/particles/effect.h"
#include "game/battle/skills/active/zones.h"
#include "game/battle/survivor/skills/skill_control.h"
#include "game/core/util/random_utility.h"
#include "game/fx/sound_fx.h"

namespace game::skills {

// Draws a flickering zigzag through its points, with every line below it.
class SkillLightningBolt : public Component {
 public:
  float kinkLength = 0.3f, kinkDepth = 0.14f, flickerInterval = 0.05f;
  std::vector<Vec2> points;

  // Bolts are reused, so the lines are emptied here to keep the last strike's zigzag from showing.
  // The caller has to fill points before the next LateUpdate, which reads the first of them
  // unconditionally.
  void Show(const engine::Gradient& colors, float widthFactor) {
    lines = object->AllBelow<engine::Line>();
    for (engine::Line* line : lines) {
      line->points.clear();
      line->colors = colors;
      line->widthFactor = widthFactor;
    }
    // Makes the next LateUpdate draw a fresh shape at once.
    nextFlicker = 0;
  }

  void LateUpdate() override {
    if (engine::Time().time >= nextFlicker) {
      nextFlicker = engine::Time().time + flickerInterval;
      shape = engine::App().showRandom.Bits();
    }
    engine::Random kinks(shape);  // the same until the next flicker, while the points move
    std::vector<Vec3> zigzag{points.front()};
    for (size_t i = 1; i < points.size(); ++i) {
      const Vec2 leg = points[i] - points[i - 1], across = Turned(Normalized(leg), 90);
      // Rounded up, so that no piece is longer than kinkLength: a leg of 1 at 0.3 gives 4 pieces
      // of 0.25. A leg without length gives 0 steps, so a repeated point adds nothing and the
      // division below isn't reached.
      const float steps = std::ceil(Length(leg) / kinkLength);
      for (float step = 1; step <= steps; ++step) {
        // The last step of a leg has no offset, so the zigzag passes exactly through each of the
        // points.
        const float aside = step < steps ? kinks.Range(-kinkDepth, kinkDepth) : 0;
        zigzag.emplace_back(points[i - 1] + leg * (step / steps) + across * aside);
      }
    }
    for (engine::Line* line : lines) line->points = zigzag;
  }

 private:
  std::vector<engine::Line*> lines;  // its own children
  double nextFlicker = 0;
  uint32_t shape = 0;
};
DESCRIBE(SkillLightningBolt, kinkLength, kinkDepth, flickerInterval);

class SkillControlElectricLine : public SurvivorActiveSkillControlAbstract {
 public:
  static constexpr int PHYSICS_HIT_LIMIT = 10;

  Curve numStepEachLevel = OverLevel(3, 5);  // targets of a line, the first included
  Curve initChainRadiusEachLevel = OverLevel(3, 5), chainRadiusEachLevel = OverLevel(2, 3);
  Curve addCritRateEachLevel = OverLevel(0.01f, 0.03f), lineWidthEachLevel = 1;
  float chainCastDistancePerRadius = 2;  // how far ahead a jump looks first
  int numLineStepPerFrame = 1;
  float delayLineEffect = 0.25f, checkEnemyInsideRangeInterval = 0.5f, raycastRadius = 0.5f;

  TemplateRef prefabLineElectric, vfxElectricShock, vfxElectricShockEvolved;
  engine::Gradient electricLineGradient, electricLineGradientEvolved;
  Ref<engine::Effect> vfxlPrepareElectric;
  SoundFxToPlay sfxStrike;

  // The cancelled routine may have been waiting for enemies and so not have come to its own Stop,
  // which is why the charging effect is ended here.
  void CancelSkill() override {
    SurvivorActiveSkillControlAbstract::CancelSkill();
    if (vfxlPrepareElectric) vfxlPrepareElectric->Stop();
  }

 private:
  struct Chain {
    LifeRef<SkillLightningBolt> line;
    Vec2 direction;  // to the first target, at full length
    Targets struck;  // one for each point after the first; empty where a jump found nobody
  };

  // Duration buffs raise the number of lines and range buffs the number of steps, hence the
  // rounding back to whole numbers.
  int ModifiedNumElectricLines() const { return Rounded(Duration(static_cast<float>(numWaves))); }
  int ModifiedNumStep() const { return Rounded(Range(static_cast<float>(Count(numStepEachLevel)))); }

  void OnLevelChanged() override {
    mostLines = ModifiedNumElectricLines();
    PrePool(prefabLineElectric, mostLines);
  }

  Routine OnTriggerSkill() override {
    // Damage and steps are fixed before the wait for enemies, however long that takes.
    const Blow blow{.damage = Damage(),
                    .critRatio = At(addCritRateEachLevel),
                    .vfxHit = &ByForm(vfxElectricShock, vfxElectricShockEvolved)};
    const int steps = ModifiedNumStep();

    if (vfxlPrepareElectric) vfxlPrepareElectric->Play();
    Targets candidates;
    // It waits before it looks, so even with an enemy beside the character the strike comes one
    // interval, 0.5 s, after the charge begins.
    while (candidates.empty()) {
      co_await engine::Seconds(checkEnemyInsideRangeInterval);
      candidates = TargetsIn(Probe::Circle(Position(), At(initChainRadiusEachLevel)), PHYSICS_HIT_LIMIT);
    }
    if (vfxlPrepareElectric) vfxlPrepareElectric->Stop();
    co_await engine::NextTick();
    // A tick has passed since the search, so some candidates may be gone. Others are objects that
    // can't take damage.
    std::erase_if(candidates,
                  [](const LifeRef<SceneObject>& one) { return !one || !one->Get<ITakeDamage>(); });
    co_await engine::NextTick();
    Rules().Shuffle(candidates);

    // Buffs can grow between level changes, so the count is held to the number of lines pooled at
    // the last one. If no candidate is left it is 0, and both loops below are skipped.
    const int count = std::min({ModifiedNumElectricLines(), static_cast<int>(candidates.size()), mostLines});
    std::vector<Chain> chains(count);
    for (int l = 0; l < count; ++l) {
      if (l % numLineStepPerFrame == 0) co_await engine::NextTick();
      // The ticks between lines give a candidate time to vanish. Its chain then keeps an empty
      // line and is passed over from here on.
      if (candidates[l]) Begin(chains[l], *candidates[l], blow);
    }
    // The lines take turns, one jump each. Begin has already used the first step, so 3 lines of 3
    // steps make 6 jumps, and jump 4 is the second one of chain 1.
    for (int jump = 0; jump < count * (steps - 1); ++jump) {
      Chain& chain = chains[jump % count];
      if (jump % numLineStepPerFrame == 0) {
        co_await engine::NextTick();
        // The struck enemies have moved during the tick, so the line's end is brought up to date
        // before the next search starts from it.
        Follow(chain);
      }
      if (chain.line) Extend(chain, NextTarget(chain), blow);
    }
    // Keeps the finished lines attached to the character and the enemies for a moment before they
    // are taken back.
    for (const double end = engine::Time().time + delayLineEffect; engine::Time().time < end;) {
      for (Chain& chain : chains) Follow(chain);
      co_await engine::NextTick();
    }
    ReturnAllInFlight();
  }

  void Begin(Chain& chain, SceneObject& first, const Blow& blow) {
    chain.line = &Launch<SkillLightningBolt>(prefabLineElectric, Position());
    chain.line->Show(ByForm(electricLineGradient, electricLineGradientEvolved), At(lineWidthEachLevel));
    chain.line->points = {Position()};
    // Measured once. It steers the forward search of each later jump, even after the line has
    // bent.
    chain.direction = first.WorldPosition().XY() - Position();
    Extend(chain, &first, blow);
    sfxStrike.PlaySound();
  }

  // Without a target the line repeats its last point.
  void Extend(Chain& chain, SceneObject* target, const Blow& blow) {
    std::vector<Vec2>& points = chain.line->points;
    points.push_back(target ? target->WorldPosition().XY() : Vec2(points.back()));
    // An empty entry is stored too, since Follow relies on struck[k] belonging to points[k + 1].
    chain.struck.emplace_back(target);
    if (!target) return;
    Strike(*target, blow);
    // The strike may have removed the target, so the reference is tested before the target is
    // touched again. A dying one is let go, and its point stays where it was hit.
    if (chain.struck.back() && IsDying(*target)) chain.struck.back() = nullptr;
  }

  // One of the two nearest ahead of the line's end, or else of the two nearest to that end.
  SceneObject* NextTarget(const Chain& chain) const {
    const Vec2 end = chain.line->points.back();
    const float radius = At(chainRadiusEachLevel);
    // The direction isn't normalized, so a farther first target moves the circle farther ahead.
    // With direction (2, 0), radius 2 and a factor of 2, the center lies 4 to the right of the
    // end.
    Targets found = TargetsIn(
        Probe::Circle(end + chain.direction * (chainCastDistancePerRadius * radius / 2), radius), 2);
    // This replaces the first result, even if that held one enemy.
    if (found.size() < 2) found = TargetsIn(Probe::Circle(end, radius), 2);
    for (const LifeRef<SceneObject>& one : found) {
      // Keeps a line from striking again an enemy that it still holds.
      const auto isThatOne = [&](const LifeRef<SceneObject>& struck) { return struck.Get() == one.Get(); };
      if (one->Get<ITakeDamage>() && std::ranges::none_of(chain.struck, isThatOne)) return one.Get();
    }
    // Extend then repeats the last point, and the next jump searches again from there.
    return nullptr;
  }

  void Follow(Chain& chain) const {
    if (!chain.line) return;
    chain.line->points.front() = Position();
    for (size_t k = 0; k < chain.struck.size(); ++k) {
      // Where the entry is empty, the point keeps its last place, so the line doesn't collapse
      // when an enemy dies.
      if (chain.struck[k]) chain.line->points[k + 1] = chain.struck[k]->WorldPosition().XY();
    }
  }

  int mostLines = 0;  // as of the last level change
};
DESCRIBE(SkillControlElectricLine, numStepEachLevel, initChainRadiusEachLevel, chainRadiusEachLevel,
         addCritRateEachLevel, lineWidthEachLevel, chainCastDistancePerRadius, numLineStepPerFrame,
         delayLineEffect, checkEnemyInsideRangeInterval, raycastRadius, prefabLineElectric, vfxElectricShock,
         vfxElectricShockEvolved, electricLineGradient, electricLineGradientEvolved, vfxlPrepareElectric,
         sfxStrike);

}  // namespace game::skills
