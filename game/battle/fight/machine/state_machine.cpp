/*
 * Keeps one current state and replaces it when a guard allows. A tick looks for a transition
 * first, so a state entered by it gets its first tick in the same call.
 */
#include "game/battle/fight/machine/state_machine.h"

namespace game::fight {

void StateMachine::AddTransition(IState& from, IState& to, Condition condition) {
  transitions[&from].push_back({&to, std::move(condition)});
}

void StateMachine::AddAnyTransition(IState& to, Condition condition) {
  anyTransitions.push_back({&to, std::move(condition)});
}

void StateMachine::SetState(IState& state) {
  if (&state == currentState) return;
  if (currentState) currentState->OnStateExit();
  currentState = &state;
  stateChanged.Raise(&state);
  const auto from = transitions.find(&state);
  // An unordered_map keeps its elements in place when it grows, so this pointer outlasts later
  // additions. It is set before OnStateEnter, which may itself call SetState.
  currentTransitions = from == transitions.end() ? nullptr : &from->second;
  state.OnStateEnter();
}

void StateMachine::Tick() {
  if (IState* next = GetTransition()) SetState(*next);
  if (currentState) currentState->Tick();
}

IState* StateMachine::GetTransition() const {
  for (const Transitions* list : {&anyTransitions, currentTransitions}) {
    if (!list) continue;
    for (const Transition& transition : *list) {
      if (transition.condition()) return transition.to;
    }
  }
  return nullptr;
}

}  // namespace game::fight
