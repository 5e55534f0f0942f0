// What the screens that show planets, trials and prices share.
#pragma once

#include "engine/ui/image.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/chapter_hubs.h"
#include "game/state/chapter/player_data_manager.h"

namespace game::chapter {

inline std::string PlanetName(int chapterIndex) {
  return PlayerDataManager::Planets().Planet(chapterIndex).name.Now();
}

// A planet that can't be played is a dark silhouette.
inline void ShowPlanetOn(engine::Image& image, int chapterIndex) {
  image.picture = PlayerDataManager::Planets().GetSpritePlanet(chapterIndex);
  image.color = chapterIndex < kPlayableChapters ? engine::Color{1, 1, 1} : engine::Color{0.1f, 0.1f, 0.1f};
}

struct TrialLook {
  const char *name, *textKey;
  engine::Color line;

  std::string Crest() const { return std::string("chapter_home/trial_") + name; }
};
inline constexpr std::array<TrialLook, kTrialDifficulties> kTrialLooks{{
    {"Survival", "trial-name-survival", ChapterVelmOther::ColorArenaSurDiff},
    {"Conquer", "trial-name-conquer", ChapterVelmOther::ColorArenaConquerDiff},
    {"Apex", "trial-name-apex", ChapterVelmOther::ColorArenaApexDiff},
}};
inline std::string TrialName(int chapterIndex, int difficulty) {
  return PlanetName(chapterIndex) + "-" + engine::Texts::Of(kTrialLooks.at(difficulty).textKey);
}

// The text, in red if the wallet holds less than the price.
inline std::string RedIfLacking(const std::string& text, CurrencyType currency, int price) {
  return ChapterCurrency::isEnough(currency, price)
             ? text
             : ChapterVelmOther::redColorText + text + ChapterVelmOther::endColorTag;
}

}  // namespace game::chapter
