/*
 * Reads a cue from JSON, either as the bare name of one clip or field by field, and writes it
 * field by field.
 */
#include "engine/sound/cue.h"

namespace engine {

DESCRIBE(Cue, clips, volume, gap, delay, fade, loop, group);

void Value<Cue>::Read(Cue& to, const Json& from, Reading& reading) {
  if (from.IsText()) {
    to = {};
    if (!from.Text().empty()) to.clips = {from.Text()};
  } else {
    ReadFields(ClassOf<Cue>(), &to, from, reading);
  }
}
Json Value<Cue>::Write(const Cue& from) { return WriteFields(ClassOf<Cue>(), &from); }

}  // namespace engine
