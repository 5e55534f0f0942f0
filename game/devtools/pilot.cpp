// Flies a battle by itself, with a finger on the screen as a player has: it keeps away from what flies at it
// and from what bosses warn of, stays below something to shoot at, fetches what falls, frees pilots, and
// picks skills.
//
//   ./play --scene TestPilot --level 2        also TestMiddlingPilot, and TestPoorPilot, which hardly dodges
//
// With `tells` it writes a line about the battle every so many seconds and at its death: tools/balance.py
// sums them up.
#include "engine/collision/collisions.h"
#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/object/world.h"
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "game/battle/drops/bonus_item_object.h"
#include "game/battle/field/boss_setup.h"
#include "game/battle/field/constants.h"
#include "game/battle/field/danger_zone.h"
#include "game/battle/field/ship_powers.h"
#include "game/battle/field/targets.h"
#include "game/battle/modes/side/rescue/pilot_cage.h"
#include "game/battle/player/player_controller.h"
#include "game/battle/survivor/offers/lucky_train_popup.h"
#include "game/battle/survivor/offers/select_skill_popup.h"
#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/battle/survivor/run/lucky_train_box.h"
#include "game/core/constants.h"
#include "game/core/play_area.h"

namespace game {

using namespace engine;

class Pilot : public Component {
 public:
  float skill = 1;    // 0 dodges nothing
  float speed = 9;    // units a second that the ship moves
  std::string scene;  // opened first, if it is named
  float tells = 0;
  bool picks = true;     // else offers wait for you
  bool byFinger = true;  // else it moves the ship itself, also without a run, and leaves the screen to you

  void Start() override {
    if (scene.empty()) return;
    App().scenes.Keep(*object);
    App().scenes.Load(std::exchange(scene, {}));
  }

  void Update() override {
    const bool dies = Ship() && !std::exchange(dead, Ship()->IsDead()) && dead;
    if (tells > 0 && Ship() && IsRun() && (dies || Time().time >= nextTelling)) {
      nextTelling = Time().time + tells;
      Tell();
    }
    if (picks && Time().Paused()) AnswerOffers();
    const bool flies =
        Ship() && !Ship()->IsDead() && !Time().Paused() &&
        (!byFinger || !IsRun() || ChapterGameplayManager::Instance()->State == GameplayState::Playing);
    if (!flies) return LetGo();
    const Vec2 ship = ShipPosition().XY();
    Look(ship);
    if (ticksFlown++ % kPlansEvery == 0) Plan(ship);
    if (!byFinger) {
      if (!Input::Get().pointer.held) Ship()->Object().SetWorldPosition(ship + BestWay(ship));
      return;
    }
    if (!holds) {
      finger = {360, 300};
      Input::Get().Add({InputEvent::Kind::Down, 0, finger});
      holds = true;
      return;
    }
    wanted = BestWay(ship);
    finger += Vec2{wanted.x * (1 - Const::cameraFollows), wanted.y} * 100;
    Input::Get().Add({InputEvent::Kind::Move, 0, finger});
  }

 private:
  static constexpr float kSees = 2.6f, kFrailSees = 4.5f;
  static constexpr float kLargestRound = 2.5f;  // a collider of a greater radius is a beam
  static constexpr int kPlansEvery = 5;         // ticks
  static constexpr float kComesWithin = 0.8f;   // seconds after its warning has gone
  struct Warning {
    Ref<DangerZone> zone;
    double until;
  };
  struct Threat {
    int id;
    Vec2 at, velocity;
    float radius;
  };

  static bool IsFrail() { return ShipPowers()->HealthMax() <= 1; }  // the first hit is its last
  static bool IsRun() { return ChapterGameplayManager::instanceExists(); }

  static void Tell() {
    const Ref<ChapterGameplayManager> run = ChapterGameplayManager::Instance();
    const IShipPowers* ship = ShipPowers();
    int onScreen = 0;
    Objects().Each<IEnemy>([&](const IEnemy&, const Component& enemy) {
      onScreen += UIPosToWorld::Get().worldRect.Contains(enemy.object->WorldPosition().XY());
    });
    LogInfo(Format("{0} s: level {1}, {2} kills, {3} gold; health {4}; {5} enemies, {6} bullets{7}",
                   run->Time, run->Level, run->EnemyKilled, run->Gold,
                   static_cast<int>(std::ceil(ship->HealthCurrent())), onScreen,
                   static_cast<int>(Objects().FindAllByTag("Ebull").size()),
                   Objects().FindFirst<IBossSetup>() ? "; a boss" : ""));
  }

  void AnswerOffers() const {
    if (auto* train = Objects().FindFirst<LuckyTrainPopUp>()) train->OnContinueBtnClick();
    auto* offer = Objects().FindFirst<SelectSkillPopUp>();
    if (!offer || !offer->WaitsForAnswer()) return;
    const std::vector<EachSelectSkill*> cards = offer->object->AllBelow<EachSelectSkill>();
    if (cards.empty()) return offer->TakeHeal();
    const auto worth = [this](const EachSelectSkill* card) {
      return skill >= 1 ? Worth(*card->Offered()) : 0;
    };
    (*std::ranges::max_element(cards, {}, worth))->PickedSkill();
  }

  // A good pilot wants evolutions, then its weapon, more attacks, and the passives that let them evolve.
  static int Worth(const Skill& offered) {
    const Ref<ShipSurvivorSkillManager> build = ShipSurvivorSkillManager::Instance();
    if (const auto* passive = dynamic_cast<const PassiveSkill*>(&offered)) {
      const auto owned = [&](const ActiveSkill* helped) { return build->Owns(*helped); };
      return !build->Owns(offered) &&
             std::ranges::any_of(build->skillLibrary->GetActiveSkillsCanEvolved(*passive), owned);
    }
    return build->IsMaxLevel(offered) ? 5 : offered.IsWeaponSkill() ? 4 : build->Owns(offered) ? 2 : 3;
  }

  void LetGo() {
    if (std::exchange(holds, false)) Input::Get().Add({InputEvent::Kind::Up, 0, finger});
  }

  // What is near, and how it moved since the last look.
  void Look(Vec2 ship) {
    std::swap(threats, before);
    threats.clear();
    beams.clear();
    for (const Hit& hit : Colliders().All(Probe::Circle(ship, IsFrail() ? kFrailSees : kSees),
                                          Layers::EnemyAndTrapAndEBulletMask(), SortBy::Id)) {
      const Rect box = hit.collider->Bounds();
      Threat threat{hit.collider->Id(), box.Center(), {}, std::max(box.width, box.height) / 2};
      if (threat.radius > kLargestRound) {
        beams.emplace_back(hit.collider);
        continue;
      }
      for (const Threat& old : before) {
        if (old.id == threat.id) threat.velocity = (threat.at - old.at) * 60;
      }
      threats.push_back(threat);
    }
  }

  // This searches the whole battle, which is too slow for every tick.
  void Plan(Vec2 ship) {
    cage = Oldest<side::PilotCage>(  // far from the enemies
        [](const side::PilotCage& one, float y) { return one.HoldsPilot() && y > -6 && y < -1; });
    wish = cage ? *cage : Wish(ship);
    std::erase_if(warnings, [](const Warning& one) {
      return !one.zone || one.zone->IsShown() || Time().time > one.until;
    });
    Objects().Each<DangerZone>([this](DangerZone& zone, Component&) {
      if (zone.IsShown()) warnings.push_back({&zone, Time().time + kComesWithin});
    });
  }

  // Where the oldest T is that is wanted at its height.
  template <class T, class Wanted>
  static std::optional<Vec2> Oldest(const Wanted& wanted) {
    std::optional<Vec2> place;
    int oldest = std::numeric_limits<int>::max();
    Objects().Each<T>([&](const T& one, const Component& component) {
      const Vec2 at = component.object->WorldPosition().XY();
      if (component.Id() < oldest && wanted(one, at.y)) place = at, oldest = component.Id();
    });
    return place;
  }

  Vec2 Wish(Vec2 ship) const {
    if (const auto box = Oldest<LuckyTrainBox>([](const LuckyTrainBox&, float y) { return y < 1.5f; }))
      return *box;
    const float highest = IsFrail() ? -2.5f : 1.5f;
    if (const auto bonus =
            Oldest<BonusItemObject>([&](const BonusItemObject&, float y) { return y > -6 && y < highest; }))
      return *bonus;
    const SceneObject* target = FindNearestTarget(Ship()->Object());
    return {target ? std::clamp(target->WorldPosition().x, -3.6f, 3.6f) : ship.x * 0.9f, -3.8f};
  }

  Vec2 BestWay(Vec2 ship) const {
    Vec2 best;
    float least = std::numeric_limits<float>::max();
    for (int i = 0; i <= 16; ++i) {
      const Vec2 way = i == 0 ? Vec2() : Direction(static_cast<float>(i) * 22.5f) * (speed / 60);
      float cost = Distance(ship + way * 6, wish) * 0.5f;
      if (cage) cost = 4 * std::max(0.f, cost * 2 - 0.9f);  // all within its reach are as good
      for (const Threat& threat : threats) cost += skill * Danger(threat, ship, way);
      for (const auto& [zone, until] : warnings) {
        if (zone) cost += skill * 6 * std::max(0.f, 0.4f - zone->DistanceTo(ship + way * 3));
      }
      if (IsFrail()) cost += skill * Risk(ship, way);
      // The ship follows a tick late, so between two equal ways it would dither.
      cost += skill * Distance(way, wanted);
      const Vec2 far = ship + way * 8;
      if (std::abs(far.x) > 3.9f || far.y < -5.9f || far.y > 0) cost += 3;
      if (cost < least) least = cost, best = way;
    }
    return best;
  }

  // How near it comes within the next third of a second.
  static float Danger(const Threat& threat, Vec2 ship, Vec2 way) {
    float worst = 0;
    for (int tick = 0; tick <= 20; tick += 4) {
      const auto t = static_cast<float>(tick);
      const Vec2 apart = threat.at + threat.velocity * (t / 60) - (ship + way * t);
      const float gap = std::max(0.02f, Length(apart) - threat.radius - 0.1f);
      worst = std::max(worst, std::min(30.f, 0.12f / (gap * gap)));
    }
    return worst;
  }

  // What a frail ship minds besides: it crosses no beam or warning, and no shot's way between two looks, and
  // keeps a way open.
  float Risk(Vec2 ship, Vec2 way) const {
    const auto within = [](float room, float gap) { return 60 * std::max(0.f, room - gap); };
    float risk = 200 * (1 - WayOut(ship, way));
    for (const float ticks : {2.f, 5.f}) {
      const Vec2 at = ship + way * ticks;
      for (const auto& [zone, until] : warnings) risk += zone ? within(0.6f, zone->DistanceTo(at)) : 0;
      for (const auto& beam : beams) risk += within(0.6f, Distance(at, beam->ClosestPoint(at)));
    }
    for (const Threat& threat : threats) {
      const Vec2 apart = threat.at - ship, closing = threat.velocity / 60 - way;
      const float ticks =
          std::clamp(-Dot(apart, closing) / std::max(LengthSquared(closing), 1e-6f), 1.f, 10.f);
      risk += within(0.45f, Length(apart + closing * ticks) - threat.radius);
    }
    return risk;
  }

  // The share of the next second for which nothing hits it, if it goes that way and soon turns to the best.
  float WayOut(Vec2 ship, Vec2 way) const {
    constexpr int kTurns = 12, kEnds = 60, kStep = 2;  // ticks
    const Vec2 farthest{PlayerController::MAX_MOVE_X, PlayerController::MAX_MOVE_Y};
    int longest = 0;
    for (int i = 0; i <= 8 && longest < kEnds; ++i) {
      const Vec2 next = i == 0 ? Vec2() : Direction(static_cast<float>(i) * 45) * (speed / 60);
      Vec2 at = ship + wanted;  // a tick late
      int tick = 0;
      const auto isHit = [&](const Threat& threat) {
        const Vec2 there = threat.at + threat.velocity * (static_cast<float>(tick + kStep) / 60);
        return Distance(at, there) < threat.radius + 0.2f;
      };
      for (; tick < kEnds; tick += kStep) {
        at += (tick < kTurns ? way : next) * kStep;
        at = {std::clamp(at.x, -farthest.x, farthest.x), std::clamp(at.y, -farthest.y, 0.f)};
        if (std::ranges::any_of(threats, isHit)) break;
      }
      longest = std::max(longest, tick);
    }
    return static_cast<float>(longest) / kEnds;
  }

  std::vector<Threat> threats, before;  // now, and at the last look
  std::vector<Ref<Collider>> beams;
  std::vector<Warning> warnings;
  std::optional<Vec2> cage;  // whose pilot it frees
  double nextTelling = 0;
  Vec2 finger, wish, wanted;
  int ticksFlown = 0;
  bool holds = false, dead = false;
};
DESCRIBE(Pilot, skill, speed, scene, tells, picks, byFinger);

}  // namespace game
