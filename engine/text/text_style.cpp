/*
 * Loads each style from its JSON file when it is first asked for and keeps it by name for later
 * calls.
 */
#include "engine/text/text_style.h"

#include "engine/asset/kind.h"
#include "engine/file/files.h"
#include "engine/object/game.h"
#include "engine/value/log.h"

namespace engine {

DESCRIBE(TextStyle, size, bold, lineSpacing, outline, outlineColor, shadowColor, shadowOffset, shadowSoftness,
         icons);

static const AssetCheck check("text_styles/", [](const AssetFile& file) { TextStyles::Find(file.key); });

const TextStyle& TextStyles::Find(Name name) {
  static const TextStyle plain;
  if (name.Empty()) return plain;
  TextStyles& all = Exists() ? Get() : App().Add<TextStyles>();
  // The map owns pointers, so a style stays at its address while others are added, and references
  // handed out earlier remain good.
  std::unique_ptr<TextStyle>& style = all.styles[name.Text()];
  if (style) return *style;
  // The default style is stored before the file is read, so after a failure later calls find this
  // entry and neither read nor log again.
  style = std::make_unique<TextStyle>();
  const std::string path = App().options.assets + "/text_styles/" + name.Text() + ".json";
  try {
    const std::optional<std::string> text = ReadFile(path);
    if (!text) throw std::runtime_error("there is no " + path);
    Reading reading;
    Value<TextStyle>::Read(*style, Json::Parse(*text, path), reading);
  } catch (const std::exception& e) {
    LogError("the text style '" + name.Text() + "' can't be read: " + e.what());
  }
  return *style;
}

}  // namespace engine
