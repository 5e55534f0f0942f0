// The signs that formats like N0 and 0.0 write into numbers, 1,000.5 or 1.000,5: they follow the game's
// language. F, D and a number without a format are the same in every language.
#pragma once

#include <string_view>

namespace engine {

// Taken from a sample, "1,000.5" as the language writes it.
void SetNumberSigns(std::string_view sample);

}  // namespace engine
