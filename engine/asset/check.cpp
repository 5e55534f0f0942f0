/*
 * Reads the regular files below the assets folder, each by the rule that fits it best, and gathers
 * the mistakes instead of stopping at the first. CheckAssets lists and sorts the files; CheckFile
 * picks a registered check or an asset kind for one file and cuts its key to what that rule
 * expects. Thrown errors, noted JsonMistakes and error lines in the log end up in one list, from
 * which repeats are dropped.
 */
#include "engine/asset/check.h"

#include <filesystem>

#include "engine/asset/assets.h"
#include "engine/file/files.h"
#include "engine/object/game.h"
#include "engine/value/log.h"

namespace engine {
namespace {

bool checking = false;

// Its root is made but never wakes. Mistakes that it inherits are told with the template that has them.
void CheckTemplate(const std::string& key) {
  Templates& templates = Templates::Get();
  templates.Build("checked", templates.Resolved(key));
}

void CheckTemplateFile(const AssetFile& file) {
  const Json json = file.Parse();
  CheckTemplate(file.key);
  const Json* variants = json.Find("variants");
  if (!variants) return;
  // Each variant is built like a template of its own: "hard" in templates/enemies/stinger.json is
  // checked as "enemies/stinger#hard".
  for (const auto& [name, variant] : variants->Members()) {
    JsonMistakes::Gather([&, &name = name] { CheckTemplate(file.key + "#" + name); });
  }
}

const AssetCheck templateCheck("templates/", CheckTemplateFile);
const AssetCheck scenes("scenes/", [](const AssetFile& file) {
  Templates::Get().Build("checked", Templates::Get().ResolvedScene(file.key));
});
const AssetCheck layers("layers.json", [](const AssetFile& file) { Layers(file.path).Count(); });

// The most exact rule that knows the file: a check for its place, else the kind of its folder, else JSON is
// JSON.
void CheckFile(AssetFile file) {
  const AssetCheck::Entry* check = nullptr;
  for (const AssetCheck::Entry& entry : AssetCheck::All()) {
    if (file.key.starts_with(entry.start) && (!check || entry.start.size() > check->start.size()))
      check = &entry;
  }
  const AnyAssetKind* kind = nullptr;
  for (const AnyAssetKind* one : AnyAssetKind::All()) {
    // The slash keeps the folder "config" from claiming "configs/a.json". Kinds without a folder
    // never fit here.
    const bool fits =
        !one->folder.empty() && file.key.starts_with(one->folder + "/") && file.key.ends_with(one->ending);
    if (fits && (!kind || one->folder.size() > kind->folder.size())) kind = one;
  }
  const std::string below = file.key;
  // Cuts from the copy in `below`: "config/ships/aurora.json" with 7 and 5 gives "ships/aurora".
  // The path stays whole, since Parse needs it.
  const auto cutKey = [&](size_t start, size_t ending) {
    file.key = below.substr(start, below.size() - start - ending);
  };
  if (check) {
    const size_t dot = below.rfind('.');
    // A start that is a whole file name stays in the key, so "layers.json" becomes "layers".
    cutKey(check->start.ends_with('/') ? check->start.size() : 0, dot == below.npos ? 0 : below.size() - dot);
    check->check(file);
  } else if (kind) {
    cutKey(kind->folder.size() + 1, kind->ending.size());
    // A kind may have just one of the two steps. Without a read step, finish gets null.
    const AnyAssetKind::Any read = kind->read ? kind->read(file) : nullptr;
    if (kind->finish) kind->finish(file.key, read);
  } else if (below.ends_with(".json")) {
    file.Parse();
  }
}

}  // namespace

bool CheckingAssets() { return checking; }

std::vector<std::string> CheckAssets() {
  checking = true;
  const std::string root = App().options.assets;
  std::vector<std::string> files;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(root)) {
    if (entry.is_regular_file()) files.push_back(entry.path().lexically_relative(root).generic_string());
  }
  // Directories are walked in no fixed order; sorting keeps the report the same from run to run.
  std::sort(files.begin(), files.end());
  JsonMistakes mistakes;
  for (const std::string& file : files) {
    const LogCapture log;  // some rooms tell a mistake in a line and go on
    try {
      CheckFile({file, root + "/" + file, ReadFile(root + "/" + file).value_or("")});
    } catch (const JsonError& e) {
      mistakes.all.push_back(e.what());
    } catch (const std::exception& e) {
      mistakes.all.push_back(root + "/" + file + ": " + e.what());
    }
    for (const LogCapture::Line& line : log.Lines()) {
      if (line.level == LogLevel::Error) mistakes.all.push_back(line.text);
    }
  }
  checking = false;
  std::vector<std::string> once;  // what several inherit is one mistake
  for (std::string& mistake : mistakes.all) {
    // The first of several equal mistakes stays, which keeps the order of the files.
    if (std::find(once.begin(), once.end(), mistake) == once.end()) once.push_back(std::move(mistake));
  }
  return once;
}

}  // namespace engine
