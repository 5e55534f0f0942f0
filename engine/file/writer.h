// Atomic file writes: a crash, a kill or a full disk never destroys the previous version.
//
// All functions return the error, or an empty string.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace engine {

struct NamedBytes {
  std::string name;
  std::optional<std::string> bytes;  // nullopt: delete the file
  bool keepsOld = false;             // its previous version stays as NAME.old
};

// Writes a temporary file, syncs it to the disk, then renames it. Where the previous version is to stay as
// PATH.old, a crash may leave only that.
std::string WriteFile(const std::string& path, std::string_view bytes, bool keepsOld = false);

// Several files as one set, of which the disk has all or none. Each is first written as NAME.new; once all of
// them are there, a list of the set says so, and they take their places. If that is interrupted, it can be
// repeated, also by the next start from the list. Only a set that does nothing but delete has no list, since
// it must find room on a full disk.
std::string PrepareSet(const std::string& folder, const std::vector<NamedBytes>& files,
                       const std::string& list);
std::string PlaceSet(const std::string& folder, const std::vector<NamedBytes>& files,
                     const std::string& list);
// A set that was interrupted.
std::vector<NamedBytes> ReadSetList(const std::string& folder, const std::string& list);

}  // namespace engine
