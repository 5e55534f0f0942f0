#include "engine/file/files.h"

#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/time/clock.h"
#include "engine/value/log.h"

namespace engine {
namespace {

constexpr int kWriteTicks = 4;  // with a manual clock every write takes so long, so that runs repeat

bool SameFiles(const std::vector<NamedBytes>& a, const std::vector<NamedBytes>& b) {
  return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                    [](const NamedBytes& one, const NamedBytes& other) { return one.name == other.name; });
}

const NamedBytes* FindFile(const std::vector<NamedBytes>& files, const std::string& name) {
  const auto found =
      std::find_if(files.begin(), files.end(), [&](const NamedBytes& f) { return f.name == name; });
  return found == files.end() ? nullptr : &*found;
}

}  // namespace

std::optional<std::string> ReadFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file || std::filesystem::is_directory(path)) return {};
  std::error_code unknown;
  const uintmax_t size = std::filesystem::file_size(path, unknown);
  std::string bytes(unknown ? 0 : size, '\0');
  bytes.resize(file.read(bytes.data(), bytes.size()).gcount());
  return bytes.append(std::istreambuf_iterator<char>(file), {});  // a pipe tells no size
}

bool FileExists(const std::string& path) {
  std::error_code ignored;
  return std::filesystem::is_regular_file(path, ignored);
}

Files::Files(std::string folder) : folder(std::move(folder)) {
  if (!this->folder.empty()) thread = std::thread([this] { WriteAll(); });
}

Files::~Files() {
  {
    const std::lock_guard guard(lock);
    ending = true;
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
  for (auto job = waiting.rbegin(); job != waiting.rend(); ++job) {
    if (const NamedBytes* file = FindFile(job->files, name)) return file->bytes;
  }
  if (writing) {
    if (const NamedBytes* file = FindFile(writing->files, name)) return file->bytes;
  }
  return ReadFile(folder + "/" + name);
}

Outcome Files::Ask(std::vector<NamedBytes> files, bool isSet) {
  const auto result = std::make_shared<Result>();
  {
    const std::lock_guard guard(lock);
    if (folder.empty()) {
      for (NamedBytes& file : files) {
        if (file.bytes)
          memory[file.name] = std::move(*file.bytes);
        else
          memory.erase(file.name);
      }
      result->done = true;
    } else {
      const auto same = std::find_if(waiting.begin(), waiting.end(), [&](const Job& job) {
        return job.isSet == isSet && SameFiles(job.files, files);
      });
      if (same == waiting.end()) {
        waiting.push_back({std::move(files), isSet, {result}});
      } else {
        same->files = std::move(files);
        same->results.push_back(result);
      }
    }
  }
  changed.notify_all();
  requests.push_back({(Clock::Exists() ? Time().tick : 0) + kWriteTicks, result, Pledge()});
  return requests.back().pledge.Get();
}

std::string Files::Do(const Job& job) const {
  if (job.isSet) return WriteFileSet(folder, job.files);
  std::string failure;
  for (const NamedBytes& file : job.files) {
    const std::string path = folder + "/" + file.name;
    if (file.bytes)
      failure += WriteFile(path, *file.bytes);
    else
      unlink(path.c_str());
  }
  return failure;
}

void Files::WriteAll() {
  std::unique_lock guard(lock);
  while (true) {
    changed.wait(guard, [this] { return ending || !waiting.empty(); });
    if (waiting.empty()) return;
    const Job job = std::move(waiting.front());
    waiting.pop_front();
    writing = &job;
    guard.unlock();
    const std::string failure = Do(job);
    guard.lock();
    writing = nullptr;
    failures += !failure.empty();
    for (const std::shared_ptr<Result>& result : job.results) {
      result->failure = failure;
      result->done = true;
    }
    changed.notify_all();
  }
}

bool Files::Finish() {
  std::unique_lock guard(lock);
  changed.wait(guard, [this] { return waiting.empty() && !writing; });
  return std::exchange(failures, 0) == 0;
}

void Files::Deliver() {
  const bool exact = Clock::Exists() && Time().manual;
  const int64_t now = Clock::Exists() ? Time().tick : INT64_MAX;
  while (!requests.empty() && requests.front().due <= now) {
    {
      std::unique_lock guard(lock);
      if (exact) changed.wait(guard, [this] { return requests.front().result->done; });
      if (!requests.front().result->done) return;
    }
    Request request = std::move(requests.front());
    requests.pop_front();
    const std::string& failure = request.result->failure;
    request.pledge.End(failure.empty());
    if (failure.empty()) continue;
    LogWarning("not saved: " + failure);
    failed.Raise(failure);
  }
}

std::vector<std::string> Files::AllIn(const std::string& subfolder) {
  Finish();
  std::vector<std::string> names;
  if (folder.empty()) {
    const std::lock_guard guard(lock);
    for (const auto& [name, bytes] : memory) {
      if (name.starts_with(subfolder + "/")) names.push_back(name);
    }
    return names;
  }
  std::error_code none;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder + "/" + subfolder, none)) {
    if (entry.is_regular_file()) names.push_back(entry.path().lexically_relative(folder));
  }
  std::ranges::sort(names);
  return names;
}

bool Files::Move(const std::string& from, const std::string& to) {
  Finish();
  if (!folder.empty()) return rename((folder + "/" + from).c_str(), (folder + "/" + to).c_str()) == 0;
  const std::lock_guard guard(lock);
  auto file = memory.extract(from);
  if (file.empty()) return false;
  memory[to] = std::move(file.mapped());
  return true;
}

}  // namespace engine
