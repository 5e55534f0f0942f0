// The signs that the formats N and P write into numbers: 1,000.5 or 1.000,5. They follow the game's language.
#pragma once

#include <string_view>

namespace engine {

// Taken from a sample, "1,000.5" as the language writes it.
void SetNumberSigns(std::string_view sample);

}  // namespace engine
