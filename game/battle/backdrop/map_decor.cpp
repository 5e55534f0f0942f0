// Decoration that some skies bring with them: drifting elements, a chain of buildings, far structures and
// side walls. It uses Game::showRandom, so it never affects gameplay. Places and speeds are in world units.
#include "engine/object/math_values.h"
#include "engine/object/pool.h"
#include "engine/object/world.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "game/battle/backdrop/bg_manager.h"
#include "game/core/play_area.h"

namespace game {

using namespace engine;

namespace {
float DecorValue(FloatRange range) { return range.Pick(App().showRandom); }
}  // namespace

// One drifting element. It flies to its end point, spinning, and is then free for reuse.
class MapElem : public Component {
 public:
  bool isRotate = false, isScale = false;
  FloatRange rot;               // degrees a tick
  FloatRange scale, speedMove;  // with isScale: the final scale, and the seconds until then

  void Init(Vec2 from, Vec2 to, float pace, bool perTick) {
    posTarget = to;
    isIgnoreTimedelta = perTick;
    vSpeedMove = Normalized(to - from) * pace;
    object->SetPosition(from);
    object->SetActive(true);
    if (isScale) Tween(object).ScaleTo(DecorValue(scale), DecorValue(speedMove));
    if (isRotate) speed = DecorValue(rot);
  }

  void Update() override {
    object->SetAngle(object->Angle() + speed);
    const float time = isIgnoreTimedelta ? 1 : Time().delta;
    object->SetPosition(object->Position() + vSpeedMove * (time * BGManager::SpeedMultCommon()));
    if (object->Position().y <= posTarget.y) object->SetActive(false);
  }

 private:
  Vec2 vSpeedMove, posTarget;
  float speed = 0;
  bool isIgnoreTimedelta = false;
};
DESCRIBE(MapElem, isRotate, isScale, rot, scale, speedMove);

// Keeps launching elements from a start band to an end band.
class MapControll : public Component {
 public:
  std::vector<TemplateRef> iNames;
  bool isIgnoreTimedelta = false;  // speeds are per tick, not per second
  bool isToRandomTarget = true;    // else straight down
  FloatRange speedMoveMulti = 1;
  std::array<Vec2, 2> rectFrom, rectTo;  // each band's ends; the first gives its height
  bool isRotateOverTime = true, isScaleOVerTime = true;
  FloatRange rotateInit, rotateSpeed;
  FloatRange timeScale = 1, scaleInit = 1, scaleTarget = 1;
  float timeFirst = 0;
  FloatRange timeDelay = 1;

  void Start() override { Keep(LaunchForEver()); }

 private:
  Routine LaunchForEver() {
    co_await NextTick();
    co_await Seconds(timeFirst);
    while (!iNames.empty()) {
      Launch(Obtain(App().showRandom.Pick(iNames)));
      co_await Seconds(DecorValue(timeDelay));
    }
  }

  // A template with a MapElem of its own keeps that one's settings.
  MapElem& Obtain(const TemplateRef& kind) {
    SceneObject& element = Spawn(*kind, {.parent = object});
    if (auto* own = element.Get<MapElem>()) return *own;
    MapElem& added = element.Add<MapElem>();
    added.rot = rotateSpeed;
    added.speedMove = speedMoveMulti;
    added.isRotate = isRotateOverTime;
    return added;
  }

  void Launch(MapElem& element) {
    SceneObject& shown = *element.object;
    const Vec2 from{DecorValue({rectFrom[0].x, rectFrom[1].x}), rectFrom[0].y};
    shown.SetScale(DecorValue(scaleInit));
    if (isScaleOVerTime) Tween(shown).ScaleTo(DecorValue(scaleTarget), DecorValue(timeScale));
    shown.SetAngle(DecorValue(rotateInit));
    const Vec2 to{isToRandomTarget ? DecorValue({rectTo[0].x, rectTo[1].x}) : from.x, rectTo[0].y};
    element.Init(from, to, DecorValue(speedMoveMulti), isIgnoreTimedelta);
    shown.SetIndex(0);
  }
};
DESCRIBE(MapControll, iNames, isIgnoreTimedelta, isToRandomTarget, speedMoveMulti, rectFrom, rectTo,
         isRotateOverTime, isScaleOVerTime, rotateInit, rotateSpeed, timeScale, scaleInit, scaleTarget,
         timeFirst, timeDelay);

// The owner of a chain of buildings, each of which calls in the next.
class Map16Controller : public Component {
 public:
  Ref<SceneObject> gobBuildingParent;

  void NextSpawn(const TemplateRef& building, Vec2 at) {
    Clone(*building, {.parent = gobBuildingParent.Get(), .inWorld = at});
  }
  Routine StartSpawnBuilding() { co_await Seconds(1.5f); }  // only a pause: the map holds its first building
};
DESCRIBE(Map16Controller, gobBuildingParent);

class BuildingMap16Mover : public Component {
 public:
  Ref<SceneObject> gobPoint;  // the marker whose height in the world is watched
  float fTargetSpawn = 0, fTargetDestroy = -10;
  std::string keyNextSpawn;  // a key, not a reference: the chain is a ring
  Vec2 vOffset;              // where the next one starts
  Vec2 vSpeed{0, -1};

  void Enabled() override { isSpawnNext = false; }

  void Update() override {
    object->SetPosition(object->Position() + vSpeed * (Time().delta * BGManager::SpeedMultCommon()));
    const float y = gobPoint->WorldPosition().y;
    if (y <= fTargetSpawn && !std::exchange(isSpawnNext, true))
      object->GetAbove<Map16Controller>()->NextSpawn(TemplateRef(keyNextSpawn), vOffset);
    if (y <= fTargetDestroy) Destroy(*object);
  }

 private:
  bool isSpawnNext = false;
};
DESCRIBE(BuildingMap16Mover, gobPoint, fTargetSpawn, fTargetDestroy, keyNextSpawn, vOffset, vSpeed);

// Places a large structure far above the screen in half of its rounds. Structures move themselves.
class Map3DControl : public Component {
 public:
  std::vector<TemplateRef> structures;
  FloatRange duration = 5;  // seconds between two rounds
  std::array<float, 3> zPos{20, 25, 30};
  int zCounter = 0;  // picks the depth

  void Update() override {
    if (timeCD > 0) {
      timeCD -= Time().delta;
      return;
    }
    timeCD = DecorValue(duration);
    if (App().showRandom.Below(2) == 0) return;
    const UIPosToWorld::Area& area = UIPosToWorld::Get();
    const Vec3 at{DecorValue({-area.width / 2, area.width / 2}), area.yMax + 17.5f,
                  zPos[zCounter % zPos.size()]};
    Spawn(*App().showRandom.Pick(structures), {.inWorld = at});
  }

 private:
  float timeCD = 0;
};
DESCRIBE(Map3DControl, structures, duration, zPos, zCounter);

// On a map's canvas, which stays in the world from a second after its start. Until then it follows the
// camera.
class ConvertBGToWorldSpace : public Component {
 public:
  void Start() override { After(1, &ConvertBGToWorldSpace::Convert); }

 private:
  void Convert() { Get<Canvas>()->SetFillsView(false); }
};
DESCRIBE(ConvertBGToWorldSpace);

// Two columns of eight wall pieces, which scroll down and wrap around.
class Map4Scroll : public Component {
 public:
  std::vector<Ref<SceneObject>> gobLeft, gobRight;
  float speed = 1;

  void Update() override {
    constexpr float kLowest = -21, kColumn = 57.4f;
    const bool wraps = ++frame % 20 == 0;
    for (const auto* column : {&gobLeft, &gobRight}) {
      for (const Ref<SceneObject>& piece : *column) {
        Vec3 at = piece->Position();
        if (wraps && at.y <= kLowest) at.y += kColumn;
        at.y -= speed * Time().delta;
        piece->SetPosition(at);
      }
    }
  }

 private:
  int frame = 0;
};
DESCRIBE(Map4Scroll, gobLeft, gobRight, speed);

}  // namespace game
