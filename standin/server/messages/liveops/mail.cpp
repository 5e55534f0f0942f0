/*
 * Keeps each player's mailbox and answers the requests to list, read, claim and delete mails.
 * SendMail appends to the kept box, and the handlers then find mails by the ids it gave out.
 * Claiming only sets marks on the mail here.
 */
#include "standin/server/messages/liveops/mail.h"

#include "standin/server/handlers.h"

namespace standin {

void SendMail(Context& c, protocol::MailData mail) {
  Mailbox& box = c.Kept<Mailbox>();
  // The counter does not go down when mails are deleted, so an id is not given out again.
  mail.id = "m" + std::to_string(++box.sent);
  mail.st = std::to_string(c.now.ToUnix() * 1000);
  box.mails.push_back(std::move(mail));
}

namespace {

// It names the game's own texts, so that it is read in the player's language.
const NewAccount welcomeMail([](Context& c) {
  SendMail(c, {.t = "mail-command\nmail-welcome",
               .m = "mail-welcome-text",
               .g = {{"Gold", 2000}, {"Gem", 50}, {"Spin", 1}, {"RareChest", 1}}});
});

bool NamesMail(const std::vector<std::string>& ids, const protocol::MailData& mail) {
  return std::ranges::count(ids, mail.id) > 0;
}

const Answer<protocol::Get100Mail> mailsListed([](Context& c, const auto&) {
  constexpr ptrdiff_t kListed = 100;
  const std::vector<protocol::MailData> all = Context::Peek<Mailbox>(c.account).mails;
  // The newest are at the end: of 130 mails the last 100 are listed, still oldest first.
  return protocol::MailRespond1{{all.end() - std::min(kListed, std::ssize(all)), all.end()}};
});
const Answer<protocol::ReadMail> mailsRead([](Context& c, const auto& told) {
  for (protocol::MailData& mail : c.Kept<Mailbox>().mails) mail.ir |= NamesMail(told.arr, mail);
});
const Answer<protocol::ClaimMail> mailsClaimed([](Context& c, const auto& told) {
  for (protocol::MailData& mail : c.Kept<Mailbox>().mails) {
    // A claimed mail also counts as read.
    if (NamesMail(told.arr, mail)) mail.ir = mail.ic = true;
  }
});
const Answer<protocol::DeleteMail> mailsDeleted([](Context& c, const auto& told) {
  std::erase_if(c.Kept<Mailbox>().mails, [&](const auto& mail) { return NamesMail(told.arr, mail); });
});

}  // namespace
}  // namespace standin
