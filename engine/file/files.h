// Files: shipped files are read from any path; files that the game writes are in the player's data folder.
//
//   Files::Get().Write("replay.json", bytes);    returns at once; a background thread writes
//   const Files::Together set;                   what is written until it ends reaches the disk as one
//   Files::Get().Finish();                       before a pause, the end
//
// What can't be written, because the disk is full for instance, stays due: it can be read, a later write of
// the same file takes its place, and it is tried again every few seconds, by Finish() and at the end. So
// nobody needs to write anything again. For crash-safe saves see save.h.
//
// A data folder belongs to one game at a time. A file in it that can't be read ends the program as a kill
// would: a game that took it for none would write over it.
#pragma once

#include <chrono>
#include <condition_variable>
#include <list>
#include <mutex>
#include <thread>

#include "engine/event/event.h"
#include "engine/file/writer.h"
#include "engine/time/routine.h"

namespace engine {

// nullopt if there is no such file. Throws if there is one that can't be read.
std::optional<std::string> ReadFile(const std::string& path);
bool FileExists(const std::string& path);

class Files : public Service<Files> {
 public:
  // Without a folder all that is written is kept in memory until the game ends. Throws if another game has
  // the folder, or if it can't be written.
  explicit Files(std::string folder = {});
  ~Files() override;  // tries once to write what is due

  // Names are relative to the data folder. Reading sees what is still being written.
  std::optional<std::string> Read(const std::string& name) const;
  bool Exists(const std::string& name) const { return Read(name).has_value(); }
  // The outcome comes once it is on the disk, however long that takes. Who tells a server of it waits for
  // that: a killed game would not know what the server does.
  Outcome Write(const std::string& name, std::string bytes) { return Ask({{name, std::move(bytes)}}); }
  Outcome Remove(const std::string& name) { return Ask({{name, std::nullopt}}); }
  // The outcome of this file's last write. It has ended if nothing of it is due.
  Outcome Stored(const std::string& name);
  // Several files as one set. Each keeps its previous version as NAME.old.
  Outcome WriteSet(std::vector<NamedBytes> files);
  // The names of all files in a folder and those below it, sorted.
  std::vector<std::string> AllIn(const std::string& subfolder);
  // Renames synchronously; false if there is no such file.
  bool Move(const std::string& from, const std::string& to);

  // All that is written while one exists joins one set, of which the disk has all or none: a price and its
  // goods, for instance.
  class Together {
   public:
    Together() { ++Get().together; }
    ~Together() { Get().CloseSet(); }
    Together(const Together&) = delete;
  };

  Event<> closing;  // a set is about to end: who gathers changes writes them now

  // Blocks until all has been tried once more. False if some of it is still not on the disk.
  bool Finish();

  // Something can't be written now: it is lost if the game ends before there is room.
  bool IsStuck() const { return isStuck; }
  std::vector<std::string> damaged;  // saves that were set aside, until somebody has told the player

  const std::string& Folder() const { return folder; }
  // Completes the Outcomes of writes that are due. Called once a tick, on the main thread.
  void Deliver();

 private:
  // Requests that share a file are one job, in which the latest bytes of each file win. One that is fixed
  // already does not take up others: they wait for it.
  struct Job {
    std::vector<NamedBytes> files;
    std::vector<std::shared_ptr<bool>> onDisk;  // of all the requests in it
    bool isOpen = false;                        // a Together still exists
    bool isWriting = false;
    bool isPrepared = false;  // it only has to take its places: see PrepareSet
    int failedIn = 0;         // the round in which it failed last; 0: it has not failed
    std::string list = {};

    bool IsFixed() const { return isWriting || isPrepared; }
    const NamedBytes* Find(const std::string& name) const;
    bool SharesFileWith(const Job& other) const;
    void Override(Job older);
  };
  struct Request {
    int64_t due;  // the tick at which it ends at the earliest
    std::shared_ptr<bool> onDisk;
    Pledge pledge;
  };

  Outcome Ask(std::vector<NamedBytes> files);
  Outcome Await(std::shared_ptr<bool> onDisk);
  const Job* LastJobOf(const std::string& name) const;
  void CloseSet();
  void Put(Job job, bool isOlder = false);
  bool IsNext(const Job& job) const;
  bool IsBusy() const;
  void BeginRound();
  void Settle();  // Finish without what has failed before, which would only cost time
  void WriteAll();
  void TryToWrite(std::list<Job>::iterator job, std::unique_lock<std::mutex>& guard);

  const std::string folder;
  std::shared_ptr<void> folderLock;
  std::deque<Request> requests;
  int together = 0;
  bool isStuck = false;

  mutable std::mutex lock;  // guards what follows
  std::condition_variable changed;
  std::list<Job> jobs;
  std::map<std::string, std::string> memory;  // without a folder
  int round = 1;                              // each job is tried once in a round
  std::chrono::steady_clock::time_point lastRound;
  std::string lastFailure;
  int lastList = 0;
  bool ending = false;
  std::thread thread;
};

}  // namespace engine
