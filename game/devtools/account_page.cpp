// The account at work: earn and spend, log in and out, take the network or the server away and bring them
// back, and see what is still on its way. ./play --scene TestAccount
#include "engine/net/http.h"
#include "engine/platform/device.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/value/text.h"
#include "game/data/account/account_data.h"
#include "game/data/currency/currency_data.h"
#include "game/data/settings.h"
#include "game/net/login/login.h"

namespace game {

using engine::Label;
using engine::Ref;

// The labels for state, account and waiting changes are polled anew in every Update, while the
// story is fed by the events of Login through Tell. So the buttons' methods only act and needn't
// refresh those three labels.
class AccountPage : public engine::Component {
 public:
  Ref<Label> state, account, onItsWay, story;
  Ref<engine::SceneObject> network, server;  // buttons
  Ref<engine::Image> light;

  void Start() override {
    Login& login = Login::Get();
    login.told.Add(this, [this](const LoginNews& news) { Tell(news.text); });
    login.ended.Add(this, [this](bool online) { Tell(online ? "Online." : "Playing offline."); });
    login.restart.Add(this, [this](const std::string&) { Tell("Logged out."); });
  }

  void Update() override {
    // looks.at() throws for a type that has no entry, so a new LoginType needs a line here too.
    static const std::map<LoginType, std::pair<const char*, engine::Color>> looks{
        {LoginType::None, {"not logged in", {0.5f, 0.55f, 0.7f}}},
        {LoginType::Online, {"online", {0.24f, 0.86f, 0.52f}}},
        {LoginType::Offline, {"offline", {1, 0.54f, 0.24f}}}};
    const Login& login = Login::Get();
    const auto& [text, color] = looks.at(login.Type());
    // During a login the name of the current step replaces the text, but the light keeps the color
    // of the present type.
    state->SetText(login.Busy() ? "logging in: " + engine::NameOf(login.StepCurrent()) : text);
    light->color = color;
    const AccountData& data = AccountData::Now();
    account->SetText(AccountInfomation::HaveLoginData()
                         ? "account " + data.id + ", " + AccountInfomation::GetConnectStr()
                         : "this device's own");
    // Counts values, not changes: a change whose d is a map counts once for each member, any other
    // counts as one. A map of three members and one plain number give 4.
    int waiting = 0;
    for (const Change& change : data.changes.All())
      waiting += change.d.IsMap() ? change.d.Members().Size() : 1;
    onItsWay->SetText(waiting == 0 ? "The server knows everything."
                                   : engine::Format("{0} value(s) the server has not confirmed", waiting));
  }

  void Earn() { CurrencyDataSystem::ChangeGold(250); }
  void Spend() { CurrencyDataSystem::ChangeGold(-100); }
  void Gems() { CurrencyDataSystem::ChangeGem(5, ConsumeGemPos::DAILY_GIFT_REWARD); }
  void Guest() { Login::Get().AsGuest(); }
  void Facebook() { Login::Get().WithFacebook(); }
  void LogOut() { Login::Get().CreateForceLogout(); }

  // For the desktop only: the cast isn't checked, so the device must really be a DesktopDevice.
  // The button's text is read back from the device after the switch and names what the next press
  // will do.
  void SwitchNetwork() {
    auto& device = static_cast<engine::DesktopDevice&>(engine::Device::Get());
    device.SetReach(device.Online() ? engine::Reach::None : engine::Reach::Local);
    SetText(*network, device.Online() ? "Network off" : "Network on");
  }
  // The stand-in goes on running, but answers nobody.
  void SwitchServer() {
    isGone = !isGone;
    const std::string& gate = TheSettings().gate;
    // The address is cut before "/r1/": a gate "HOST/r1/login" gives "HOST/behave". Without that
    // part find() returns npos, and the whole gate stays in front.
    engine::Send(
        {.url = gate.substr(0, gate.find("/r1/")) + "/behave", .form = {{"drop", isGone ? "1" : "0"}}});
    // The text follows isGone and doesn't wait for an answer to the request.
    SetText(*server, isGone ? "Server back" : "Server away");
  }

 private:
  // The button needs a child named "Text" that carries a Label.
  static void SetText(engine::SceneObject& button, const char* text) {
    button.Find("Text")->Get<Label>()->SetText(text);
  }
  // Keeps the last five texts, oldest on top: a sixth pushes out the first. Empty texts are
  // dropped, so they take up no line.
  void Tell(const std::string& text) {
    if (text.empty()) return;
    lines.push_back(text);
    if (lines.size() > 5) lines.erase(lines.begin());
    story->SetText(engine::Join(lines, "\n"));
  }

  std::vector<std::string> lines;
  bool isGone = false;
};
DESCRIBE(AccountPage, state, account, onItsWay, story, network, server, light, Earn, Spend, Gems, Guest,
         Facebook, LogOut, SwitchNetwork, SwitchServer);

}  // namespace game
