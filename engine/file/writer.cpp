/*
 * Replaces files by writing and syncing PATH.new, renaming it to PATH and syncing the folder, so
 * that the rename lasts too. For a set, PrepareSet writes the .new files and then a list of them;
 * PlaceSet renames them and deletes the list last. After an interruption, ReadSetList turns the
 * list back into files that PlaceSet can go through again. Errors travel as text, and an empty one
 * means success.
 */
#include "engine/file/writer.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <set>
#include <sstream>

#include "engine/file/files.h"

namespace engine {
namespace {

// Reads errno, so it must come right after the call that failed, before another one changes it.
std::string Failure(const std::string& path) { return path + ": " + std::strerror(errno); }

// Only the app itself may read what a player saved.
std::string WriteOut(const std::string& path, std::string_view bytes) {
  const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  if (file < 0) return Failure(path);
  std::string failure;
  while (!bytes.empty() && failure.empty()) {
    const ssize_t written = write(file, bytes.data(), bytes.size());
    if (written >= 0) {
      // One write may take only part of the bytes; the loop goes on with the rest, and tries again
      // after a signal.
      bytes.remove_prefix(static_cast<size_t>(written));
    } else if (errno != EINTR) {
      failure = Failure(path);
    }
  }
  // The bytes must be on the disk before the rename, else PATH could name a file whose content was
  // lost.
  if (failure.empty() && fsync(file) != 0) failure = Failure(path);
  if (close(file) != 0 && failure.empty()) failure = Failure(path);
  if (!failure.empty()) unlink(path.c_str());
  return failure;
}

std::string Move(const std::string& from, const std::string& to) {
  return rename(from.c_str(), to.c_str()) == 0 ? std::string() : Failure(from);
}

bool IsThere(const std::string& path) { return access(path.c_str(), F_OK) == 0; }

// PATH.new becomes PATH.
std::string TakePlace(const std::string& path, bool keepsOld) {
  // After a crash between the two renames there is no PATH. A repeat then skips the first one,
  // leaves .old as it is and only places .new.
  const std::string failure = keepsOld && IsThere(path) ? Move(path, path + ".old") : "";
  return failure.empty() ? Move(path + ".new", path) : failure;
}

std::string Delete(const std::string& path) {
  // A file that is already gone counts as deleted, so a set can be repeated.
  return unlink(path.c_str()) != 0 && IsThere(path) ? Failure(path) : std::string();
}

std::string FolderOf(const std::string& path) { return std::filesystem::path(path).parent_path().string(); }

void FlushFolder(const std::string& folder) {
  const int file = open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (file < 0) return;
  fsync(file);
  close(file);
}

// If it fails, opening the file tells it better.
void MakeFolderOf(const std::string& path) {
  const std::string folder = FolderOf(path);
  if (folder.empty() || IsThere(folder)) return;
  // Parents come first: for a/b/c.json it makes a, then a/b. It ends at a folder that exists or at
  // an empty path.
  MakeFolderOf(folder);
  mkdir(folder.c_str(), 0777);
  FlushFolder(FolderOf(folder));  // else a power failure could take it away with all that is in it
}

void FlushFoldersOf(const std::string& folder, const std::vector<NamedBytes>& files) {
  std::set<std::string> paths;
  for (const NamedBytes& file : files) paths.insert(FolderOf(folder + "/" + file.name));
  for (const std::string& path : paths) FlushFolder(path);
}

}  // namespace

std::string WriteFile(const std::string& path, std::string_view bytes, bool keepsOld) {
  MakeFolderOf(path);
  std::string failure = WriteOut(path + ".new", bytes);
  if (failure.empty()) failure = TakePlace(path, keepsOld);
  if (failure.empty()) FlushFolder(FolderOf(path));
  return failure;
}

std::string PrepareSet(const std::string& folder, const std::vector<NamedBytes>& files,
                       const std::string& list) {
  std::string failure, lines;
  for (const NamedBytes& file : files) {
    // The first character tells ReadSetList what to do: "=a.json" is new, "+a.json" also keeps the
    // previous version, "-a.json" is deleted.
    lines += (!file.bytes ? '-' : file.keepsOld ? '+' : '=') + file.name + "\n";
    if (!file.bytes || !failure.empty()) continue;
    const std::string path = folder + "/" + file.name;
    MakeFolderOf(path);
    failure = WriteOut(path + ".new", *file.bytes);
  }
  const bool isAnyNew =
      std::ranges::any_of(files, [](const NamedBytes& file) { return file.bytes.has_value(); });
  // A single new file that keeps no predecessor needs no list, since one rename places it.
  // Otherwise the folders are flushed before the list is written, so that it names no .new file
  // that a power failure could take away.
  if (failure.empty() && isAnyNew && (files.size() > 1 || files[0].keepsOld)) {
    FlushFoldersOf(folder, files);
    failure = WriteFile(folder + "/" + list, lines);
  }
  if (failure.empty()) return {};
  for (const NamedBytes& file : files) {
    if (file.bytes) unlink((folder + "/" + file.name + ".new").c_str());
  }
  return failure;
}

std::string PlaceSet(const std::string& folder, const std::vector<NamedBytes>& files,
                     const std::string& list) {
  for (const NamedBytes& file : files) {
    const std::string path = folder + "/" + file.name;
    std::string failure;
    if (!file.bytes) {
      failure = Delete(path);
    } else if (IsThere(path + ".new")) {  // else it has been placed before
      failure = TakePlace(path, file.keepsOld);
    }
    // Leaves the list where it is, so that the set can be placed again.
    if (!failure.empty()) return failure;
  }
  FlushFoldersOf(folder, files);
  const std::string path = folder + "/" + list, failure = Delete(path);
  FlushFolder(FolderOf(path));  // else it could return after a power failure, and place half of a later set
  return failure;
}

std::vector<NamedBytes> ReadSetList(const std::string& folder, const std::string& list) {
  std::vector<NamedBytes> files;
  std::istringstream lines(ReadFile(folder + "/" + list).value_or(""));
  for (std::string line; std::getline(lines, line);) {
    if (line.empty()) continue;  // a damaged list must not keep the game from starting
    const std::string name = line.substr(1), path = folder + "/" + name;
    std::optional<std::string> bytes = ReadFile(path + ".new");
    if (!bytes) bytes = ReadFile(path);  // it has its place, but a later set still has to wait for the rest
    // A name with neither a .new nor a placed file is dropped, while a deletion needs no bytes to
    // stay in the set.
    if (line[0] == '-' || bytes)
      files.push_back({name, line[0] == '-' ? std::nullopt : bytes, line[0] == '+'});
  }
  return files;
}

}  // namespace engine
