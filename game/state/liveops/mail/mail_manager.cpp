/*
 * Keeps the account's mails and changes them ahead of the server. Setup replaces the list with
 * each reply, then marks again the claims that were reported but still look unclaimed in it.
 * Reading, claiming and deleting look mails up by id, change their flags ir (read) and ic
 * (claimed), and send a report where the server needs one. ShowBadges follows changes to the read
 * flags, so the home's badge fits the list.
 */
#include "game/state/liveops/mail/mail_manager.h"

#include "engine/platform/device.h"
#include "engine/value/log.h"
#include "game/data/account/account_data.h"
#include "game/net/session/ask_until_told.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/rewards/claim.h"

namespace game::liveops::MailManager {
namespace {

struct Inbox {
  std::vector<MailData> mails;
};
engine::Scoped<Inbox> inbox(engine::Scope::Account);

MailData* Listed(const std::string& id) {
  const auto found = std::ranges::find(inbox->mails, id, &MailData::id);
  return found == inbox->mails.end() ? nullptr : &*found;
}

bool HasUnclaimedGifts(const std::string& id) {
  const MailData* mail = Listed(id);
  // The qualified name is needed: inside this unnamed namespace the plain one finds only this
  // overload, which takes an id.
  return mail && MailManager::HasUnclaimedGifts(*mail);
}

std::optional<RewardItem> ItemOf(const protocol::Gift& gift) {
  return engine::FromName<RewardItem>(ConvertGiftNameToEnum(gift.n));
}

void ShowBadges() {
  home::SetBadge(home::Entry::Mail, !AllMailRead());
  // Runs after the badge is set.
  home::MenuHomeNotification::UpdateNoti();
}

const AfterLogin readMails(LoginRead::Mail, [] { AskUntilTold(protocol::Get100Mail{}); });
const ReadEachDay<protocol::Get100Mail> newMails;  // an event that has ended may have left some
const OnReply<protocol::Get100Mail> mailsRead([](const auto&, const auto& told) { Setup(told); });
const OnPush<protocol::NewMail> mailAnnounced([](const protocol::Nothing&) {});  // the next read brings it
const home::AtMoment mailBadgeAtHome(home::Moment::Mail, [](home::Hub&) { ShowBadges(); });
const home::Prepares mailsForTheMailbox(home::Need::Mail, [] { return Ask(protocol::Get100Mail{}); });

}  // namespace

void Setup(const protocol::MailRespond1& told) {
  inbox->mails = told.arr;
  const auto isSettled = [](const protocol::ClaimMail& claim, int64_t) {
    // A claim is settled once none of its mails is listed with unclaimed gifts. Mails that have
    // left the list count as settled, so their claims aren't kept open.
    return std::ranges::none_of(claim.arr, [](const std::string& id) { return HasUnclaimedGifts(id); });
  };
  for (const protocol::ClaimMail& claim : Unlisted<protocol::ClaimMail>(isSettled)) {
    for (const std::string& id : claim.arr) {
      // Without this, a reply that was sent before the claim arrived would offer the same gifts
      // again.
      if (MailData* mail = Listed(id)) mail->ir = mail->ic = true;
    }
  }
  ShowBadges();
}

const std::vector<MailData>& Mails() { return inbox->mails; }
const MailData* Find(const std::string& id) { return Listed(id); }
bool AllMailRead() { return std::ranges::all_of(Mails(), &MailData::ir); }

std::string ConvertGiftNameToEnum(const std::string& name) {
  using Rule = std::pair<std::string, std::string>;
  const auto has = [&](const std::string& part) { return name.find(part) != name.npos; };
  for (const auto& [part, kind] :
       {Rule{"Stone-", "Stone"}, {"Ticket-", "Ticket"}, {"UnlockShip-", "ship_"}}) {
    // Takes what follows the last dash, so "UnlockShip-12" becomes "ship_12". The dash in each
    // part makes sure that rfind finds one.
    if (has(part)) return kind + name.substr(name.rfind('-') + 1);
  }
  for (const auto& [part, kind] : {Rule{"Spin", "SpinTicket"},
                                   {"WeaponRecipe", "RecipeWeapon"},
                                   {"ArmorRecipe", "RecipeArmor"},
                                   {"EnergyRecipe", "RecipeEnergy"},
                                   {"ChipRecipe", "RecipeChip"}}) {
    // These kinds have no number, so the rest of the name is dropped.
    if (has(part)) return kind;
  }
  if (has("Chest") && has("Rare")) return "KeyRare";
  if (has("Chest") && has("Mythical")) return "KeyMyth";
  // Other names pass unchanged, and ItemOf then decides whether a RewardItem has that name.
  return name;
}

rewards::Rewards GiftsOf(const MailData& mail) {
  rewards::Rewards gifts;
  for (const protocol::Gift& gift : mail.g) {
    const std::optional<RewardItem> item = ItemOf(gift);
    if (!item) engine::LogWarning("a mail has the unknown gift '" + ForLog(gift.n) + "'");
    // Gifts with an amount of zero or less are left out without a warning, while AreGiftsKnown
    // looks only at names.
    if (item && gift.v > 0) gifts.push_back({*item, gift.v});
  }
  return gifts;
}

bool AreGiftsKnown(const MailData& mail) {
  return std::ranges::all_of(mail.g, [](const protocol::Gift& gift) { return ItemOf(gift).has_value(); });
}

void ReadMail(const std::string& id) {
  MailData* mail = Listed(id);
  // exchange marks the mail as read and returns the former flag, so a second reading sends no
  // report.
  if (!mail || std::exchange(mail->ir, true)) return;
  Report(protocol::ReadMail{{id}});
  ShowBadges();
}

void ReadAllMail(const std::vector<std::string>& ids) {
  for (const std::string& id : ids) {
    if (MailData* mail = Listed(id)) mail->ir = true;
  }
  ShowBadges();
}

void ClaimCommon(const std::string& id) {
  MailData* mail = Listed(id);
  if (!mail || !HasUnclaimedGifts(*mail)) return;
  // The gifts stay in the mail, so a caller can still pass it to GiftsOf afterwards. The read flag
  // isn't touched.
  mail->ic = true;
  Report(protocol::ClaimMail{{id}});
}

bool ClaimAll(std::vector<std::string> ids) {
  if (!WebSocketManager::Get().ConnectReady()) return false;
  // Mails without gifts stay in, as all_of holds for an empty list; they are only marked as read
  // below. The loop may use Listed's result unchecked because unlisted ids are removed here.
  std::erase_if(ids, [](const std::string& id) { return !Listed(id) || !AreGiftsKnown(*Listed(id)); });
  Report(protocol::ClaimMail{ids});
  for (const std::string& id : ids) {
    const MailData* mail = Listed(id);
    // This also guards against an id that is given twice: ClaimCommon has set ic by then, so the
    // gifts are granted once.
    if (!HasUnclaimedGifts(*mail)) continue;
    ClaimCommon(id);
    rewards::Claim(GiftsOf(*mail), ConsumeGemPos::NONE);
  }
  ReadAllMail(ids);
  return true;
}

std::vector<std::string> DeleteAll(const std::vector<std::string>& ids) {
  std::vector<std::string> kept, deleted;
  for (const std::string& id : ids) {
    // One that newer mails have pushed out of the list may still hold gifts.
    if (const MailData* mail = Listed(id)) (HasUnclaimedGifts(*mail) ? kept : deleted).push_back(id);
  }
  // The mails stay in the inbox until the next Setup replaces the list, so Find still returns
  // them.
  if (!deleted.empty()) Report(protocol::DeleteMail{deleted});
  ReadAllMail(deleted);  // no badge for what is gone
  return kept;
}

void OpenLink(const MailData& mail) {
  if (mail.l.starts_with("https://") || mail.l.starts_with("http://")) engine::Device::Get().Open(mail.l);
}

}  // namespace game::liveops::MailManager
