// What a template binds to a moment, as a field of records that stand in lists. An Event can't stand there: a
// list moves its records.
#pragma once

#include "engine/object/scene_object.h"

namespace game::fight {

struct BoundCalls {
  std::vector<engine::BoundCall> calls;
  void Raise() const {
    for (const engine::BoundCall& call : calls) call({});
  }
};

}  // namespace game::fight

template <>
struct engine::Value<game::fight::BoundCalls> {
  using Calls = game::fight::BoundCalls;
  static void Read(Calls& to, const Json& from, Reading& reading) { ReadBound(to.calls, from, reading); }
  static Json Write(const Calls&) { return {}; }
  static void Copy(Calls& to, const Calls& from, const Copying& copying) {
    CopyBound(to.calls, from.calls, copying);
  }
};
