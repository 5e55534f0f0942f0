// Chooses what to touch: what a finger can reach and has touched least, or what leads to where much is new.
#pragma once

#include <cmath>

#include "engine/ui/pressable.h"
#include "game/app/back_system.h"
#include "game/app/scene_names.h"
#include "tests/game/driver.h"

namespace game::monkey {

struct Control {
  std::string path;
  engine::Vec2 at;
};

class Curiosity {
 public:
  enum class Touch { Press, Drag };

  // The scene, and the dialog on top.
  static std::string Place() {
    const auto* top = dynamic_cast<engine::Component*>(BackSystem::Instance()->Top());
    return engine::App().scenes.ActiveName() + (top ? " > " + top->object->name.Text() : "");
  }

  // One whose path ends in a word of `wanted` is far more likely. None if nothing can be touched.
  std::optional<Control> Choose(Touch touch, engine::Random& random,
                                std::span<const std::string_view> wanted = {}) {
    std::vector<Candidate> candidates = Candidates(touch);
    std::map<std::string, int> alike;  // the eighty rows of a list must not outweigh the button beside it
    for (const Candidate& one : candidates) ++alike[one.kind];
    for (Candidate& one : candidates) {
      const bool isWanted = std::ranges::any_of(wanted, [&](auto word) { return one.path.ends_with(word); });
      const double weight = isWanted ? 30 : Appeal(one) / alike[one.kind];
      one.rank = -std::log(1 - random.Unit()) / weight;  // sorted by this, each is first by its weight
    }
    std::ranges::stable_sort(candidates, {}, &Candidate::rank);
    for (const Candidate& one : candidates) {
      if (!CanReach(one)) continue;
      if (touch == Touch::Press) Remember(one);
      return Control{one.path, one.at};
    }
    return {};
  }

  static bool CanPress() { return std::ranges::any_of(Candidates(Touch::Press), &CanReach); }

  // What happens from now on is not the doing of the last control.
  void LoseTrack() { last.clear(); }
  // To be called when a touch may have had its effect.
  void Look() {
    const std::string place = Place();
    ++visits[place], ++stays[SceneOf(place)];
    if (!last.empty() && place != lastPlace) leadsTo[last] = place;
  }
  std::string Report() const {
    std::map<std::string, std::string> byScene;
    for (const auto& [place, count] : visits) {
      const std::vector<std::string> parts = engine::Split(place, " > ");
      if (!place.empty()) byScene[parts[0]] += parts.size() > 1 ? " " + parts[1] : "";
    }
    std::string text = engine::Format("{0} controls in {1} places\n", static_cast<int>(taps.size()),
                                      static_cast<int>(visits.size()));
    for (const auto& [scene, dialogs] : byScene) text += "  " + scene + ":" + dialogs + "\n";
    return text;
  }
  int PlacesSeen() const { return static_cast<int>(visits.size()); }

 private:
  static constexpr std::string_view kWaysOn[] = {"Play", "Confirm", "Yes", "Public", "Mode1v1"};

  struct Candidate {
    const engine::SceneObject* object;
    std::string path, kind;  // kind: the path without its numbers
    engine::Vec2 at;
    double rank = 0;
  };

  static std::vector<Candidate> Candidates(Touch touch) {
    const engine::Rect screen{0, 0, 720, engine::Screen::Get().Size().y};
    std::vector<Candidate> found;
    for (engine::Touchable* touchable : engine::Objects().FindAll<engine::Touchable>()) {
      auto& component = dynamic_cast<engine::Component&>(*touchable);
      const auto* pressable = component.As<engine::Pressable>();
      const bool takes = touch == Touch::Press ? touchable->TakesPress()
                                               : touchable->TakesDrag({1, 0}) || touchable->TakesDrag({0, 1});
      if (!takes || !component.On() || (pressable && !pressable->Answers())) continue;
      engine::SceneObject& object = *component.object;
      const engine::Vec2 at = object.Get<engine::Frame>()
                                  ? Driver::PlaceOf(object)
                                  : Driver::OnScreen(object, object.WorldPosition().XY());
      if (!screen.Contains(at)) continue;
      std::string path = Driver::PathOf(object), kind = path;
      std::erase_if(kind, [](char letter) { return letter >= '0' && letter <= '9'; });
      found.push_back({&object, std::move(path), std::move(kind), at});
    }
    return found;
  }
  static bool CanReach(const Candidate& one) {
    if (engine::Touches::Get().block.On()) return false;
    const auto under = engine::Touches::Get().Under(one.at * (engine::Screen::Get().Width() / 720.f));
    return !under.empty() && under.front()->IsBelow(*one.object);
  }

  static std::string SceneOf(const std::string& place) { return place.substr(0, place.find(" > ")); }

  double Appeal(const Candidate& one) {
    const auto count = taps.find(one.path);
    const double novelty = count == taps.end() ? 1 : std::pow(1. + count->second, -1.5);
    const auto goesOn = [&](std::string_view word) { return one.path.ends_with(word); };
    const double own = std::max(novelty, std::ranges::any_of(kWaysOn, goesOn) ? 0.2 : 0);
    const auto target = leadsTo.find(one.path);
    if (target == leadsTo.end()) return own;
    const std::string here = engine::App().scenes.ActiveName(), there = SceneOf(target->second);
    // Each scene should get its share of the time.
    if (here != there && !IsBattle(here)) return stays[there] < stays[here] ? 0.5 : own / 20;
    return std::max(own, freshness[target->second] / 2);
  }
  void Remember(const Candidate& one) {
    last = one.path, lastPlace = Place();
    freshness[lastPlace] = 0.7 * freshness[lastPlace] + 0.3 * (taps[one.path]++ == 0);
  }

  std::map<std::string, int> taps, visits, stays;  // by control, place and scene
  std::map<std::string, std::string> leadsTo;      // from a control to a place
  std::map<std::string, double> freshness;         // of a place: the share of first touches among its latest
  std::string last, lastPlace;
};

}  // namespace game::monkey
