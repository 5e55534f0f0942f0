/*
 * Plays downloads by the clock without moving any bytes. Fetch hands out a shared Download, and
 * Tick works out its progress from the real time passed and the label's script until it succeeds
 * or fails. Labels that succeeded are stored in the save, and Pending reads that list to tell what
 * is left.
 */
#include "engine/asset/downloads.h"

#include "engine/asset/kind.h"
#include "engine/file/load_checked.h"
#include "engine/object/class_info.h"
#include "engine/object/game.h"

namespace engine {

using Script = Downloads::Script;
DESCRIBE_AS("DownloadScript", Script, bytes, seconds, fails);

namespace {

OrderedMap<std::string, Script> ReadScripts(const Json& json) {
  OrderedMap<std::string, Script> scripts;
  Reading reading;
  Value<OrderedMap<std::string, Script>>::Read(scripts, json, reading);
  return scripts;
}

const AssetCheck check("downloads.json", [](const AssetFile& file) { ReadScripts(file.Parse()); });

}  // namespace

Downloads::Downloads() : save("", {{"downloads", 1}}) {
  const std::string path = App().options.assets + "/downloads.json";
  if (const std::optional<std::string> text = ReadFile(path)) scripts = ReadScripts(Json::Parse(*text, path));
  LoadChecked(save, [this](const Save::Parts& parts) { finished = parts.Find("downloads")->data.Items(); });
  App().On(Phase::HandOver, {this, &Downloads::Tick});
}

Downloads& Downloads::Made() { return Exists() ? Get() : App().Add<Downloads>(); }

int64_t Downloads::Pending(const std::string& label) const {
  const Script* script = scripts.Find(label);
  if (!script) return -1;
  const Json::List& here = finished.Items();
  return std::find(here.begin(), here.end(), Json(label)) == here.end() ? script->bytes : 0;
}

std::shared_ptr<const Download> Downloads::Fetch(const std::string& label) {
  for (const Running& one : running) {
    if (one.download->label == label) return one.download;
  }
  Running one{std::make_shared<Download>(), Pledge(), Time().realTime};
  one.download->label = label;
  // An unknown label's -1 becomes 0. The caller still gets a Download, and the next Tick gives it
  // the failure.
  one.download->bytes = std::max<int64_t>(Pending(label), 0);
  one.download->done = one.pledge.Get();
  running.push_back(std::move(one));
  return running.back().download;
}

void Downloads::Forget() {
  finished = Json::List();
  save.Store({{"downloads", finished}});
}

void Downloads::Tick() {
  std::vector<Running> ended;
  for (Running& one : running) {
    Download& download = *one.download;
    Script* script = scripts.Find(download.label);
    const double passed = Time().realTime - one.began;
    if (!script) {
      download.failure = "there is nothing called '" + download.label + "' to download";
    } else if (download.bytes == 0 || passed >= script->seconds) {
      download.progress = 1;
    } else {
      download.progress = static_cast<float>(passed / script->seconds);
    }
    // With 6 seconds and 1 failure, the first tick at 3 seconds or later breaks off and uses up
    // the failure, so the next Fetch can succeed. This holds even if a long frame jumped to the
    // end. Complete labels have 0 bytes and can't fail.
    if (script && script->fails > 0 && download.progress >= 0.5f && download.bytes > 0) {
      --script->fails;
      download.progress = 0.5f;
      download.failure = "the connection broke off";
    }
    if (download.progress == 1 || !download.failure.empty()) ended.push_back(std::move(one));
  }
  // Moving an entry out left its pointer null, which marks it here. Ended downloads leave
  // `running` before their pledges end, so a Fetch made in response starts a new attempt.
  std::erase_if(running, [](const Running& one) { return one.download == nullptr; });
  for (Running& one : ended) {
    const bool here = one.download->failure.empty();
    // Downloads with 0 bytes are skipped, or a label that was already complete would enter the
    // list twice. Storing comes before End, so whoever waits finds nothing pending.
    if (here && one.download->bytes > 0) {
      finished.Add(one.download->label);
      save.Store({{"downloads", finished}});
    }
    one.pledge.End(here);
  }
}

}  // namespace engine
