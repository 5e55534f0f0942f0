// Files: shipped files are read from any path; files that the game writes are in the player's data folder.
//
//   Files::Get().Write("replay.json", bytes);        returns at once; a background thread writes
//   const bool kept = co_await Files::Get().Write(...);      true when it is on the disk for sure
//   Files::Get().Finish();                           before a pause, a purchase, the end
//
// A later write of the same file replaces one that is still queued. For crash-safe saves see save.h.
#pragma once

#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/event/event.h"
#include "engine/file/writer.h"
#include "engine/time/routine.h"

namespace engine {

std::optional<std::string> ReadFile(const std::string& path);
bool FileExists(const std::string& path);

class Files : public Service<Files> {
 public:
  // Without a folder all that is written is kept in memory until the game ends.
  explicit Files(std::string folder = {});
  ~Files() override;  // flushes pending writes first

  // Names are relative to the data folder. Reading sees what is still being written.
  std::optional<std::string> Read(const std::string& name) const;
  bool Exists(const std::string& name) const { return Read(name).has_value(); }
  Outcome Write(const std::string& name, std::string bytes) { return Ask({{name, std::move(bytes)}}, false); }
  Outcome Remove(const std::string& name) { return Ask({{name, std::nullopt}}, false); }
  // Writes several files as one consistent set, see WriteFileSet.
  Outcome WriteSet(std::vector<NamedBytes> files) { return Ask(std::move(files), true); }
  // The names of all files in a folder and those below it, sorted.
  std::vector<std::string> AllIn(const std::string& subfolder);
  // Renames synchronously; false if there is no such file.
  bool Move(const std::string& from, const std::string& to);

  // Blocks until all writes are on the disk. False if a write has failed since the last call.
  bool Finish();

  Event<std::string> failed;   // a write did not succeed, and why
  Event<std::string> damaged;  // a save could not be read and was set aside; its file and why

  const std::string& Folder() const { return folder; }
  // Completes the Outcomes of writes that are due. Called once a tick, on the main thread.
  void Deliver();

 private:
  struct Result {
    bool done = false;
    std::string failure;
  };
  struct Job {
    std::vector<NamedBytes> files;
    bool isSet;
    std::vector<std::shared_ptr<Result>> results;  // of this and of those it replaced
  };
  struct Request {
    int64_t due;  // the tick at which it ends
    std::shared_ptr<Result> result;
    Pledge pledge;
  };

  Outcome Ask(std::vector<NamedBytes> files, bool isSet);
  void WriteAll();
  std::string Do(const Job& job) const;

  const std::string folder;
  std::deque<Request> requests;

  mutable std::mutex lock;  // guards what follows
  std::condition_variable changed;
  std::deque<Job> waiting;
  const Job* writing = nullptr;
  std::map<std::string, std::string> memory;  // without a folder
  int failures = 0;
  bool ending = false;
  std::thread thread;
};

}  // namespace engine
