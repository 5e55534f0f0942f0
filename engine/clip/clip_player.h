// An animation state machine: each state is a clip; transitions test parameters that code and data set.
//
//   "ClipPlayer": { "start": "Idle",
//     "states": { "Idle": { "loops": true, ... }, "Press": { "next": "Idle", ... } },
//     "changes": [ { "to": "Press", "when": "Pressed" },
//                  { "from": "Idle", "to": "Off", "when": "!Interactable" },
//                  { "from": "Off", "to": "Idle", "when": "Heat < 0.5" } ] }
//
//   player->SetTrigger("Pressed");     a trigger is used up by the change it causes
//   player->Play("Idle");              from its start
#pragma once

#include "engine/clip/clip_state.h"
#include "engine/event/service.h"
#include "engine/tween/number_field.h"

namespace engine {

struct ClipChange {
  std::string from;  // empty: any state
  std::string to;
  std::string when;  // "Trigger", "!Bool", "Count = 2", "Heat > 0.5"; empty: at the end of `from`
};

class ClipPlayer : public Component {
 public:
  OrderedMap<std::string, ClipState> states;
  std::vector<ClipChange> changes;
  std::string start;  // empty: the first state
  float speed = 1;
  bool realTime = false;
  // Root motion: curves of its own object's position and angle move it on from where it is, loop after loop,
  // instead of placing it.
  bool rootMotion = false;
  Event<std::string> ended;  // a state that doesn't loop came to its end
  Event<int> signaled;       // events that are numbers

  void Play(std::string state);  // an unknown one is an error
  void Stop() { playing = false; }

  const std::string& Current() const { return current; }
  float Share() const;                      // normalized time: above 1 after the first loop
  bool Playing() const { return playing; }  // false once a state without a loop is at its end
  bool Playing(std::string_view state) const { return playing && current == state; }
  bool Has(std::string_view state) const { return states.Find(std::string(state)) != nullptr; }
  float Seconds(const std::string& state) const;  // the state's length at its own speed

  void SetTrigger(std::string name) { Set(name, 1, true); }
  void ResetTrigger(std::string name) { Set(name, 0, true); }
  void SetBool(const std::string& name, bool to) { Set(name, to ? 1.f : 0.f); }
  void SetInt(const std::string& name, int to) { Set(name, static_cast<float>(to)); }
  void SetFloat(const std::string& name, float to) { Set(name, to); }
  float Get(const std::string& name) const;

  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Advance(float seconds);  // the engine calls it once a tick

 private:
  struct Move {
    NumberField field;
    const Curve* curve;
    bool isOfRoot;
  };
  struct Parameter {
    float value = 0;
    bool trigger = false;
  };
  void Set(const std::string& name, float to, bool trigger = false);
  struct Condition {
    std::string name;
    char test = 0;  // 0: at the end of the state; ?, !, =, <, >
    float value = 0;
  };
  static Condition Parsed(const std::string& when);
  bool Met(const Condition& condition) const;
  bool Change(bool atEnd);
  void Apply(double before);  // the time of the last call
  void Signal(double after, double until);

  std::unordered_map<std::string, std::vector<Move>> bound;  // by state
  std::unordered_map<std::string, Parameter> parameters;
  std::vector<Condition> conditions;  // parsed from `changes`
  std::string current;
  const ClipState* clip = nullptr;
  double time = 0;  // in the state, loops included
  bool playing = false;
  int plays = 0;
};

class Clips : public Service<Clips> {
 public:
  Clips();
  static Clips& Made();  // the game's instance, created on first use
  void Join(ClipPlayer& player) { players.push_back(&player); }
  void Leave(ClipPlayer& player) {
    for (ClipPlayer*& one : players) {
      if (one == &player) one = nullptr;
    }
  }

 private:
  void Tick();
  std::vector<ClipPlayer*> players;  // the enabled ones; nulls are removed each tick
  double lastReal = 0;
};

}  // namespace engine
