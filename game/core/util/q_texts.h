// The chapter mode's small helpers for texts: dates as its saves hold them, random names, and whether there
// is a network.
#pragma once

#include "engine/platform/device.h"
#include "game/core/util/random_utility.h"

namespace game {

namespace QExtension {
inline constexpr const char kDate[] = "dd/MM/yyyy HH:mm:ss";
inline std::string DateToString(engine::DateTime date) { return date.Text(kDate); }
// Throws std::invalid_argument for a text of another form.
inline engine::DateTime StringToDate(const std::string& text) {
  const std::optional<engine::DateTime> date = engine::DateTime::Parse(text, kDate);
  if (!date) throw std::invalid_argument("'" + text + "' is no date like 31/01/2026 23:59:59");
  return *date;
}
// A random element of a list that is not empty.
template <class List>
auto& RandomInside(List& list) {
  return Rules().Pick(list);
}
}  // namespace QExtension

namespace QUtil {
// Minutes and seconds: "07", "45".
inline std::array<std::string, 2> GetStringMS(std::array<int, 2> parts) {
  const auto text = [](int value) { return (value < 10 ? "0" : "") + std::to_string(value); };
  return {text(parts[0]), text(parts[1])};
}
}  // namespace QUtil

namespace QEnum {
template <class E>
E RandomInside() {
  return EnumUtil::RandomInsideEnum<E>();
}
}  // namespace QEnum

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

namespace ObjectExtension {
// Through JSON, so only what is described is copied.
template <class T>
T DeserializeObject(const std::string& text) {
  return engine::ReadAs<T>(engine::Json::Parse(text));
}
template <class T>
T DeepClone(const T& from) {
  return engine::ReadAs<T>(engine::ToJson(from));
}
}  // namespace ObjectExtension

}  // namespace game
