/*
 * Builds the JSON text of a frame as its Layout prescribes, and reads a reply's status and request
 * id.
 */
#include "protocol/message.h"

namespace protocol {

std::string WriteFrame(const char* code, const Layout& layout, Json fields, int64_t id) {
  const bool hasId = layout.id != Layout::Id::None;
  // Under Id::Zero the key is still written, but the caller's id gives way to 0.
  if (!layout.TakesId()) id = 0;
  Json frame;
  if (hasId && layout.idFirst) frame[layout.idKey] = id;
  frame["c"] = code;
  if (layout.inData) {
    frame["d"] = std::move(fields);
  } else {
    for (auto& [key, value] : fields.Members()) frame[key] = std::move(value);
  }
  // With idFirst this repeats the value set above; in a flat frame it also overrides a field of
  // the same key.
  if (hasId) frame[layout.idKey] = id;
  return frame.Write();
}

const char* TextOf(Status status) {
  static constexpr std::array kTexts{"",
                                     "System error",
                                     "Login require",
                                     "User not online",
                                     "Restrict action",
                                     "Invalid param",
                                     "Duplicate transaction",
                                     "Auth error",
                                     "Permission denied",
                                     "PvP Room not exist"};
  // The texts follow the order of Status. A negative status becomes a huge size_t, so one
  // comparison covers both ends.
  const size_t place = static_cast<size_t>(status);
  return place < kTexts.size() ? kTexts[place] : "Unknown error";
}

int64_t ResBase::RequestId() const {
  // A payload that is no map, or whose "tId" is no whole number, counts as having no id.
  const Json* id = d.IsMap() ? d.Find("tId") : nullptr;
  return id && id->IsWhole() ? id->Whole() : 0;
}

}  // namespace protocol
