/*
 * Flies one path file after another. Start has its object kept across scenes and loads the
 * training scene; each FlyNextPath then replaces the earlier flyer with a new clone and fills its
 * mover through SetPathMovementData, which reads the file's keys by way of LegacyPathReader. Leave
 * ends the tool and goes back to the gallery.
 */
#include "game/devtools/levels/level_tool_manager.h"

#include "engine/value/text.h"
#include "game/app/scene_names.h"

namespace game::devtools {

using namespace engine;

namespace {

// In a legacy path a value may be a string, a number or a boolean: its text counts.
class LegacyPathReader {
 public:
  explicit LegacyPathReader(const Json& path) : path(path) {}

  // Parses the value's text by the type that is asked for, so a quoted "3" and a bare 3 give the
  // same int. A bool has to read true or false, in upper or lower case; a 1 is refused.
  template <class T>
  T Required(const std::string& key) const {
    const Json& value = path.At(key);
    const std::string text = value.IsText() ? value.Text() : value.Write();
    if constexpr (std::is_same_v<T, bool>) {
      if (Lower(text) == "true" || Lower(text) == "false") return Lower(text) == "true";
    } else if constexpr (std::is_same_v<T, int>) {
      if (const auto number = ParseInt(text)) return *number;
    } else {
      if (const auto number = ParseNumber(text)) return static_cast<T>(*number);
    }
    // Each branch above returns when it succeeds, so only a value that can't be parsed gets here.
    throw std::invalid_argument("the path's \"" + key + "\" can't be " + text);
  }
  template <class T>
  void Required(const std::string& key, T& field) const {
    field = Required<T>(key);
  }
  // A missing key leaves the field as it was, but a key that is there with a bad value still
  // throws.
  template <class T>
  void Optional(const std::string& key, T& field) const {
    if (Has(key)) Required(key, field);
  }

  bool Has(const std::string& key) const { return path.Find(key) != nullptr; }
  size_t Count(const std::string& key) const {
    const int count = Required<int>(key);
    // Checked before the conversion to size_t, where -1 would become a huge count.
    if (count < 0) throw std::invalid_argument("the path's \"" + key + "\" is negative");
    return count;
  }
  // The suffix completes both keys: "0" reads x0 and y0, "V21" reads xV21 and yV21.
  Vec3 Point(const std::string& suffix) const {
    return {Required<float>("x" + suffix), Required<float>("y" + suffix)};
  }

 private:
  // Only a reference: the JSON has to outlive the reader.
  const Json& path;
};

}  // namespace

void LevelToolManager::SetPathMovementData(const Json& path, EnemyTool::PathMovement& mover) {
  using enum WaypointFollower::PathType;
  const LegacyPathReader read(path);
  // Replaces the points of an earlier path. A total of 3 then requires x0, y0 and so on up to x2,
  // y2.
  mover.paths.assign(read.Count("totalPaths"), {});
  for (size_t k = 0; k < mover.paths.size(); ++k) mover.paths[k] = read.Point(std::to_string(k));
  read.Optional("jumpingEnd", mover.jumpingEnd);
  read.Optional("lookAt", mover.lookatPath);
  if (read.Has("offsetLookAt")) mover.offsetLookAt = static_cast<float>(read.Required<int>("offsetLookAt"));
  read.Required("durationMove", mover.durationMove);
  mover.delayTimeStart = mover.delayTimeStartFinal = read.Required<float>("delayTimeStart");
  read.Required("loopPath", mover.loopPath);
  mover.pt = read.Required<bool>("isCuver") ? CatmullRom : Linear;
  read.Required("hitToFly", mover.hitToFly);
  read.Required("durationHit", mover.jumpDuration);
  read.Required("jumpToChar", mover.jumpToChar);
  read.Required("delayJump", mover.delayJump);
  read.Required("moveToChar", mover.moveToChar);
  read.Required("durationMoveToChar", mover.timeMoveToChar);
  read.Required("newType", mover.newType);
  read.Optional("flyEndless", mover.flyEndless);

  read.Optional("isSquidMove", mover.isSquidMove);
  read.Optional("timeDelayMoveSquid", mover.timeDelayMoveSquid);
  read.Optional("durationSquidMove", mover.durationSquidMove);
  read.Optional("durationBetweentSquidMove", mover.durationBetweentSquidMove);
  read.Optional("isMoveRound", mover.isMoveRound);
  read.Optional("isLoopMoveAroud", mover.isLoopMoveAroud);
  read.Optional("delayStartMoveAround", mover.delayStartMoveAround);
  read.Optional("delayNextMoveAround", mover.delayNextMoveAround);
  read.Optional("nextSwad", mover.nextSwad);
  read.Optional("isSwapped", mover.isSwapped);

  read.Optional("isMoveType2", mover.isMoveType2);
  read.Optional("durationTransit", mover.durationTransit);
  read.Optional("durationMove2", mover.durationMove2);
  read.Optional("speedMove2", mover.speedMove2);
  read.Optional("durationNextPointV2", mover.durationNextPointV2);
  // Without a total the list keeps its size, and the loop below can still overwrite its points.
  if (read.Has("totalPathsV2")) mover.pathsV2.assign(read.Count("totalPathsV2"), {});
  for (size_t k = 0; k < mover.pathsV2.size(); ++k) {
    const std::string suffix = "V2" + std::to_string(k);
    // Unlike the first list, a point may be missing here and then stays as it is. Once its x is
    // there, its y is required.
    if (read.Has("x" + suffix)) mover.pathsV2[k] = read.Point(suffix);
  }

  read.Optional("isSwappedEnemy", mover.isSwapEnemy);
  read.Optional("idSwapp", mover.idSwapp);
  read.Optional("durationSwap", mover.durationSwap);
  if (read.Has("totalPointSwapp")) {
    // Read before the list is cleared, so a bad count leaves the old ids in place.
    const size_t count = read.Count("totalPointSwapp");
    mover.idOpenemy.clear();
    for (size_t k = 0; k < count; ++k)
      mover.idOpenemy.push_back(read.Required<int>("ID" + std::to_string(k)));
  }
  read.Optional("isTeleEnemy", mover.isTeleEnemy);
  read.Optional("timeBetwenMove", mover.timeBetwenMove);
  read.Optional("durationMoveTele", mover.durationMoveTele);
}

void LevelToolManager::Start() {
  App().scenes.Keep(*object);
  LoadTrainingScene();
}

void LevelToolManager::LoadTrainingScene() {
  ui->SetActive(true);
  KtSceneSystem::LoadScene("TrainningScene");
}

void LevelToolManager::FlyNextPath() {
  if (flying) Destroy(*flying);
  // Goes round the list: with three files the calls take 0, 1, 2 and 0 again. The counter moves on
  // before the file is parsed, so after a file that throws the next call takes the following one.
  const std::string& file = pathFiles.at(flown++ % pathFiles.size());
  headline->SetText(file);
  enemyPathData = Json::Parse(ReadFile(file).value_or(""), file);
  // Stays inactive until the mover has its data. If a key throws, the clone remains inactive and
  // the next call destroys it.
  flying = &Clone(*flyer, {.active = false});
  SetPathMovementData(enemyPathData, *flying->Get<EnemyTool::PathMovement>());
  flying->SetActive(true);
}

void LevelToolManager::Leave() {
  // Start had this object kept across scenes, so it must be destroyed here or it would stay on in
  // the gallery.
  Destroy(*object);
  KtSceneSystem::LoadScene("Gallery");
}
DESCRIBE(LevelToolManager, level, wave, ui, headline, flyer, pathFiles, FlyNextPath, Leave);

}  // namespace game::devtools
