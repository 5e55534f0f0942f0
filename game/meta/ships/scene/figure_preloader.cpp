#include "engine/asset/assets.h"
#include "engine/skeleton/skeleton.h"
#include "game/app/catalogs.h"
#include "game/state/drones/drone_profile.h"

namespace game::ships {

// Reads the figures of ships and drones at the program's start, one a tick: a profile shows all of them at
// once, and reading them then would stall its opening.
class FigurePreloader : public engine::Component {
 public:
  void Start() override { Run(ReadAll()); }

 private:
  static engine::Routine ReadAll() {
    for (const ShipsAsset& ship : engine::Config<MenuFigures>().ships) {
      engine::LoadAsset<engine::SkeletonData>(ship.skeleton);
      co_await engine::NextTick();
    }
    for (const auto& profile : engine::Config<drones::DroneCatalog>().drones) {
      for (const engine::Skeleton* figure : profile->previewObjectUI->AllBelow<engine::Skeleton>(true))
        engine::LoadAsset<engine::SkeletonData>(figure->skeleton.name.Text());
      co_await engine::NextTick();
    }
  }
};
DESCRIBE(FigurePreloader);

}  // namespace game::ships
