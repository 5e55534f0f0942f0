// Atomic file writes: a crash, a kill or a full disk never destroys the previous version.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace engine {

struct NamedBytes {
  std::string name;
  std::optional<std::string> bytes;  // nullopt: delete the file
};

// Writes a temporary file, syncs it to the disk, then renames it. Returns the error, or an empty string.
std::string WriteFile(const std::string& path, std::string_view bytes);

// Writes several files as one consistent set. Each keeps its previous version as NAME.old. Wherever the
// write is interrupted, for each file one of NAME.new, NAME and NAME.old belongs to the last complete set.
std::string WriteFileSet(const std::string& folder, const std::vector<NamedBytes>& files);

}  // namespace engine
