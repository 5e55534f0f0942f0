// More of KtGlobalExtendsionMethod, for vectors, texts, pictures, effects and lines: for code outside this
// repository. The game calls none of it.
#pragma once

#include "engine/draw/texture.h"
#include "engine/ui/label.h"
#include "game/core/util/effects.h"

namespace game::KtGlobalExtendsionMethod {

inline Vec2 ToVec2(Vec3 v) { return v.XY(); }
inline Vec3 ToVec3(Vec2 v) { return v; }
inline Vec3 ResetZAxis(Vec3 v) { return v.XY(); }

// Sets a localized text; the label follows later language changes.
template <class... With>
void TextLocalize(engine::Label& label, const std::string& key, const With&... with) {
  label.SetText(engine::Wording::Key(key, with...));
}
// A picture of the whole texture, its pivot in the middle. nullptr for a null texture.
inline const engine::Picture* ToSprite(engine::Name name, std::unique_ptr<engine::Texture> texture) {
  return texture ? &engine::Pictures::Add(name, std::move(texture)) : nullptr;
}

// For the emitters on the effect's own object; `withChildren` also for the active ones below it.
void SetLoopPS(Effect& effect, bool isLoop, bool withChildren = false);
void SetDuration(Effect& effect, float seconds, bool withChildren = false);
void SetStartTimelife(Effect& effect, float seconds, bool withChildren = false);
void PlayPSs(const std::vector<engine::Ref<Effect>>& effects);  // each without its children
void SetWidthLRByTime(engine::Line& line, float newWidth, float duration,
                      engine::Ease ease = engine::Ease::Linear, float delay = 0);

}  // namespace game::KtGlobalExtendsionMethod
