// "ChapterUnlocked": what the chapter that was passed last has opened, the next planet and its own trials.
#include "game/meta/chapter/planet_looks.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/base_popup.h"

namespace game::chapter {

class ChapterUnlockedPopUp : public PopUpBase {
 public:
  void Opened() override {
    const int next = PlayerDataManager::Instance()->GetChapterPass();
    const kit::View parts(object);
    parts.Show("Planet", next < kPlayableChapters);
    ShowPlanetOn(parts.Get<engine::Image>("Planet/Picture"), next);
    parts.SetText("Planet/Name", engine::Format("{0}. {1}", next + 1, PlanetName(next)));
    parts.SetText("Planet/About", PlayerDataManager::Planets().Planet(next).desc);
    parts.SetText("Trials/Name", engine::Wording::Key("trial-of", PlanetName(next - 1)));
  }
};
DESCRIBE(ChapterUnlockedPopUp);

}  // namespace game::chapter
