// Downloads: what comes after the game itself, by label. The files are all here; assets/downloads.json says
// how it is to fetch them, so that screens for it can be tried:
//
//   { "Chapter2": { "bytes": 26214400, "seconds": 4 }, "Chapter3": { "bytes": 31457280, "seconds": 6,
//   "fails": 1 } }
//
//   const std::shared_ptr<const Download> download = Fetch("Chapter2");
//   while (!download->Ended()) ...download->progress...
#pragma once

#include "engine/file/save.h"

namespace engine {

struct Download {
  std::string label;
  int64_t bytes = 0;    // of all
  float progress = 0;   // to 1
  std::string failure;  // empty while all goes well
  Outcome done;         // true: it is here

  bool Ended() const { return done.Ended(); }
};

class Downloads : public Service<Downloads> {
 public:
  Downloads();
  static Downloads& Made();  // the game's own, made when first asked for

  // Bytes that are still to come: 0 if it is all here, -1 if nobody can tell, as with an unknown label.
  int64_t Pending(const std::string& label) const;
  // One that runs already is joined, one that is here ends at the next tick.
  std::shared_ptr<const Download> Fetch(const std::string& label);
  void Forget();  // all are to be fetched again

  // How a label behaves from now on.
  struct Script {
    int64_t bytes = 0;
    float seconds = 1;
    int fails = 0;  // so many times it breaks off half-way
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
