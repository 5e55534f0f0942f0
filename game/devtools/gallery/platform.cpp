// The page of platform bridges: each is called, and its answer shown as it comes.
#include "engine/object/game.h"
#include "engine/platform/device.h"
#include "engine/platform/sign_in.h"
#include "engine/ui/label.h"

namespace game {

using namespace engine;

// Start launches one endless routine: CallAll starts Rows, waits nine seconds, destroys the rows
// and begins again. Rows goes through the bridges in a fixed order, with short waits that let the
// rows appear one after another. Call clones the row template, writes the bridge's name and gives
// back the label for the answer, so a row can already stand there while its bridge is still busy.
class PlatformPage : public Component {
 public:
  TemplateRef row;

  void Start() override { Run(CallAll()); }

 private:
  // Its answer goes into the row that this gives.
  Label& Call(const std::string& call) {
    SceneObject& made = Clone(*row, {.parent = object});
    made.FindBelow("Call")->Get<Label>()->SetText(call);
    return *made.FindBelow("Answer")->Get<Label>();
  }
  static std::string YesNo(bool yes) {
    return yes ? "<color=#6CFF9A>yes</color>" : "<color=#FF5A7A>no</color>";
  }

  Routine CallAll() {
    while (true) {
      Run(Rows());
      co_await Seconds(9);
      // The children are copied into a vector first, so the loop doesn't walk the object's own
      // list while its members are being destroyed.
      for (SceneObject* shown : std::vector<SceneObject*>(object->Children())) Destroy(*shown);
      co_await NextTick();
    }
  }
  Routine Rows() {
    Device& device = Device::Get();
    Call("Device").SetText(device.model + ", " + device.system + ", " + device.language + "-" +
                           device.country);
    Label& reach = Call("Internet");
    reach.SetText(NameOf(device.Reachable()));
    co_await Seconds(0.25f);

    Label& clipboard = Call("Clipboard");
    device.SetClipboard("Ember");
    // The text is read back from the device, so the row shows what the clipboard holds and not
    // what was sent to it.
    clipboard.SetText("keeps <color=#6FF3FF>" + device.Clipboard() + "</color>");
    Label& vibration = Call("Vibration");
    device.Vibrate(Vibration::Success);
    vibration.SetText("Success");
    co_await Seconds(0.25f);

    Label& signIn = Call("Sign in");
    const Answer<SignedIn> account = SignIn::Get().Ask("gallery");
    co_await account;
    // The account is looked at only if an answer came; without one the row shows a red no and no
    // name.
    signIn.SetText(YesNo(account.Came() && account->in) + " " + (account.Came() ? account->name : ""));
  }
};
DESCRIBE(PlatformPage, row);

}  // namespace game
