// What a service of the phone will say, in a later tick. co_await gives false if it never answered.
//
//   const Answer<Purchase> bought = Store::Get().Buy("gem099");
//   const bool answered = co_await bought;
//   if (answered && bought->end == PurchaseEnd::Paid) ...
#pragma once

#include "engine/time/routine.h"
#include "engine/time/timers.h"

namespace engine {

template <class T>
class Answer {
 public:
  bool Came() const { return outcome.Ok(); }
  const T& operator*() const { return *value; }  // once it came
  const T* operator->() const { return value.get(); }

  // Gives the function that answers. Dropping that function means that no answer comes.
  std::function<void(T)> Promise() {
    const auto pledge = std::make_shared<Pledge>();
    outcome = pledge->Get();
    return [pledge, value = value](T answer) {
      *value = std::move(answer);
      pledge->End(true);
    };
  }

  // After so many real seconds `answer` is called and what it gives is the answer. It is never called if its
  // owner is gone by then.
  static Answer Later(float seconds, Referable* owner, std::function<T()> answer) {
    Answer made;
    const auto call = [give = made.Promise(), answer = std::move(answer)] { give(answer()); };
    Timers::Get().After(seconds, Callback<>(owner, call), TimeKind::Real);
    return made;
  }

 private:
  template <class U>
  friend EndOfOutcome operator co_await(const Answer<U>& answer);
  std::shared_ptr<T> value = std::make_shared<T>();
  Outcome outcome;
};
template <class T>
EndOfOutcome operator co_await(const Answer<T>& answer) {
  return EndOfOutcome(answer.outcome);
}

}  // namespace engine
