/*
 * Runs animation state machines. Clips advances the enabled players in the animation phase; a
 * player first looks for a change, then moves its time on, writes the curves to their fields and
 * raises the events it passed. Created has to bind the curves before Play can move anything.
 * Events and listeners may call Play in the middle of this, so Advance and Signal compare `plays`
 * with its earlier count and stop when their state is out of date.
 */
#include "engine/clip/clip_player.h"

#include "engine/object/game.h"
#include "engine/value/log.h"

namespace engine {

Clips& Clips::Made() { return Exists() ? Get() : App().Add<Clips>(); }

Clips::Clips() {
  App().On(Phase::Animation, {this, &Clips::Tick});
  lastReal = Time().realTime;
}

void Clips::Tick() {
  const double real = Time().realTime, realDelta = real - std::exchange(lastReal, real);
  // Goes by index because an event may enable another player and grow the list. Leave only sets a
  // null, so the indexes hold until the erase below.
  for (size_t i = 0; i < players.size(); ++i) {
    ClipPlayer* player = players[i];
    if (!player) continue;
    const float delta = player->realTime ? static_cast<float>(realDelta) : Time().delta;
    Guarded(player, "a clip", [&] { player->Advance(delta); });
  }
  std::erase(players, nullptr);
}

void ClipPlayer::Created() {
  // Conditions share their index with `changes`, so that list must keep its size and order from
  // here on.
  for (const ClipChange& change : changes) conditions.push_back(Parsed(change.when));
  for (const auto& [name, state] : states) {
    std::vector<Move>& moves = bound[name];
    for (const auto& [field, curve] : state.moves) {
      NumberField found = FindNumberField(*object, field);
      const bool isOfRoot =
          found.owner.Get() == object && (found.name == "position" || found.name == "rotation");
      // Points at the curve inside `states`, which therefore must not be altered after this.
      moves.push_back({std::move(found), &curve, isOfRoot});
    }
  }
}
void ClipPlayer::Enabled() {
  Clips::Made().Join(*this);
  if (!states.Empty()) Play(start.empty() ? states.begin()->key : start);
}
void ClipPlayer::Disabled() { Clips::Made().Leave(*this); }

// --- Playing ---

void ClipPlayer::Play(std::string state) {
  const ClipState* found = states.Find(state);
  // Thrown before anything is changed, so the current state plays on.
  if (!found) throw std::runtime_error("no state '" + state + "'");
  clip = found;
  current = std::move(state);
  time = 0;
  playing = true;
  ++plays;
  Apply(0);
  // Starting from -1 lets events at time 0 through, since Signal leaves out those at its first
  // time.
  Signal(-1, 0);
}

float ClipPlayer::Seconds(const std::string& state) const {
  const ClipState* found = states.Find(state);
  // A clip of 2 seconds at speed 0.5 takes 4. The lower bound avoids a division by zero.
  return found ? found->Length() / std::max(found->speed, 1e-3f) : 0;
}
float ClipPlayer::Share() const {
  const float length = clip ? clip->Length() : 0;
  return length > 0 ? static_cast<float>(time / length) : playing ? 0 : 1;
}

void ClipPlayer::Advance(float seconds) {
  // After a change, Play has already shown the new state's start; it moves on from there at the
  // next tick.
  if (Change(false) || !playing) return;
  // A `speedFrom` parameter that was never set counts as 0 and holds the clip still.
  const float factor = clip->speedFrom.empty() ? 1 : Get(clip->speedFrom);
  const float length = clip->Length();
  const double before = time;
  time += seconds * speed * clip->speed * factor;
  const bool over = !clip->loops && time >= length - 1e-6;
  if (over) time = length;
  Apply(before);
  // Counted, not compared by name, since an event may play the same state again.
  const int play = plays;
  Signal(before, time);
  if (!over || play != plays || !playing) return;  // an event may have played another state
  playing = false;
  // Passes a copy, because a listener that calls Play replaces `current`.
  ended.Raise(std::string(current));
  // Changes get their turn before the state's own `next`.
  if (play != plays || Change(true)) return;
  if (!clip->next.empty()) Play(clip->next);
}

void ClipPlayer::Apply(double before) {
  const float length = clip->Length();
  const bool loops = clip->loops && length > 0;
  const auto inLoop = [&](double when) { return static_cast<float>(loops ? std::fmod(when, length) : when); };
  const auto laps = static_cast<float>(loops ? std::floor(time / length) - std::floor(before / length) : 0);
  for (const auto& [field, curve, isOfRoot] : bound[current]) {
    if (!field.owner) continue;
    const float now = curve->At(inLoop(time));
    if (rootMotion && isOfRoot) {
      // Adds the distance moved since the last call. For a curve from 0 to 10 over 2 seconds,
      // going from 1.5 to 2.5 gives 2.5 - 7.5 + 1 * 10 = 5; without the lap it would jump back.
      field.AddToAll(now - curve->At(inLoop(before)) + laps * (curve->At(length) - curve->At(0)));
    } else {
      field.SetAll(now);
    }
  }
}

// Events after one time and up to another, in every loop between them.
void ClipPlayer::Signal(double after, double until) {
  const ClipState& state = *clip;
  const double length = state.Length();
  const int play = plays;
  const int loops = state.loops && length > 0 ? static_cast<int>(until / length) : 0;
  // With length 2 and an event at 0.5, going from 1.5 to 2.6 covers loops 0 and 1: 0.5 is already
  // past, and 2.5 is raised.
  const int first = state.loops && length > 0 && after > 0 ? static_cast<int>(after / length) : 0;
  for (int loop = first; loop <= loops; ++loop) {
    for (const ClipEvent& event : state.events) {
      const double at = loop * length + event.time;
      if (at <= after || at > until + 1e-6) continue;
      if (event.call.empty()) {
        signaled.Raise(event.number);
      } else {
        bool heard = false;
        for (size_t i = 0; i < object->Components().size(); ++i) {
          Component* component = object->Components()[i];
          const Operation* operation = component->Class().FindOperation(event.call);
          if (!operation) continue;
          BoundCall{component, operation, event.argument}({});
          heard = true;
        }
        if (!heard) LogWarning(Describe() + ": nobody beside it answers '" + event.call + "'");
      }
      if (play != plays || !On()) return;
    }
  }
}

// --- Changes ---

void ClipPlayer::Set(const std::string& name, float to, bool trigger) { parameters[name] = {to, trigger}; }
float ClipPlayer::Get(const std::string& name) const {
  const auto found = parameters.find(name);
  return found == parameters.end() ? 0 : found->second.value;
}

ClipPlayer::Condition ClipPlayer::Parsed(const std::string& when) {
  if (when.empty()) return {};
  if (when[0] == '!') return {when.substr(1), '!'};
  const size_t sign = when.find_first_of("=<>");
  if (sign == when.npos) return {when, '?'};
  // "Heat < 0.5" gives the name "Heat" without its blank, the test '<' and the value 0.5.
  const size_t end = when.find_last_not_of(' ', sign - 1);
  return {when.substr(0, end + 1), when[sign], std::stof(when.substr(sign + 1))};
}

bool ClipPlayer::Met(const Condition& condition) const {
  const float value = Get(condition.name);
  switch (condition.test) {
    case '?':
      return value != 0;
    case '!':
      return value == 0;
    case '=':
      return value == condition.value;
    case '<':
      return value < condition.value;
    case '>':
      return value > condition.value;
  }
  return false;
}

bool ClipPlayer::Change(bool atEnd) {
  for (size_t i = 0; i < conditions.size(); ++i) {
    const ClipChange& change = changes[i];
    const Condition& condition = conditions[i];
    // A change from any state to the current one is skipped while a plain parameter holds, or it
    // would restart the state every tick. A trigger may restart it, being used up.
    if (change.from.empty()
            ? change.to == current && !condition.name.empty() && !parameters[condition.name].trigger
            : change.from != current) {
      continue;
    }
    if (condition.test == 0 ? !atEnd : !Met(condition)) continue;
    // Used up before Play, so that a trigger set anew by one of its events is not lost.
    if (condition.test == '?' && parameters[condition.name].trigger) parameters[condition.name].value = 0;
    Play(change.to);
    return true;
  }
  return false;
}

DESCRIBE(ClipChange, from, to, when);
DESCRIBE(ClipPlayer, states, changes, start, speed, realTime, rootMotion, ended, signaled, Play, Stop,
         SetTrigger, ResetTrigger);

}  // namespace engine
