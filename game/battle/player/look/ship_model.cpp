/*
 * Keeps one model per ship type, cloned when first needed, and switches between them as the
 * controller reports changes. Each frame, Update eases lean, flash, cold and venom towards their
 * targets and writes them to the shown skeleton. Break stops that writing and plays the death;
 * Restore brings back the model and the states that still hold. Show has to run before a model can
 * react, which Start sees to.
 */
#include "game/battle/player/look/ship_model.h"

#include "engine/object/pool.h"
#include "engine/particles/effect.h"
#include "engine/tween/tween.h"
#include "game/battle/player/look/ship_animation.h"
#include "game/battle/player/player_attack.h"
#include "game/battle/player/player_controller.h"

namespace game {

using engine::Color;
using engine::Ease;
using engine::Skeleton;
using engine::Tween;

DESCRIBE(ShipModel, ships, superEndFX, superEff, iceEff, poisonEff, fullBank);

namespace {

constexpr Color kVenom = Color::Hex(0x9CFF6A);

void Switch(const engine::Ref<SceneObject>& part, bool on) {
  if (part) part->SetActive(on);
}

}  // namespace

void ShipModel::Created() {
  controller = object->GetAbove<PlayerController>();
  attack = object->GetAbove<PlayerAttack>();
  controller->ChangeShipAction.Add(this, &ShipModel::Change);
  controller->StartSuperModeEvent.Add(this, &ShipModel::BeginSuper);
  controller->endSuperMode.Add(this, &ShipModel::EndSuper);
  attack->fired.Add(this, &ShipModel::Fired);
  // Sized to match ships, because Show indexes both by the same type.
  made.resize(ships.size());
}

void ShipModel::Start() { Show(attack->typeShip); }

void ShipModel::Change(ShipIndex type) {
  // Start calls Show directly and so passes by this check and the growing tween.
  if (type == shownType || !showsHull) return;
  Show(type);
  Tween(shown->object).ScaleTo(1, 0.3f).From(Vec3{0.4f, 0.4f, 1}).Ease(Ease::OutBack);
}

void ShipModel::Show(ShipIndex type) {
  if (!showsHull) return SetSuper(attack->super);
  // With 3 models, type 5 shows the last and -1 the first. It needs at least one entry in ships,
  // or the range is invalid.
  type.value = std::clamp(type.value, 0, static_cast<int>(ships.size()) - 1);
  // Models are switched off rather than destroyed, so going back to an earlier ship needs no new
  // clone.
  for (const engine::Ref<SceneObject>& model : made) Switch(model, false);
  if (!made[type.value]) made[type.value] = &Clone(*ships[type.value], {.parent = object});
  made[type.value]->SetActive(true);
  shown = made[type.value]->Get<ShipAnimation>();
  shownType = type;
  // Comes last because it plays on the model that has just become the shown one.
  SetSuper(attack->super);
}

// --- Moves ---

void ShipModel::Update() {
  const float dt = engine::Time().delta;
  if (!shown || dt == 0) return;
  // At a fullBank of 0.16, a sideways velocity of 0.08 asks for half a lean and -0.4 for a full
  // one to the left.
  const float wanted = std::clamp(controller->Velocity().x / fullBank, -1.f, 1.f);
  const float quick = std::abs(wanted) > std::abs(bank) ? 14 : 7;  // it leans at once and comes up gently
  // Closes part of the gap in each frame: 0.28 of it at 14 and 0.02 seconds. The limit of 1 keeps
  // a long frame from overshooting.
  bank += (wanted - bank) * std::min(1.f, quick * dt);
  // A full flash is gone after a seventh of a second.
  flash = std::max(0.f, flash - dt * 7);
  cold = engine::MoveTowards(cold, frozen ? 0.75f : 0, dt * 5);
  venom = engine::MoveTowards(venom, poisoned ? 0.7f : 0, dt * 5);
  // The fading values go on, but nothing is written over the death animation.
  if (broken) return;
  shown->Bank(bank);
  Skeleton& skeleton = *shown->Get<Skeleton>();
  skeleton.flash = flash;
  skeleton.freeze = cold;
  skeleton.color = Lerp(Color(), kVenom, venom);
}

void ShipModel::Fired() {
  if (shown) shown->Recoil();
}

void ShipModel::SetSuper(bool on) {
  if (shown && !broken) shown->Get<Skeleton>()->Play(on ? "idle-wing" : "idle", {.loop = true, .mix = 0.3f});
  Switch(superEff, on && !broken);
}

void ShipModel::EndSuper() {
  SetSuper(false);
  if (superEndFX && !broken) Spawn(*superEndFX, {.parent = object, .position = Vec3{}});
}

// --- What is done to it ---

void ShipModel::Flash() { flash = 1; }
// The assignment inside the call stores the state as well, so that Restore can switch the effect
// on again.
void ShipModel::Freeze(bool on) { Switch(iceEff, frozen = on); }
void ShipModel::Poison(bool on) { Switch(poisonEff, poisoned = on); }

// Leaves frozen and poisoned as they are and hides only their effects.
void ShipModel::Break() {
  broken = true;
  for (const auto& effect : {superEff, iceEff, poisonEff}) Switch(effect, false);
  if (!shown) return;
  Skeleton& skeleton = *shown->Get<Skeleton>();
  // Clears the lean and recoil tracks, which would otherwise play over the death.
  skeleton.ClearAll();
  skeleton.flash = skeleton.freeze = 0;
  skeleton.Play("die", {.mix = 0});
  for (engine::Effect* trail : shown->object->AllBelow<engine::Effect>()) trail->Stop();
  After(skeleton.Length("die"), &ShipModel::Hide);
}
void ShipModel::Hide() {
  if (broken) shown->object->SetActive(false);
}

void ShipModel::Restore() {
  // Has to come first: SetSuper plays nothing while this is set.
  broken = false;
  Switch(iceEff, frozen);
  Switch(poisonEff, poisoned);
  if (!shown) return SetSuper(attack->super);
  // A revival during the death animation would otherwise leave the hiding still to come.
  Cancel(&ShipModel::Hide);
  shown->Get<Skeleton>()->ClearAll();
  Show(shownType);
  for (engine::Effect* trail : shown->object->AllBelow<engine::Effect>()) trail->Play();
  Tween(shown->object).ScaleTo(1, 0.5f).From(Vec3{0.2f, 0.2f, 1}).Ease(Ease::OutBack);
}

}  // namespace game
