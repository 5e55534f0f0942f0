// The targeting grid that Optobuz lays over the field. Its template's events show and hide it.
#include "engine/draw/properties.h"
#include "game/battle/bosses/framework/enemy_action.h"

namespace game::bosses {
namespace {

class Boss12GridControl : public Component {
 public:
  TemplateRef prefabGrid;  // its drawer glows by "_Emission"
  float lineEmmision = 0.7f, durationFadeIn = 1;
  Easing easeFadeIn = Ease::Linear;

  void SetUp() {
    if (!grid) grid = Clone(*prefabGrid, {.inWorld = Vec3()}).Get<Drawer>();
    Hide();
  }
  void Show() {
    grid->object->SetActive(true);
    fade = Tween(grid).To(MaterialFloat("_Emission"), lineEmmision, durationFadeIn).Ease(easeFadeIn);
  }
  void Hide() {
    fade.End();
    SetEmmision(0);
    grid->object->SetActive(false);
  }

  float Emmision() const { return grid->Value("_Emission").x; }
  void SetEmmision(float to) { grid->own.Set("_Emission", to); }

  void Destroyed() override {
    if (grid) Destroy(*grid->object);
  }

 private:
  Ref<Drawer> grid;
  RunningTween fade;
};
DESCRIBE(Boss12GridControl, prefabGrid, lineEmmision, durationFadeIn, easeFadeIn, SetUp, Show, Hide);

}  // namespace
}  // namespace game::bosses
