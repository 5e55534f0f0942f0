// Simulated downloads of extra content, by label. All files ship with the game; assets/downloads.json gives
// each label's size, duration and failures, so that download screens can be tested:
//
//   { "Chapter2": { "bytes": 26214400, "seconds": 4 },
//     "Chapter3": { "bytes": 31457280, "seconds": 6, "fails": 1 } }
//
//   const std::shared_ptr<const Download> download = Fetch("Chapter2");
//   while (!download->Ended()) ...download->progress...
#pragma once

#include "engine/file/save.h"

namespace engine {

struct Download {
  std::string label;
  int64_t bytes = 0;    // total size
  float progress = 0;   // 0 to 1
  std::string failure;  // empty while all goes well
  Outcome done;         // true: the download succeeded

  bool Ended() const { return done.Ended(); }
};

class Downloads : public Service<Downloads> {
 public:
  Downloads();
  static Downloads& Made();  // the game's instance, created on first use

  // Bytes left to download: 0 if complete, -1 if unknown, as with an unknown label.
  int64_t Pending(const std::string& label) const;
  // Returns the running download if there is one. A label that is already complete ends at the next tick.
  std::shared_ptr<const Download> Fetch(const std::string& label);
  void Forget();  // marks every label as not downloaded

  // A label's simulated size, duration and failures.
  struct Script {
    int64_t bytes = 0;
    float seconds = 1;
    int fails = 0;  // this many attempts fail half-way
  };
  void Set(const std::string& label, Script script) { scripts[label] = script; }

 private:
  struct Running {
    std::shared_ptr<Download> download;
    Pledge pledge;
    double began;
  };
  void Tick();

  OrderedMap<std::string, Script> scripts;
  Json finished = Json::List();  // labels
  Save save;
  std::vector<Running> running;
};

inline int64_t PendingBytes(const std::string& label) { return Downloads::Made().Pending(label); }
inline std::shared_ptr<const Download> Fetch(const std::string& label) {
  return Downloads::Made().Fetch(label);
}

}  // namespace engine
