// A finite state machine with guarded transitions. Its owner builds it, keeps its states alive and ticks it.
//
//   machine.AddTransition(move, attack, [this] { return IsDue(); });
//   machine.SetState(move);
#pragma once

#include <functional>
#include <unordered_map>

#include "engine/event/event.h"

namespace game::fight {

class IState {
 public:
  virtual ~IState() = default;
  virtual void Tick() = 0;
  virtual void OnStateEnter() = 0;
  virtual void OnStateExit() = 0;
};

class StateMachine {
 public:
  using Condition = std::function<bool()>;

  engine::Event<IState*> stateChanged;  // before the new state is entered

  // Guards are asked in the order in which they were added, those of any state first. The first transition
  // from a state that is already current counts from its next entry on.
  void AddTransition(IState& from, IState& to, Condition condition);
  void AddAnyTransition(IState& to, Condition condition);
  void SetState(IState& state);  // nothing happens if it is the current one
  void Tick();                   // takes one transition at most, then ticks the current state

 private:
  struct Transition {
    IState* to;
    Condition condition;
  };
  using Transitions = std::vector<Transition>;
  IState* GetTransition() const;

  IState* currentState = nullptr;
  Transitions anyTransitions;
  std::unordered_map<IState*, Transitions> transitions;  // by the state that they lead from; lookup only
  const Transitions* currentTransitions = nullptr;
};

}  // namespace game::fight
