// The parts of a screen or of a list's row, by name, so that code needs no field for each label.
//
//   View row(object);
//   row.SetText("Name", quest.name);
//   row.Get<ProgressBar>("Bar").Set(quest.done, quest.goal);
//   row.OnClick("Claim", {this, [=, this] { Claim(index); }});
//   row.OnBuy("Price", {this, [=, this] { Buy(index); }}, {this, &Shop::OfferGems});
//
// A name is looked for at any depth, the nearest first; "Claim/Text" looks for one within the other. A part
// that is not there throws std::out_of_range. Like a raw pointer, a view lasts for one call.
#pragma once

#include "engine/object/scene_object.h"
#include "engine/text/texts.h"

namespace game::kit {

class View {
 public:
  View(engine::SceneObject* root) : root(root) {}

  engine::SceneObject& Find(std::string_view path) const;  // an empty path is the root
  // The part's own component, else the first below it: a button's label is found by the button's name.
  template <class T>
  T& Get(std::string_view path = {}) const {
    if (T* found = Find(path).GetBelow<T>(true)) return *found;
    throw std::out_of_range(Find(path).Describe() + " has no " + engine::ClassOf<T>().name);
  }

  void SetText(std::string_view path, const engine::Wording& text) const;
  void SetPicture(std::string_view path, const std::string& picture) const;
  void Show(std::string_view path, bool on) const { Find(path).SetActive(on); }

  // Each replaces what the button did before, since rows are used again. OnClick hears every touch, also of
  // a grey price or video button; the other two leave the check to the button.
  void OnClick(std::string_view path, engine::Callback<> action) const;
  void OnBuy(std::string_view path, engine::Callback<> buy, engine::Callback<> lacking = {}) const;
  void OnWatch(std::string_view path, engine::Callback<> watch) const;

 private:
  engine::SceneObject* root;
};

}  // namespace game::kit
