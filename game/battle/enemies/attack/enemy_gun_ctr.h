// A gun that an animation fires: its events call StartShot and SetAnim.
#pragma once

#include "engine/clip/clip_player.h"
#include "game/battle/bullets/patterns/stream_shots.h"

namespace game {

class EnemyGunCtr : public Component {
 public:
  Ref<ZedoLinearShot> zizShot;
  Ref<engine::ClipPlayer> anim;
  void SetAnim(int index) { anim->SetInt("Attack", index); }
  void StartShot() { zizShot->Shot(); }
};

}  // namespace game
