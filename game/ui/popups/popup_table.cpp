/*
 * Gathers the popup tables of all rooms into one at first use, and finds and loads dialog
 * templates by its rows. Loading in the background answers an unknown key with a log line and
 * null; loading at once throws for it, and returns null for other failures.
 */
#include "game/ui/popups/popup_table.h"

#include "engine/object/game.h"
#include "engine/object/template.h"

namespace game {

using engine::SceneObject;
using engine::Template;

DESCRIBE(PopupFacts, name, key, panel, dim, cached, from, seconds, with);
DESCRIBE(PopupTable, popups, samples, screens);

const PopupTable& PopupTable::Whole() {
  struct Gathered : engine::Service<Gathered>, PopupTable {
    Gathered() {
      for (const PopupTable* room : engine::ConfigsIn<PopupTable>("popups")) {
        popups.insert(popups.end(), room->popups.begin(), room->popups.end());
        screens.insert(screens.end(), room->screens.begin(), room->screens.end());
        // Rows pile up, duplicates included, but a later room's sample replaces an earlier one of
        // the same name.
        for (const auto& [name, sample] : room->samples) samples[name] = sample;
      }
    }
  };
  return Gathered::Exists() ? Gathered::Get() : engine::App().Add<Gathered>();
}

const PopupFacts& PopupTable::Find(const std::string& name) {
  // All names are tried before any key. With rows (name A, key B) and (name B, key C), looking for
  // B finds the second.
  for (std::string PopupFacts::*column : {&PopupFacts::name, &PopupFacts::key}) {
    for (const PopupFacts& facts : All()) {
      if (facts.*column == name) return facts;
    }
  }
  throw std::out_of_range("there is no popup '" + name + "'");
}

std::string PopupAddressableAsset::TemplateOf(const std::string& key) {
  return "popups/" + PopupTable::Find(key).key;
}

void PopupAddressableAsset::LoadPopupAsync(const std::string& key,
                                           engine::Callback<const SceneObject*> then) {
  const auto loaded = [key, then](const engine::Asset<Template>& found) {
    if (!found) engine::LogError("Error when load " + key + " popup!");
    then(found ? &found->Root() : nullptr);
  };
  const auto& all = PopupTable::All();
  // Only keys count here, not row names. An unknown one is answered at once, before this function
  // returns; TemplateOf would throw for it if no row had that name either.
  if (std::none_of(all.begin(), all.end(), [&](const PopupFacts& facts) { return facts.key == key; }))
    return loaded({});
  engine::LoadAsset<Template>(TemplateOf(key), {then.Owner(), loaded});
}

const SceneObject* PopupAddressableAsset::LoadPopupSync(const std::string& key) {
  try {
    return &engine::LoadNow<Template>(TemplateOf(key))->Root();
  } catch (const std::out_of_range&) {
    // std::out_of_range is a std::exception too, so without this clause the next one would turn an
    // unknown key into null.
    throw;
  } catch (const std::exception& e) {
    engine::LogError("Error issue when load popup " + key + ": " + e.what());
    return nullptr;
  }
}

}  // namespace game
