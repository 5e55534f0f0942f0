// Whether a fight has left anything behind: what is at work before and after it must be the same.
#pragma once

#include <set>

#include "engine/collision/collider.h"
#include "engine/draw/drawer.h"
#include "engine/object/world.h"
#include "engine/particles/particle_emitter.h"

// What collides, is drawn or gives off particles, but for what `leftOut` names.
inline std::set<std::string> AtWork(bool (*leftOut)(engine::Component&) = nullptr) {
  std::set<std::string> found;
  for (engine::Component* one : engine::Objects().FindAll<engine::Component>()) {
    const auto* emitter = one->As<engine::ParticleEmitter>();
    const bool works =
        emitter ? emitter->Emitting() : one->As<engine::Drawer>() || one->As<engine::Collider>();
    if (works && one->On() && !(leftOut && leftOut(*one))) found.insert(one->Describe());
  }
  return found;
}
