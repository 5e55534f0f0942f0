// Components that give the label beside them a key's text whenever it is shown. Every label reads rich text,
// so the four differ in name only.
#include "engine/object/class_info.h"
#include "game/services/texts/localize_manager.h"

namespace game::services {

class LocalizeTextLabel : public engine::Component {
 public:
  std::string skey;
  std::vector<std::string> values;

  void Enabled() override {
    engine::Json keyed = engine::Json::Map();
    keyed["key"] = skey;
    keyed["with"] = engine::Json::List(values.begin(), values.end());
    engine::Wording wording;
    engine::ReadKindly(wording, keyed);
    LocalizeManager::Write(*Get<engine::Label>(), wording);
  }
};
class LocalizeRichLabel : public LocalizeTextLabel {};
class LocalizeTextLabelWithParams : public LocalizeTextLabel {};
class LocalizeRichLabelWithParams : public LocalizeTextLabel {};

DESCRIBE(LocalizeTextLabel, skey);
DESCRIBE(LocalizeRichLabel, skey);
DESCRIBE(LocalizeTextLabelWithParams, skey, values);
DESCRIBE(LocalizeRichLabelWithParams, skey, values);

}  // namespace game::services
