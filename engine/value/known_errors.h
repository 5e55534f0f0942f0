// Error lines that ordinary play brings. They are printed or captured like all others, but not counted.
// tests/main.cpp names them.
#pragma once

#include <string_view>
#include <vector>

namespace engine {

std::vector<std::string_view>& KnownErrors();  // how they begin
bool IsKnownError(std::string_view line);

}  // namespace engine
