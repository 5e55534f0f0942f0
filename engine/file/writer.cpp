#include "engine/file/writer.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>

namespace engine {
namespace {

std::string Failure(const std::string& path) { return path + ": " + std::strerror(errno); }

// Only the app itself may read what a player saved.
std::string WriteOut(const std::string& path, std::string_view bytes) {
  const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  if (file < 0) return Failure(path);
  std::string failure;
  while (!bytes.empty() && failure.empty()) {
    const ssize_t written = write(file, bytes.data(), bytes.size());
    if (written >= 0) {
      bytes.remove_prefix(static_cast<size_t>(written));
    } else if (errno != EINTR) {
      failure = Failure(path);
    }
  }
  if (failure.empty() && fsync(file) != 0) failure = Failure(path);
  if (close(file) != 0 && failure.empty()) failure = Failure(path);
  if (!failure.empty()) unlink(path.c_str());
  return failure;
}

std::string Move(const std::string& from, const std::string& to) {
  return rename(from.c_str(), to.c_str()) == 0 ? std::string() : Failure(from);
}

void FlushFolder(const std::string& path) {
  const std::string folder = std::filesystem::path(path).parent_path().string();
  const int file = open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (file < 0) return;
  fsync(file);
  close(file);
}

void MakeFolderOf(const std::string& path) {
  std::error_code ignored;  // opening the file tells it better
  std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
}

}  // namespace

std::string WriteFile(const std::string& path, std::string_view bytes) {
  MakeFolderOf(path);
  std::string failure = WriteOut(path + ".new", bytes);
  if (failure.empty()) failure = Move(path + ".new", path);
  if (failure.empty()) FlushFolder(path);
  return failure;
}

std::string WriteFileSet(const std::string& folder, const std::vector<NamedBytes>& files) {
  for (const NamedBytes& file : files) {
    const std::string path = folder + "/" + file.name;
    MakeFolderOf(path);
    const std::string failure = WriteOut(path + ".new", file.bytes.value_or(""));
    if (failure.empty()) continue;
    for (const NamedBytes& made : files) unlink((folder + "/" + made.name + ".new").c_str());
    return failure;
  }
  for (const NamedBytes& file : files) FlushFolder(folder + "/" + file.name);
  for (const NamedBytes& file : files) {
    const std::string path = folder + "/" + file.name;
    if (access(path.c_str(), F_OK) == 0) {
      if (const std::string failure = Move(path, path + ".old"); !failure.empty()) return failure;
    }
    if (const std::string failure = Move(path + ".new", path); !failure.empty()) return failure;
    FlushFolder(path);
  }
  return {};
}

}  // namespace engine
