/*
 * Keeps the game's files through a list of jobs: callers put bytes into jobs, one background
 * thread prepares each job as a set and then places it, and Deliver ends the outcomes for the
 * callers. A job that is being written or is prepared takes no more changes; newer bytes for its
 * files gather in another job, which waits for it. Reads look into the jobs before the disk, so a
 * caller sees its own writes at once. One condition variable wakes both the writer and those who
 * wait until it is idle. Without a folder, a map replaces jobs and thread.
 */
#include "engine/file/files.h"

#include <dirent.h>
#include <sys/file.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <set>

#include "engine/time/clock.h"
#include "engine/value/log.h"

namespace engine {
namespace {

constexpr int kWriteTicks = 4;  // with a manual clock every write takes so long, so that runs repeat
constexpr std::chrono::seconds kPause(3);  // before what has failed is tried again
constexpr char kLists[] = "sets/";

// The system takes the lock back however a game ends.
std::shared_ptr<void> LockFolder(const std::string& folder) {
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  // The lock belongs to this open directory, so it holds until the last copy of the returned
  // pointer goes and closedir runs.
  const std::shared_ptr<DIR> opened(opendir(folder.c_str()), &closedir);
  if (!error && (!opened || access(folder.c_str(), W_OK | X_OK) != 0))
    error = {errno, std::generic_category()};
  if (error) throw std::runtime_error("nothing can be saved in " + folder + ": " + error.message());
  if (flock(dirfd(opened.get()), LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
    throw std::runtime_error("the saves in " + folder + " are in use; --data DIR plays a second game");
  return opened;
}

}  // namespace

std::optional<std::string> ReadFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  // Other errors, such as missing rights, go on to the read below, which fails without reaching
  // the end and so throws.
  if (!file && (errno == ENOENT || errno == ENOTDIR)) return {};
  std::error_code unknown;
  if (std::filesystem::is_directory(path, unknown)) return {};
  const uintmax_t size = std::filesystem::file_size(path, unknown);
  std::string bytes(unknown ? 0 : size, '\0');
  // A file that has shrunk since its size was taken gives fewer bytes; that sets eof as well and
  // is no error.
  bytes.resize(file.read(bytes.data(), bytes.size()).gcount());
  if (file.fail() && !file.eof()) throw std::runtime_error(path + " can't be read: " + std::strerror(errno));
  return bytes.append(std::istreambuf_iterator<char>(file), {});  // a pipe tells no size
}

bool FileExists(const std::string& path) {
  std::error_code ignored;
  return std::filesystem::is_regular_file(path, ignored);
}

// What is left of sets that a killed game began to place is finished first, in the order of their numbers.
Files::Files(std::string folder) : folder(std::move(folder)) {
  if (this->folder.empty()) return;
  folderLock = LockFolder(this->folder);
  std::multimap<int, std::string> lists;
  std::error_code none;
  // A folder comes in no fixed order, and as text 10 would precede 9, so the map sorts by number.
  // New lists count on from the highest.
  for (const auto& entry : std::filesystem::directory_iterator(this->folder + "/" + kLists, none)) {
    const std::string name = entry.path().filename().string();
    if (!name.ends_with(".new")) lists.emplace(std::atoi(name.c_str()), kLists + name);
  }
  for (const auto& [number, list] : lists) {
    // No request waits for these jobs, so onDisk stays empty, and isPrepared makes the writer go
    // straight to placing.
    jobs.push_back({.files = ReadSetList(this->folder, list), .isPrepared = true, .list = list});
    lastList = number;
  }
  thread = std::thread([this] { WriteAll(); });
  Settle();
}

Files::~Files() {
  {
    const std::lock_guard guard(lock);
    ending = true;
    // Jobs that failed in the current round would be passed over; a new round gives them their
    // last try before the thread returns.
    BeginRound();
  }
  changed.notify_all();
  if (thread.joinable()) thread.join();
}

std::optional<std::string> Files::Read(const std::string& name) const {
  const std::lock_guard guard(lock);
  if (folder.empty()) {
    const auto found = memory.find(name);
    return found == memory.end() ? std::nullopt : std::optional(found->second);
  }
  // Null bytes here mean a removal that is still due, so the file counts as missing although the
  // disk may have it.
  if (const Job* last = LastJobOf(name)) return last->Find(name)->bytes;
  try {
    return ReadFile(folder + "/" + name);
  } catch (const std::exception& e) {
    LogError(e.what());
    // This skips all destructors, so nothing that is still due gets written.
    std::_Exit(1);
  }
}

Outcome Files::Stored(const std::string& name) {
  const std::lock_guard guard(lock);
  const Job* last = LastJobOf(name);
  const bool isDue = last && !last->onDisk.empty();  // else it is a set that a killed game has left prepared
  // Any flag of the job would do, since success sets them all together.
  return isDue ? Await(last->onDisk.back()) : Outcome();
}

// --- Jobs ---

const Files::Job* Files::LastJobOf(const std::string& name) const {
  const Job* last = nullptr;
  for (const Job& job : jobs) {
    // A job that is not fixed has the newest bytes even if it stands earlier. With a job for A
    // waiting and one for B being written, a write of A and B joins the first, which then precedes
    // the older B.
    if (job.Find(name) && (!last || !job.IsFixed() || last->IsFixed())) last = &job;
  }
  return last;
}

const NamedBytes* Files::Job::Find(const std::string& name) const {
  const auto found = std::ranges::find(files, name, &NamedBytes::name);
  return found == files.end() ? nullptr : &*found;
}

bool Files::Job::SharesFileWith(const Job& other) const {
  return std::ranges::any_of(files, [&](const NamedBytes& file) { return other.Find(file.name); });
}

// Takes up an older one: of the files that both have, its own count.
void Files::Job::Override(Job older) {
  for (NamedBytes& file : files) {
    const NamedBytes* before = older.Find(file.name);
    // The old version is kept only if both ask for it; a file that just one of them has keeps its
    // own setting.
    file.keepsOld &= !before || before->keepsOld;
  }
  std::erase_if(older.files, [this](const NamedBytes& file) { return Find(file.name); });
  files.insert(files.begin(), older.files.begin(), older.files.end());
  // The older requests end with this job, even if their bytes were replaced and never reach the
  // disk.
  onDisk.insert(onDisk.end(), older.onDisk.begin(), older.onDisk.end());
  isOpen |= older.isOpen;
  // A new write that joins a failed job thus waits for the next round too.
  failedIn = std::max(failedIn, older.failedIn);
}

Outcome Files::WriteSet(std::vector<NamedBytes> files) {
  for (NamedBytes& file : files) file.keepsOld = true;
  return Ask(std::move(files));
}

Outcome Files::Ask(std::vector<NamedBytes> files) {
  // In memory there is nothing to wait for, so the flag starts true and only the ticks delay the
  // outcome.
  const auto onDisk = std::make_shared<bool>(folder.empty());
  {
    const std::lock_guard guard(lock);
    if (!folder.empty()) {
      Put({.files = std::move(files), .onDisk = {onDisk}, .isOpen = together > 0});
    } else {
      for (NamedBytes& file : files) {
        if (file.bytes)
          memory[file.name] = std::move(*file.bytes);
        else
          memory.erase(file.name);
      }
    }
  }
  changed.notify_all();
  return Await(onDisk);
}

Outcome Files::Await(std::shared_ptr<bool> onDisk) {
  // Asked at tick 100, it ends at 104 or later. Ticks don't go down, so requests stay sorted by
  // due, on which Deliver relies. This takes no lock, as Stored calls it with the lock held.
  requests.push_back({(Clock::Exists() ? Time().tick : 0) + kWriteTicks, std::move(onDisk), Pledge()});
  return requests.back().pledge.Get();
}

// It becomes one with those that share a file with it. An older one has failed, and returns among newer ones.
void Files::Put(Job job, bool isOlder) {
  Job* place = nullptr;
  for (auto other = jobs.begin(); other != jobs.end();) {
    // One pass is enough: jobs that are not fixed never share a file with each other, and at most
    // one is open, so what is taken up can't tie the job to one already passed.
    const bool joins = (job.isOpen && other->isOpen) || job.SharesFileWith(*other);
    if (other->IsFixed() || !joins) {
      ++other;
      continue;
    }
    // Override must run on the newer of the two, so a returning older job changes places first.
    if (isOlder) std::swap(job, *other);
    job.Override(std::move(*other));
    if (place)
      other = jobs.erase(other);
    else
      place = &*other++;
  }
  if (place)
    *place = std::move(job);
  else
    jobs.push_back(std::move(job));
}

void Files::CloseSet() {
  // Raised before the count drops, so that what listeners write still joins the set. Only the
  // outermost Together does this.
  if (together == 1) closing.Raise();
  if (--together > 0) return;
  {
    const std::lock_guard guard(lock);
    for (Job& job : jobs) job.isOpen = false;
  }
  changed.notify_all();
}

// --- Writing ---

bool Files::IsNext(const Job& job) const {
  if (job.isOpen || job.isWriting || job.failedIn == round) return false;
  for (const Job& other : jobs) {
    // Without this, two prepared jobs with a common file would block each other forever. With
    // lists 7 and 8, 7 stops at itself and may go, while 8 meets 7 first and waits, even if 7 has
    // failed.
    if (&other == &job && job.isPrepared) break;  // of two that are prepared the earlier one goes first
    // If a newer job went first, placing the fixed one later would put old bytes over it.
    if (&other != &job && other.IsFixed() && other.SharesFileWith(job)) return false;
  }
  return true;
}

bool Files::IsBusy() const {
  // Open jobs, those that failed in this round and those that wait for them don't count, so a
  // waiter can't hang on a full disk.
  return std::ranges::any_of(jobs, [this](const Job& job) { return job.isWriting || IsNext(job); });
}

void Files::WriteAll() {
  std::unique_lock guard(lock);
  while (true) {
    const auto job = std::ranges::find_if(jobs, [this](const Job& one) { return IsNext(one); });
    if (job == jobs.end()) {
      changed.notify_all();
      // Reached only when no job can be tried, so ending still lets each one have its turn.
      if (ending) return;
      // Waking for no reason does no harm, since the loop looks at the jobs again. While something
      // has failed, the wait ends three seconds after the last round began.
      if (!std::ranges::any_of(jobs, &Job::failedIn))
        changed.wait(guard);
      else if (changed.wait_until(guard, lastRound + kPause) == std::cv_status::timeout)
        BeginRound();
      continue;
    }
    TryToWrite(job, guard);
    changed.notify_all();
  }
}

// The disk is written without the lock: nobody else changes a job meanwhile.
void Files::TryToWrite(std::list<Job>::iterator job, std::unique_lock<std::mutex>& guard) {
  // Finish may begin a round during the write. A job begun in round 2 then counts as failed in 2
  // and is tried again in 3.
  const int triedIn = round;
  job->isWriting = true;
  guard.unlock();
  std::string failure;
  if (!job->isPrepared) {
    // Once the thread runs, only it uses lastList, so this needs no lock.
    job->list = kLists + std::to_string(++lastList);
    failure = PrepareSet(folder, job->files, job->list);
  }
  const bool isPrepared = failure.empty();
  if (isPrepared) failure = PlaceSet(folder, job->files, job->list);
  guard.lock();
  job->isWriting = false;
  job->isPrepared = isPrepared;
  if (failure.empty()) {
    for (const std::shared_ptr<bool>& onDisk : job->onDisk) *onDisk = true;
    jobs.erase(job);
    return;
  }
  job->failedIn = triedIn;
  lastFailure = failure;
  // A prepared job stays in its place, still fixed, and later only the placing is repeated.
  if (isPrepared) return;
  Job older = std::move(*job);
  jobs.erase(job);
  // Newer writes of its files may have become a job of their own meanwhile; this joins them, and
  // the newer bytes win.
  Put(std::move(older), true);
}

void Files::BeginRound() {
  ++round;
  lastRound = std::chrono::steady_clock::now();
}

bool Files::Finish() {
  std::unique_lock guard(lock);
  BeginRound();
  changed.notify_all();
  changed.wait(guard, [this] { return !IsBusy(); });
  // False also while a Together is open with writes in it, because its job is not tried.
  return jobs.empty();
}

void Files::Settle() {
  std::unique_lock guard(lock);
  changed.wait(guard, [this] { return !IsBusy(); });
}

void Files::Deliver() {
  const bool exact = Clock::Exists() && Time().manual;
  const int64_t now = Clock::Exists() ? Time().tick : INT64_MAX;
  std::unique_lock guard(lock);
  for (size_t i = 0; i < requests.size() && requests[i].due <= now;) {
    // With a manual clock the outcome has to come at the same tick in every run, so this waits for
    // the disk unless the write has failed or can't start.
    if (exact) changed.wait(guard, [&] { return *requests[i].onDisk || !IsBusy(); });
    if (!*requests[i].onDisk) {
      ++i;
      continue;
    }
    // Taken out and unlocked first, because what End sets off may ask for files again, which locks
    // and adds to requests. The next request moves to i, so i stays.
    Request request = std::move(requests[i]);
    requests.erase(requests.begin() + i);
    guard.unlock();
    request.pledge.End(true);
    guard.lock();
  }
  // Logs only when the state changes, not at every tick.
  const bool wasStuck = std::exchange(isStuck, std::ranges::any_of(jobs, &Job::failedIn));
  if (isStuck && !wasStuck) LogWarning("not saved yet: " + lastFailure);
  if (wasStuck && !isStuck) LogInfo("all is saved again");
}

std::vector<std::string> Files::AllIn(const std::string& subfolder) {
  Settle();
  std::set<std::string> names;
  std::error_code none;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder + "/" + subfolder, none)) {
    // Without a folder the path would start at the root of the file system, so nothing found there
    // counts.
    if (!folder.empty() && entry.is_regular_file()) names.insert(entry.path().lexically_relative(folder));
  }
  const std::lock_guard guard(lock);
  for (const auto& [name, bytes] : memory) names.insert(name);
  for (const Job& job : jobs) {
    for (const NamedBytes& file : job.files) {
      if (file.bytes)
        names.insert(file.name);
      else
        names.erase(file.name);
    }
  }
  // The map and the jobs hold names from everywhere. The slash keeps "ab/x" out of a search in
  // "a".
  std::erase_if(names, [&](const std::string& name) { return !name.starts_with(subfolder + "/"); });
  return {names.begin(), names.end()};
}

// Renaming needs no room on a full disk. What is still due moves as content.
bool Files::Move(const std::string& from, const std::string& to) {
  if (Finish() && !folder.empty())
    return rename((folder + "/" + from).c_str(), (folder + "/" + to).c_str()) == 0;
  // In memory, or while something is not on the disk, the bytes are written anew; the Together
  // makes the new file and the removal one set.
  std::optional<std::string> bytes = Read(from);
  if (!bytes) return false;
  const Together both;
  Write(to, std::move(*bytes));
  Remove(from);
  return true;
}

}  // namespace engine
