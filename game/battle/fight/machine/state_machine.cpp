#include "game/battle/fight/machine/state_machine.h"

namespace game::fight {

void StateMachine::AddTransition(IState& from, IState& to, Condition condition) {
  transitions.push_back({&from, &to, std::move(condition)});
}

void StateMachine::AddAnyTransition(IState& to, Condition condition) {
  transitions.push_back({nullptr, &to, std::move(condition)});
}

void StateMachine::SetState(IState& state) {
  if (&state == currentState) return;
  if (currentState) currentState->OnStateExit();
  currentState = &state;
  stateChanged.Raise(&state);
  state.OnStateEnter();
}

void StateMachine::Tick() {
  if (IState* next = GetTransition()) SetState(*next);
  if (currentState) currentState->Tick();
}

IState* StateMachine::GetTransition() const {
  for (const Transition& transition : transitions) {
    if (!transition.from && transition.condition()) return transition.to;
  }
  for (const Transition& transition : transitions) {
    if (transition.from && transition.from == currentState && transition.condition()) return transition.to;
  }
  return nullptr;
}

}  // namespace game::fight
