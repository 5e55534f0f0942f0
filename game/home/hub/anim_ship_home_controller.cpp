// The chosen ship on the hub, with its wing and drones. It shows its flight and its booster in turn, and a
// tap changes to the next ship that the player owns.
#include "engine/particles/particle_emitter.h"
#include "engine/skeleton/skeleton.h"
#include "engine/tween/tween.h"
#include "engine/ui/properties.h"
#include "game/app/game_manager.h"
#include "game/home/hub/new_home_controller.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/ships/wings.h"
#include "game/state/social/profile/player_profile.h"

namespace game::home {

using engine::Frame;
using engine::Skeleton;
using engine::Tween;

// `currentShipShowIndex` decides which skeleton Ship() returns, so whatever concerns the leaving
// ship has to happen before Present changes it. One routine, `cor`, runs the demonstrations;
// `moving` changes the drones beside it. The frame of this object carries the floating and
// banking, and the frames in `ships` carry the change of ship.
class AnimShipHomeController : public engine::Component {
 public:
  Ref<NewHomeController> hub;
  Ref<Skeleton> animWing;
  std::vector<Ref<Frame>> ships;  // by index; each holds its skeleton
  Ref<Frame> droneLeftParent;     // a skeleton for each drone index
  std::vector<Ref<engine::ParticleEmitter>> guns;
  float shotsASecond = 9;
  Ref<engine::Label> shipName;
  int shipCount = kShipCount;

  void OnTap() {
    // Further taps are dropped until AllowClick runs 0.5 seconds later, when the ships have
    // changed places.
    if (!std::exchange(allowClick, false)) return;
    ShowNextShip();
    After(kChange, &AnimShipHomeController::AllowClick);
  }

  void ShowShip(int index) {
    HideWing();
    // The old ship is switched off first, since Present overwrites the index that finds it.
    ships[currentShipShowIndex]->object->SetActive(false);
    Present(index);
    ActiveDroneBasedOnShipIndex(index);
    KillAnim();
  }

  void Enabled() override {
    hub->OnChangeShip.Add(this, &AnimShipHomeController::ShowShip);
    // Passed on through the hub's event, so ShowShip and the event's other listeners hear of the
    // change alike.
    social::OwnShipShown().Add(this, [this](int ship) { hub->OnChangeShip.Raise(ship); });
    // Read again at each enabling, so ships unlocked in the meantime join the round.
    dictShipIndexUnlock.clear();
    for (int ship = 0; ship < shipCount; ++ship)
      dictShipIndexUnlock.push_back(ShipDataManager::GetShipUnlock(ShipIndex(ship)));
    for (const Ref<Frame>& ship : ships) ship->object->SetActive(false);
    allowClick = true;
    Present(GameManager::Instance()->ShipUsingIndex().value);
    Rest();
    ActiveAnimation();
    After(1.5f, &AnimShipHomeController::Float);
  }
  void Disabled() override {
    if (hub) hub->OnChangeShip.RemoveOwner(this);
    social::OwnShipShown().RemoveOwner(this);
  }
  void Start() override {
    // The right group is a copy of the left one with x mirrored, for example -200 to 200. Its
    // children keep their order, so a drone index means the same on both sides.
    droneRightParent = Clone(*droneLeftParent->object, {.parent = object}).Get<Frame>();
    droneRightParent->SetAnchoredPosition(droneLeftParent->AnchoredPosition() * engine::Vec2{-1, 1});
    ActiveDroneBasedOnShipIndex(currentShipShowIndex);
  }
  void Update() override {
    // The flight keeps its fire on track 3 and the booster its volley on track 2, so both are
    // asked.
    const bool isShooting = Ship().Playing(2) == kVolley || Ship().Playing(3) == kFire;
    for (const auto& gun : guns) gun->rate = isShooting ? shotsASecond : 0;
  }

  void ActiveAnimation() {
    PlayAnimShip(kIdle, 0, false, 1, true);
    StartDemo(false);
  }

  void KillAnim() {
    Rest();
    StartDemo(true);
  }

  void ShowNextShip() {
    // With a single ship there is nothing to change to, and with none the search in CalculateIndex
    // would never end.
    if (std::ranges::count(dictShipIndexUnlock, true) <= 1) return;
    HideWing();
    StopDemo();
    Rect().SetAnchoredPosition(oriPos);
    // Taken before CalculateIndex moves the index on; the end of the flight still needs this frame
    // to switch it off.
    Frame& leaving = *ships[currentShipShowIndex];
    leaving.SetAnchoredPosition({0, leaving.AnchoredPosition().y});
    Fly(leaving, kAbove).OnEnd(&leaving, [&leaving] { leaving.object->SetActive(false); });

    CalculateIndex();
    Frame& coming = *ships[currentShipShowIndex];
    coming.SetAnchoredPosition({0, kBelow});
    // Ship() is the coming one by now. It fades in from transparent while it rises from -500 to 0.
    Ship().color.a = 0;
    Tween(Ship()).To(&Skeleton::color, engine::Color{1, 1, 1}, kChange);
    Fly(coming, 0).OnEnd(this, [this] { StartDemo(true); });
    // A change of drones still under way is stopped, so that two don't move the same groups.
    moving.Stop();
    moving = Run(MoveDrone());
  }

 private:
  static constexpr float kChange = 0.5f, kAbove = 1000, kBelow = -500, kDronesY = -110;
  static inline const engine::Name kIdle = "idle+L", kFire = "action-shoot1", kVolley = "action-shoot2";

  Frame& Rect() const { return *object->Get<Frame>(); }
  Skeleton& Ship() const { return *ships[currentShipShowIndex]->object->GetBelow<Skeleton>(true); }
  void AllowClick() { allowClick = true; }

  void Present(int index) {
    currentShipShowIndex = index;
    ships.at(index)->object->SetActive(true);
    shipName->SetText(ShipDataManager::GetShipNameTxt(ShipIndex(index)));
  }

  // Only y is tweened, up by 25 and back, which leaves x free for Bank on the same frame.
  void Float() {
    oriPos = Rect().AnchoredPosition();
    Tween(Rect()).To(engine::kAnchoredY, oriPos.y + 25, 1).Ease(engine::Ease::Linear).BackAndForth();
  }

  // --- Animations ---

  void Empty(std::initializer_list<int> tracks) const {
    for (const int track : tracks) Ship().Fade(track, 0);
  }

  // Tracks 1 and 2 are faded whatever `track` is, so an animation that must last through later
  // calls needs another track, as kFire has on 3 in ShowFlight.
  void PlayAnimShip(engine::Name name, int track, bool isLoop, float speed = 1, bool endToIdle = false) {
    Empty({1, 2});
    Ship().Play(name, {.track = track, .loop = isLoop, .speed = speed});
    if (endToIdle) Ship().Queue(kIdle, {.loop = true});
  }

  // The entry returned is that of `name`, not of the queued idle, so a caller can await its end.
  engine::TrackEntry& PlayAnimWing(engine::Name name, bool endToIdle = false) {
    engine::TrackEntry& entry = animWing->Play(name);
    if (endToIdle) animWing->Queue("idle-low", {.loop = true});
    return entry;
  }

  void ShowWing() {
    using namespace game::ships::WingManager;
    if (const auto* wing = GetWingSO(GetWingUsingOnShip(ShipIndex(currentShipShowIndex))))
      animWing->SetSkeleton(wing->wingSkeleton);
    animWing->object->SetActive(true);
    PlayAnimWing("start", true);
  }
  void HideWing() { animWing->object->SetActive(false); }

  // Running tweens on the ship are ended before its place is set, or they would move it again. The
  // outer frame gets only its x back, as its y belongs to Float.
  void Rest() {
    StopDemo();
    engine::TweensOf(*ships[currentShipShowIndex]).End();
    ships[currentShipShowIndex]->SetAnchoredPosition({});
    Rect().SetAnchoredPosition({0, Rect().AnchoredPosition().y});
  }

  // --- The demonstrations; one runs at a time ---

  void StopDemo() {
    cor.Stop();
    // The banking tween is ended separately, so that it doesn't go on pulling the frame sideways
    // after the routine has stopped.
    sideways.End();
    Empty({1, 2, 3});
  }
  void StartDemo(bool playNow) {
    StopDemo();
    cor = Run(FireDemo(playNow));
  }

  // `playNow` skips the 3 seconds for the first round only. `sole` outlives a restart, so flight
  // and booster keep alternating even when a change of ship cuts one short.
  engine::Routine FireDemo(bool playNow) {
    for (;; playNow = false) {
      if (!playNow) co_await engine::Seconds(3);
      sole = !sole;
      ShowWing();
      co_await (sole ? ShowFlight() : ShowBooster());
    }
  }

  engine::Routine ShowFlight() {
    PlayAnimShip(kFire, 3, true, 2);
    PlayAnimShip(kVolley, 2, true, 2);
    co_await Bank("Lside-move", -75, 1);
    // The swing from -75 to 75 is twice as wide as the others, so it gets 1.5 seconds instead of
    // 1.
    co_await Bank("Rside-move", 75, 1.5f);
    co_await Bank("Lside-move", 0, 1);
    Empty({1, 2, 3});
    PlayAnimWing("end");
  }

  // Kept in `sideways` for StopDemo as well as returned for the caller to await.
  engine::RunningTween Bank(engine::Name animation, float x, float seconds) {
    PlayAnimShip(animation, 1, false);
    return sideways = Tween(Rect()).To(engine::kAnchoredX, x, seconds);
  }

  engine::Routine ShowBooster() {
    PlayAnimShip("booster", 1, false);
    co_await engine::Seconds(0.5f);
    PlayAnimShip(kFire, 1, true, 2);
    PlayAnimShip(kVolley, 2, true, 2);
    co_await engine::Seconds(3);
    Empty({1, 2});
    // The wing is hidden only after its closing animation has played out.
    co_await PlayAnimWing("end").Done();
    HideWing();
  }

  // --- The change of ship ---

  static Tween Fly(Frame& frame, float y) {
    return Tween(frame).To(engine::kAnchoredY, y, kChange).Ease(engine::Ease::InOutQuart);
  }

  // Goes round from the last ship to the first: with five ships of which 0 and 3 are owned, 3
  // tries 4, then takes 0. At least one must be unlocked. The choice is also stored as the
  // favourite.
  void CalculateIndex() {
    int next = currentShipShowIndex;
    do next = (next + 1) % shipCount;
    while (!dictShipIndexUnlock[next]);
    Present(next);
    ShipDataManager::SetFavShip(ShipIndex(next));
  }

  engine::Routine MoveDrone() {
    for (const Ref<Frame>& group : {droneLeftParent, droneRightParent}) Fly(*group, kAbove);
    // The drones are exchanged once the groups have flown up to 1000; then both come in from -500
    // to -110.
    co_await engine::Seconds(kChange);
    ActiveDroneBasedOnShipIndex(currentShipShowIndex);
    for (const Ref<Frame>& group : {droneLeftParent, droneRightParent}) Fly(*group, kDronesY).From(kBelow);
  }

  void ActiveDroneBasedOnShipIndex(int shipIndex) {
    const auto [left, right] =
        drones::PlayerDroneDataManager::Instance()->GetDronesUsingOfShip(ShipIndex(shipIndex));
    for (const auto& [group, shown] : {std::pair{droneLeftParent, left}, {droneRightParent, right}}) {
      int index = 0;
      // Exactly the child whose place equals `shown` is on: 2 shows the third, and an index that
      // no child has switches them all off.
      for (engine::SceneObject* drone : group->object->Children()) drone->SetActive(index++ == shown);
    }
  }

  int currentShipShowIndex = 0;
  std::vector<bool> dictShipIndexUnlock;  // as of the last enabling
  Ref<Frame> droneRightParent;
  engine::RunningRoutine cor, moving;
  engine::RunningTween sideways;
  engine::Vec2 oriPos;
  bool allowClick = true;
  bool sole = false;  // the flight was shown last
};
DESCRIBE(AnimShipHomeController, hub, animWing, ships, droneLeftParent, guns, shotsASecond, shipName,
         shipCount, OnTap, ShowShip, ActiveAnimation, KillAnim, ShowNextShip);

}  // namespace game::home
