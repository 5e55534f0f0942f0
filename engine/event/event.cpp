/*
 * Calls a bound operation with either the argument stored in the binding or the one that was
 * raised, first converted to the type the operation takes.
 */
#include "engine/event/event.h"

namespace engine {
namespace {

struct ToNumber {
  double operator()(std::monostate) const { return 0; }
  double operator()(const std::string&) const { return 0; }
  double operator()(const Ref<Referable>&) const { return 0; }
  template <class T>
  double operator()(T value) const {
    return value;
  }
};

// A number serves for another kind of number; anything else must fit or is left out.
Argument Fitted(const Argument& value, Operation::Takes takes) {
  // Text, objects and an absent value count as 0. So 2.7 gives the int 2 and the bool true, while
  // a number given to a text operation becomes an empty string.
  const double number = std::visit(ToNumber(), value);
  switch (takes) {
    case Operation::Takes::Nothing:
      return {};
    case Operation::Takes::Bool:
      return number != 0;
    case Operation::Takes::Int:
      return static_cast<int>(number);
    case Operation::Takes::Float:
      return static_cast<float>(number);
    case Operation::Takes::Text:
      return std::holds_alternative<std::string>(value) ? value : std::string();
    case Operation::Takes::Object:
      return std::holds_alternative<Ref<Referable>>(value) ? value : Ref<Referable>();
  }
  return {};
}

}  // namespace

void BoundCall::operator()(const Argument& raised) const {
  Referable* object = target.Get();
  if (!object || !operation) return;
  // A stored argument wins over the raised one; monostate means that none was stored.
  const bool fixed = !std::holds_alternative<std::monostate>(argument);
  Guarded(object, operation->name,
          [&] { operation->call(*object, Fitted(fixed ? argument : raised, operation->takes)); });
}

}  // namespace engine
