/*
 * Holds the one registry of handlers, built on first use so that static objects elsewhere can fill
 * it in whatever order they start.
 */
#include "standin/server/handlers.h"

namespace standin {

Handlers& Handlers::All() {
  static Handlers all;
  return all;
}

void Handlers::Add(const char* code, Entry entry) {
  if (!answers.emplace(code, std::move(entry)).second)
    throw std::logic_error(std::string("'") + code + "' is answered twice");
}

}  // namespace standin
