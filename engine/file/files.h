// Whole files.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::optional<std::string> ReadFile(const std::string& path);
bool FileExists(const std::string& path);

}  // namespace engine
