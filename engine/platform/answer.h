// A future: the result of a platform service, available in a later tick. co_await gives false if it never
// answered.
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
  bool Ended() const { return outcome.Ended(); }  // it came, or never will
  const T& operator*() const { return *value; }   // valid once Came()
  const T* operator->() const { return value.get(); }

  // Returns the function that sets the result. If that function is dropped, co_await gives false.
  std::function<void(T)> Promise() {
    const auto pledge = std::make_shared<Pledge>();
    outcome = pledge->Get();
    return [pledge, value = value](T answer) {
      *value = std::move(answer);
      pledge->End(true);
    };
  }

  // Calls `answer` after so many real seconds and takes its return value as the result. It is never called
  // if its owner is gone by then.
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
