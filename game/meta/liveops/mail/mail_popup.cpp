// The mailbox: a list of mails, of which one at a time unfolds to show its text and gifts.
#include <charconv>

#include "engine/ui/arrangers.h"
#include "engine/ui/properties.h"
#include "engine/value/text.h"
#include "game/core/time/network_clock.h"
#include "game/core/time/time_texts.h"
#include "game/state/liveops/mail/mail_manager.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/key_or_text.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::liveops {
using engine::Frame;
using MailManager::MailData;

namespace {
// Lists the mails by id and lets one row at a time grow to full height. MailManager owns the
// mails; rows keep only an id and look the mail up again at each use, since it may be gone by
// then. The popup and its rows share `unfolded` and `isMoving`, which block clicks on other rows
// and during a move. Unfolding first has the popup scroll the row to the top and make room, then
// grows the row; folding gives the room back and shrinks it. After a deletion the whole list is
// built anew.
constexpr float kMailFolded = 100, kMailGap = 113, kMailUnfolded = 890, kMailSeconds = 0.2f;
}

// The two classes refer to each other, so the popup's members need this name before the row is
// defined.
class EachMailUI;

class MailSystemPopUp : public BasePopupUI {
 public:
  Ref<engine::ScrollView> scroll;
  engine::TemplateRef row;
  bool isMoving = false;  // a mail is folding or unfolding
  // Set when a row starts to unfold and cleared only when it has folded completely, so it also
  // covers both movements.
  Ref<EachMailUI> unfolded;

  void Opened() override;
  engine::Routine DoMove(int position);  // brings the row to the top, and makes room for it
  // Undoes DoMove: scrolling works again, the extra room goes, and the scroll view gets back its
  // usual size.
  void ReturnToOriScale();
  void UpdateBtnClaimAll();
  void BtnClaimAll();
  void BtnDeleteAll();

 private:
  void SetupMailInboxes(const std::vector<std::string>& ids);
  bool AreGiftsWaiting() const;
  // Each row takes 113 and an unfolded one needs 890 more. Ten mails make 1130 folded and 2020
  // with one open.
  void SetRoom(float extra) {
    scroll->content->SetHeight(static_cast<float>(listIdAll.size()) * kMailGap + extra);
  }

  // The mails as shown, top first. Claiming and deleting all work on this list, so a mail that
  // came after it was built is left alone.
  std::vector<std::string> listIdAll;
};
DESCRIBE(MailSystemPopUp, scroll, row, BtnClaimAll, BtnDeleteAll);

class EachMailUI : public engine::Component {
 public:
  void Init(const MailData& mail, MailSystemPopUp& owner, int place) {
    id = mail.id;
    mailPopUp = &owner;
    position = place;
    const kit::View parts(object);
    // The first line of the title text becomes the header and the second the subject; further
    // lines are dropped, and missing ones are shown as empty.
    const std::vector<std::string> lines = engine::Split(mail.t, "\n");
    parts.SetText("Header", kit::KeyOrText(lines.empty() ? "" : lines[0]));
    parts.SetText("Subject", kit::KeyOrText(lines.size() > 1 ? lines[1] : ""));
    parts.SetText("Message", kit::KeyOrText(mail.m).Now() + "\n");
    parts.SetText("Age", AgeOf(mail));
    parts.Show("Go", !mail.l.empty());
    ShowGifts(mail);
    Refresh();
  }

  // Redraws what reading, claiming or folding changes. If the mail is gone, the row stays as it
  // was.
  void Refresh() {
    const MailData* mail = MailManager::Find(id);
    if (!mail) return;
    const kit::View parts(object);
    const bool hasGifts = MailManager::HasUnclaimedGifts(*mail);
    parts.SetPicture("Letter", mail->ir ? "passes/letter_read" : "passes/letter");
    parts.Show("Present", hasGifts);
    // The open row doesn't carry the mark, so this has to run again after `unfolded` changes.
    parts.Show("Read", mail->ir && mailPopUp->unfolded.Get() != this);
    parts.Show("Claim", hasGifts);
    parts.Show("Ok", !hasGifts);
    parts.Get<engine::FadeGroup>("Gifts").alpha = hasGifts ? 1 : 0.45f;
  }

  // The first click marks the mail as read. A later one claims gifts that are still waiting.
  // Either way the row then folds or unfolds, unless a move is under way or another mail is open.
  void OnEachMailClick() {
    const MailData* mail = MailManager::Find(id);
    const bool isUnfolded = mailPopUp->unfolded.Get() == this;
    if (!mail || mailPopUp->isMoving || (mailPopUp->unfolded && !isUnfolded)) return;
    if (!mail->ir) {
      MailManager::ReadMail(id);
    } else if (MailManager::HasUnclaimedGifts(*mail)) {
      OnClaimBtnClick();
    }
    isUnfolded ? TweenToOriginSize() : void(Run(Unfold()));
  }

  void OnClaimBtnClick() {
    const MailData* mail = MailManager::Find(id);
    if (!mail || mail->g.empty()) return;
    if (mail->ic) return ToastManager::Refuse(engine::Texts::Of("mail-claimed"));
    if (!MailManager::AreGiftsKnown(*mail))
      return ToastManager::Refuse(engine::Texts::Of("mail-unknown-gift"));
    // Looks the mail up by id and doesn't use `mail`, because this runs later, when that pointer
    // may no longer hold.
    const auto taken = [this] {
      MailManager::ClaimCommon(id);
      Refresh();
      mailPopUp->UpdateBtnClaimAll();
    };
    kit::ClaimFlow::Claim({.rewards = MailManager::GiftsOf(*mail),
                           .server = kit::ClaimFlow::Server::MustHear,
                           .title = engine::Wording::Key("mail-gifts"),
                           .taken = {this, taken}});
  }

  void OnGoBtnClick() {
    if (const MailData* mail = MailManager::Find(id)) MailManager::OpenLink(*mail);
  }

  void TweenToOriginSize() {
    if (mailPopUp->unfolded.Get() == this && !mailPopUp->isMoving) Run(Fold());
  }
  // Must run while the message has its final width. With gifts the box keeps a fixed height and
  // scrolls; without them it grows with the text. A text of 700 gives a box of 435 with gifts and
  // of 700 without.
  void AdjustDetailTxtSize() {
    constexpr float kAboveGifts = 435;
    const kit::View parts(object);
    Frame& box = parts.Get<Frame>("Letterbox");
    const float height = parts.Get<engine::Label>("Message").PreferredHeight(box.Width());
    parts.Get<Frame>("Message").SetHeight(height);
    box.SetHeight(parts.Get<engine::ScrollView>("Letterbox").scrolls ? kAboveGifts : height);
  }

 private:
  static std::string AgeOf(const MailData& mail) {
    constexpr int64_t kLatest = 200'000'000'000'000;  // Unix milliseconds that a date can hold
    int64_t sent = 0;
    // On text that isn't a number, or one too large, `sent` stays 0 and the age is left empty.
    // "1700000000000" milliseconds become 1700000000 seconds below.
    std::from_chars(mail.st.data(), mail.st.data() + mail.st.size(), sent);
    if (sent <= 0 || sent > kLatest) return "";
    return TimeFromToGoogle::GetAgoTimeMHD(
        TimeFromToGoogle::Instance()->Since(DateTime::FromUnix(sent / 1000)));
  }

  void ShowGifts(const MailData& mail) {
    const kit::View parts(object);
    const rewards::Rewards gifts = MailManager::GiftsOf(mail);
    // From four gifts on, the cells are smaller and stand closer together.
    const bool areMany = gifts.size() > 3;
    parts.Show("Gifts", !mail.g.empty());
    if (areMany) parts.Get<engine::Grid>("Gifts").SetSpacing({-6, -23});
    for (const rewards::RewardBonus& gift : gifts) {
      kit::ItemInfoIcon& cell = kit::ItemInfoIcon::Make(parts.Find("Gifts"), gift.rewardItem);
      cell.Set(gift);
      cell.Get<Frame>()->SetZoom(areMany ? 0.75f : 0.85f);
    }
    // AdjustDetailTxtSize reads this flag later to tell whether room must be left for gifts.
    parts.Get<engine::ScrollView>("Letterbox").scrolls = !mail.g.empty();
  }

  engine::RunningTween TweenHeight(float to) {
    Frame& frame = *Get<Frame>();
    return engine::Tween(frame).To(engine::kSize, {frame.Width(), to}, kMailSeconds).InRealTime();
  }

  // `isMoving` stays set across all the waits, so no click can start a second move. `unfolded` is
  // set before Refresh, which reads it. The inside is shown before its text is measured, and only
  // once the row has grown.
  engine::Routine Unfold() {
    mailPopUp->isMoving = true;
    mailPopUp->unfolded = this;
    Refresh();
    co_await mailPopUp->DoMove(position);
    kit::View(object).SetPicture({}, "kit/card_own");
    co_await TweenHeight(kMailUnfolded);
    kit::View(object).Show("Inside", true);
    AdjustDetailTxtSize();
    mailPopUp->isMoving = false;
  }

  engine::Routine Fold() {
    mailPopUp->isMoving = true;
    mailPopUp->ReturnToOriScale();
    kit::View(object).Show("Inside", false);
    co_await TweenHeight(kMailFolded);
    kit::View(object).SetPicture({}, "kit/card");
    // Cleared before Refresh, so that the mark of a read mail comes back.
    mailPopUp->unfolded = nullptr;
    mailPopUp->isMoving = false;
    Refresh();
  }

  std::string id;
  int position = 0;
  Ref<MailSystemPopUp> mailPopUp;
};
DESCRIBE(EachMailUI, OnEachMailClick, OnClaimBtnClick, OnGoBtnClick, Refresh, TweenToOriginSize,
         AdjustDetailTxtSize);

// A mail that is unread or has gifts waiting moves to the top in its turn.
void MailSystemPopUp::Opened() {
  std::vector<std::string> ids;
  // Each insertion at the front pushes the earlier ones down. From a read mail A, an unread B and
  // a C with gifts comes the order C, B, A; read mails without gifts keep their order.
  for (const MailData& mail : MailManager::Mails())
    ids.insert(!mail.ir || MailManager::HasUnclaimedGifts(mail) ? ids.begin() : ids.end(), mail.id);
  SetupMailInboxes(ids);
}

void MailSystemPopUp::SetupMailInboxes(const std::vector<std::string>& ids) {
  listIdAll = ids;
  // The rows that set these two are removed below and may not get to reset them.
  unfolded = nullptr;
  isMoving = false;
  // Walks over a copy, since removing rows can change the list of children.
  for (engine::SceneObject* old : std::vector(scroll->content->object->Children())) {
    old->SetActive(false);
    Destroy(*old);
  }
  const kit::View parts(object);
  parts.Show("Empty", ids.empty());
  parts.Show("Mails", !ids.empty());
  parts.Show("DeleteAll", !ids.empty());
  for (int position = 0; position < std::ssize(ids); ++position) {
    engine::SceneObject& entry = Clone(*row, {.parent = scroll->content->object});
    entry.name = "Row" + std::to_string(position);
    // Find's result is used without a check, so each id must still belong to a mail.
    entry.Get<EachMailUI>()->Init(*MailManager::Find(ids[position]), *this, position);
  }
  ReturnToOriScale();
  UpdateBtnClaimAll();
}

engine::Routine MailSystemPopUp::DoMove(int position) {
  scroll->Stop();
  scroll->scrolls = false;
  // The room comes before the scrolling; without it the lowest rows couldn't reach the top. Row 3
  // is brought to 339.
  SetRoom(kMailUnfolded);
  co_await engine::Tween(scroll->content)
      .To(engine::kAnchoredY, static_cast<float>(position) * kMailGap, kMailSeconds)
      .Ease(engine::Ease::Linear)
      .InRealTime();
  scroll->Get<Frame>()->SetHeight(kMailUnfolded);
  // Sets the same position again, now that the view has its new height.
  scroll->ScrollTo({0, static_cast<float>(position) * kMailGap}, true);
}

void MailSystemPopUp::ReturnToOriScale() {
  scroll->scrolls = true;
  SetRoom(0);
  scroll->Get<Frame>()->SetSizeBeyondAnchors({});
}

bool MailSystemPopUp::AreGiftsWaiting() const {
  return std::ranges::any_of(listIdAll, [](const std::string& id) {
    const MailData* mail = MailManager::Find(id);
    return mail && MailManager::HasUnclaimedGifts(*mail);
  });
}

void MailSystemPopUp::UpdateBtnClaimAll() { kit::View(object).Show("ClaimAll", AreGiftsWaiting()); }

void MailSystemPopUp::BtnClaimAll() {
  // ClaimAll isn't called unless the claim flow may begin, and nothing is redrawn when it returns
  // false.
  if (!kit::ClaimFlow::Begin(kit::ClaimFlow::Server::MustHear) || !MailManager::ClaimAll(listIdAll)) return;
  for (EachMailUI* entry : object->AllBelow<EachMailUI>()) entry->Refresh();
  UpdateBtnClaimAll();
  // Gifts that still wait after claiming everything are ones that couldn't be claimed, so the
  // player is told why.
  if (AreGiftsWaiting()) ToastManager::Refuse(engine::Texts::Of("mail-unknown-gift"));
}

// DeleteAll returns the ids to show from now on, and the list is rebuilt from them.
void MailSystemPopUp::BtnDeleteAll() {
  if (kit::ClaimFlow::Begin(kit::ClaimFlow::Server::MustHear))
    SetupMailInboxes(MailManager::DeleteAll(listIdAll));
}

}  // namespace game::liveops
