// The dialogs for a player whom the gate turns away: a banned account, a version that is too old.
#include "engine/platform/device.h"
#include "engine/value/format.h"
#include "engine/value/text.h"
#include "game/data/settings.h"
#include "game/ui/notices/waiting.h"
#include "game/ui/popups/base_popup.h"

namespace game {

class ForbiddenPopup : public BasePopupUI {
 public:
  void GotoFanpage() { ServerProcessUI::Instance()->SupportEvent(); }
  void SendMail() {
    engine::Device& device = engine::Device::Get();
    const std::string subject = engine::Format("Feedback for Starveil (Android) version ({0}) - {1} - {2}",
                                               device.appVersion, device.model, device.system);
    device.Open("mailto:" + TheSettings().supportMail + "?subject=" + engine::UrlEscape(subject) + "&body=");
  }
};
DESCRIBE(ForbiddenPopup, GotoFanpage, SendMail);

class VersionOutdatePopup : public BasePopupUI {
 public:
  void OpenStore() { engine::Device::Get().Open(TheSettings().storePage); }
};
DESCRIBE(VersionOutdatePopup, OpenStore);

}  // namespace game
