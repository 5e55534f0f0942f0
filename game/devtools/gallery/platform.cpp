// The page of platform bridges: each is called, and its answer shown as it comes.
#include "engine/object/game.h"
#include "engine/platform/ads.h"
#include "engine/platform/analytics.h"
#include "engine/platform/device.h"
#include "engine/platform/notifications.h"
#include "engine/platform/sign_in.h"
#include "engine/platform/store.h"
#include "engine/ui/label.h"

namespace game {

using namespace engine;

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
    clipboard.SetText("keeps <color=#6FF3FF>" + device.Clipboard() + "</color>");
    Label& vibration = Call("Vibration");
    device.Vibrate(Vibration::Success);
    vibration.SetText("Success");
    co_await Seconds(0.25f);

    Label& open = Call("Store: open");
    const Answer<bool> opened = Store::Get().Open({{.id = "gem099", .price = "$0.99"}});
    co_await opened;
    open.SetText(YesNo(opened.Came() && *opened));
    Label& buy = Call("Store: buy gem099");
    const Answer<Purchase> bought = Store::Get().Buy("gem099");
    co_await bought;
    buy.SetText(bought.Came() ? NameOf(bought->end) + " " + bought->receipt : "no answer");

    Label& signIn = Call("Sign in");
    const Answer<SignedIn> account = SignIn::Get().Ask("gallery");
    co_await account;
    signIn.SetText(YesNo(account.Came() && account->in) + " " + (account.Came() ? account->name : ""));

    Label& ads = Call("Ads: watch one");
    const Answer<bool> adsOpen = Ads::Get().Open("visitor");
    co_await adsOpen;
    Ads::Get().Load(AdKind::Rewarded);
    co_await Until([] { return Ads::Get().IsLoaded(AdKind::Rewarded); });
    ads.SetText("on the screen ...");
    Ads::Get().told.RemoveOwner(this);
    Ads::Get().told.Add(this, [row = Ref<Label>(&ads)](AdKind, AdNews news) {
      if (row) row->SetText(NameOf(news));
    });
    Ads::Get().Show(AdKind::Rewarded, "gallery");

    Label& report = Call("Report");
    const Answer<bool> reports = Analytics::Get().Check();
    co_await reports;
    Analytics::Get().Send({.event = "gallery_seen", .values = {{"page", "platform"}}});
    report.SetText("gallery_seen is sent");
    Label& notice = Call("Notice");
    Notifications::Get().AddChannel({.id = "gallery", .name = "Gallery"});
    const int number = Notifications::Get().Schedule({.channel = "gallery",
                                                      .title = "Starveil",
                                                      .text = "Energy is full",
                                                      .when = Time().Local() + TimeSpan::Seconds(3600)});
    notice.SetText(Format("number {0} in an hour", number));
    Notifications::Get().CancelScheduled();
  }
};
DESCRIBE(PlatformPage, row);

}  // namespace game
