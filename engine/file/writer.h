// Writes files so that a crash, a kill or a full disk never costs an earlier one.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace engine {

struct NamedBytes {
  std::string name;
  std::optional<std::string> bytes;  // none: the file goes
};

// Under a temporary name first, then on the disk for sure, then in its place. Gives what went wrong, or
// nothing.
std::string WriteFile(const std::string& path, std::string_view bytes);

// Several files that must agree. Each keeps its predecessor beside it as NAME.old. Wherever this is broken
// off, for each file one of NAME.new, NAME and NAME.old belongs to the last set that was whole.
std::string WriteFileSet(const std::string& folder, const std::vector<NamedBytes>& files);

}  // namespace engine
