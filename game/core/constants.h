// Values that many rooms share: times, colors, layers. What belongs to one room stands in that room.
#pragma once

#include <string>

#include "engine/math/vec.h"
#include "engine/object/layers.h"

namespace game {

using engine::Color;
using engine::Vec3;

constexpr Color Bytes(int r, int g, int b) { return {r / 255.f, g / 255.f, b / 255.f}; }

namespace Const {

inline constexpr Color colorTalentLineDeActive{0.4f, 0.4f, 0.4f};
inline constexpr Color colorTalentSubLinePartActive = Bytes(183, 183, 183);
inline constexpr Color colorTalentMainLinePartActive = Bytes(183, 183, 183);
inline constexpr Color colorTalentSubLineActive = Bytes(54, 193, 90);
inline constexpr Color colorBgTranferentPart{1, 1, 1, 0.01f};
inline constexpr float timeUIScale = 0.15f;  // seconds in which parts grow and shrink
inline constexpr float timeUIAppearFade = 0.15f;
inline constexpr float timeUIWait = 0.05f;
inline constexpr int EnergyMax = 100;
inline constexpr const char timeParseFormat[] = "yyyyMMddHHmmss";  // all stored dates
inline std::string CONGRATULATION = "CONGRATULATION";  // LocalizeManager keeps it in the player's language
inline constexpr Vec3 uiScaleNormal{1, 1, 1};
inline constexpr Vec3 uiScale90{0.9f, 0.9f, 1};

}  // namespace Const

namespace KtCommonDatas {

inline constexpr Vec3 HalfVector{0.5f, 0.5f, 0.5f}, HalfUpVector{0, 0.5f, 0};
inline constexpr Color ZeroColor{0, 0, 0, 0}, WhiteAlphaZeroColor{1, 1, 1, 0},
    WhiteAlphaHalfColor{1, 1, 1, 0.5f};
inline constexpr int MAX_LEVEL_CLAIM = 80;  // the campaign's last level

}  // namespace KtCommonDatas

// The layers of battles, as assets/layers.json names them.
namespace Layers {
inline constexpr const char Enemy[] = "Enemy", EnemyBullet[] = "EnemyBullet", Player[] = "Player",
                            PlayerBullet[] = "PlayerBullet", ShieldEnemy[] = "ShieldEnemy";
inline engine::LayerMask EnemyPhysic() { return engine::LayerMask::Of(Enemy); }
inline engine::LayerMask PlayerPhysic() { return engine::LayerMask::Of(Player); }
inline engine::LayerMask EnemyShieldPhysic() { return engine::LayerMask::Of(ShieldEnemy); }
inline engine::LayerMask EnemyAndTrapMask() { return engine::LayerMask::Of(Enemy, ShieldEnemy); }
inline engine::LayerMask EnemyAndTrapAndEBulletMask() {
  return engine::LayerMask::Of(Enemy, ShieldEnemy, EnemyBullet);
}
}  // namespace Layers

// Properties of materials.
namespace KtShaderID {
inline constexpr const char MainTex[] = "_MainTex", MainTexture[] = "_MainTexture", Color[] = "_Color",
                            EmissionColor[] = "_EmissionColor", FillColor[] = "_FillColor",
                            AdditiveColor[] = "_AdditiveColor", Black[] = "_Black", Amount[] = "_Amount",
                            EffectAmount[] = "_EffectAmount", Alpha[] = "_Alpha", HSVShift[] = "_HueShift",
                            Saturation[] = "_Saturation", Brightness[] = "_Brightness",
                            Opacity[] = "_Opacity", SpeedY[] = "_SpeedY", GrayPhase[] = "_GrayPhase",
                            Freeze[] = "_Freeze";
}  // namespace KtShaderID

// Names of sounds and of stored numbers.
namespace GAMESTATE {
inline constexpr const char SOUND_CLICK[] = "ClickButtonMachine", SOUND_UPGRADE[] = "Upgrade",
                            MUSIC_MENU1[] = "Menu1", MUSIC_MENU2[] = "Menu2",
                            FIRST_BUY_INAPP[] = "FirstBuyInapp";
inline constexpr bool isUseDataDecode = false;  // true: stored numbers are not obfuscated
}  // namespace GAMESTATE

}  // namespace game
