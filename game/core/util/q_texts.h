// The chapter mode's small helpers for texts: dates as its saves hold them, random names, and whether there
// is a network.
#pragma once

#include "engine/platform/device.h"
#include "game/core/util/random_utility.h"

namespace game {

namespace QExtension {
inline constexpr const char kDate[] = "dd/MM/yyyy HH:mm:ss";
inline std::string DateToString(engine::DateTime date) { return date.Text(kDate); }
}  // namespace QExtension

namespace QUtil {
// Minutes and seconds: "07", "45".
inline std::array<std::string, 2> GetStringMS(std::array<int, 2> parts) {
  const auto text = [](int value) { return (value < 10 ? "0" : "") + std::to_string(value); };
  return {text(parts[0]), text(parts[1])};
}
}  // namespace QUtil

namespace QString {
inline std::string GenerateRandomString(int length) {
  static constexpr std::string_view kLetters =
      "QWERTYUIOPASDFGHJKLZXCVBNM1234567890qwertyuiopasdfghjklzxcvbnm!@#";
  std::string text;
  for (int i = 0; i < length; ++i) text += kLetters[Rules().Below(static_cast<int>(kLetters.size()))];
  return text;
}
}  // namespace QString

namespace QNet {
inline bool isConnected() { return engine::Device::Get().Online(); }
}  // namespace QNet

}  // namespace game
