/*
 * Keeps each kind of a save in a JSON file of its own, whose head tells the version, account,
 * sequence number, the kinds written with it and a checksum. Loading reads the current and the
 * .old file of each kind, tries their numbers from the newest down and restores the first whose
 * kinds are all there. Storing counts the number up and hands the files over as one set.
 * LoadChecked loads again if the caller's reader throws.
 */
#include "engine/file/save.h"

#include <set>

#include "engine/file/cipher.h"
#include "engine/file/load_checked.h"
#include "engine/value/log.h"
#include "engine/value/text.h"

namespace engine {

// One readable file of a kind.
struct Save::Copy {
  bool isOld;
  Json content;
  int64_t Number() const { return content.At("number").Whole(); }
};

namespace {

// Taken over the data as Write gives it, not over the file's bytes: parsing and writing again must
// yield the text that Store has hashed.
std::string SumOf(const Json& data) { return ToHex(Sha256(data.Write())); }

Json ReadWhole(const std::string& text, const std::string& kind, int version) {
  Json json = Json::Parse(text);
  if (json.At("kind").Text() != kind) throw std::runtime_error("it holds another kind");
  if (json.At("version").Int() > version) throw std::runtime_error("a newer version of the game wrote it");
  const int64_t number = json.At("number").Whole();
  // A negative number would mean "not read yet" to Store, and the upper bound leaves it room to
  // count up without overflow.
  if (number < 0 || number > INT64_MAX / 2) throw std::runtime_error("its number can't be counted on from");
  // The results are dropped: a name that isn't text has to fail here, where ReadCopies catches it,
  // and not in IsWhole.
  for (const Json& other : json.At("with").Items()) other.Text();
  if (SumOf(json.At("data")) != json.At("sum").Text()) throw std::runtime_error("its content was changed");
  return json;
}

void SetAside(const std::string& file, const std::string& why) {
  Files& files = Files::Get();
  std::string aside = file + ".damaged";
  for (int i = 2; files.Exists(aside); ++i) aside = file + ".damaged" + std::to_string(i);
  // Restore also calls this for kinds that may have no file, so a failed move is neither logged
  // nor noted.
  if (!files.Move(file, aside)) return;
  LogWarning(file + " was set aside: " + why);
  files.damaged.push_back(file);
}

}  // namespace

Save::Save(std::string account, OrderedMap<std::string, int> kinds)
    : account(std::move(account)), kinds(std::move(kinds)) {}

std::string Save::FileOf(const std::string& kind) const {
  // "user" becomes saves/device/user.json without an account and saves/account-anna/user.json for
  // "anna". DeleteAccounts relies on the prefix, which also keeps an account named "device" out of
  // the device's folder.
  return "saves/" + (account.empty() ? "device" : "account-" + UrlEscape(account)) + "/" + kind + ".json";
}

void Save::DeleteAccounts() {
  Files& files = Files::Get();
  for (const std::string& file : files.AllIn("saves")) {
    if (file.starts_with("saves/account-")) files.Remove(file);
  }
}

Save::Copies Save::ReadCopies() const {
  Copies copies;
  for (const auto& [kind, version] : kinds) {
    std::vector<Copy>& found = copies[kind];
    for (const bool isOld : {false, true}) {
      const std::string file = FileOf(kind) + (isOld ? ".old" : "");
      const std::optional<std::string> text = Files::Get().Read(file);
      if (!text) continue;
      try {
        Json content = ReadWhole(*text, kind, version);
        if (content.At("account").Text() != account)
          throw std::runtime_error("it belongs to another account");
        found.push_back({isOld, std::move(content)});
      } catch (const std::exception& e) {
        if (!isOld) SetAside(file, e.what());  // the next set replaces a damaged predecessor
      }
    }
  }
  return copies;
}

const Save::Copy* Save::Find(const Copies& copies, const std::string& kind, int64_t wanted) {
  const std::vector<Copy>* found = copies.Find(kind);
  if (!found) return nullptr;
  // If both files have the same number, the current one is found, since ReadCopies adds it before
  // .old.
  const auto copy = std::ranges::find(*found, wanted, &Copy::Number);
  return copy == found->end() ? nullptr : &*copy;
}

// A set lacks something only if one of its files names a kind that has no copy with this number.
// If user 7 was written with inventory, but inventory is only there as 6, then 7 is not whole.
// Names that this save doesn't have are passed over.
bool Save::IsWhole(const Copies& copies, int64_t wanted) const {
  for (const auto& [kind, version] : kinds) {
    const Copy* copy = Find(copies, kind, wanted);
    if (!copy) continue;
    for (const Json& other : copy->content.At("with").Items()) {
      if (kinds.Has(other.Text()) && !Find(copies, other.Text(), wanted)) return false;
    }
  }
  return true;
}

Save::Parts Save::Restore(const Copies& copies, int64_t wanted) const {
  Parts parts;
  for (const auto& [kind, version] : kinds) {
    const Copy* copy = Find(copies, kind, wanted);
    const std::string file = FileOf(kind);
    // This must come before the move below, which gives the name of the current file to the .old
    // one.
    if (!copy || copy->isOld) SetAside(file, "it does not belong to the rest");
    if (!copy) continue;
    if (copy->isOld) Files::Get().Move(file + ".old", file);
    parts[kind] = {copy->content.At("data"), copy->content.At("version").Int()};
  }
  return parts;
}

std::optional<Save::Parts> Save::Load() {
  const Copies copies = ReadCopies();
  std::set<int64_t, std::greater<>> numbers;
  for (const auto& [kind, found] : copies) {
    for (const Copy& copy : found) numbers.insert(copy.Number());
  }
  // The highest number seen counts, even if an older set is restored: with 7 broken and 6 loaded,
  // the next Store writes 8.
  number = numbers.empty() ? 0 : *numbers.begin();
  for (const int64_t wanted : numbers) {
    if (IsWhole(copies, wanted)) return Restore(copies, wanted);
  }
  for (const auto& [kind, found] : copies) {
    for (const Copy& copy : found)
      SetAside(FileOf(kind) + (copy.isOld ? ".old" : ""), "the rest of it is missing");
  }
  return {};
}

Outcome Save::Store(const OrderedMap<std::string, Json>& parts) {
  if (number < 0) Load();  // whatever lies there is set aside or kept as the set before
  ++number;
  Json with = Json::List();
  for (const auto& [kind, data] : parts) with.Add(kind);
  std::vector<NamedBytes> set;
  for (const auto& [kind, data] : parts) {
    const int* version = kinds.Find(kind);
    // Thrown before anything is handed to WriteSet, so no file has changed yet.
    if (!version) throw std::logic_error("this save has no '" + kind + "'");
    std::string content = data.Write();  // by far the longest part: the rest is put around it
    std::string head = Json(Json::Map{{"kind", kind},
                                      {"version", *version},
                                      {"account", account},
                                      {"number", number},
                                      {"with", with},
                                      {"sum", ToHex(Sha256(content))}})
                           .Write();
    // The head's closing brace becomes a comma, then the data and a new brace follow:
    // {"kind":"user",...} turns into {"kind":"user",...,"data":{...}}.
    head.back() = ',';
    content.insert(0, head + "\"data\":").append(1, '}');
    set.push_back({FileOf(kind), std::move(content)});
  }
  return Files::Get().WriteSet(std::move(set));
}

Json SavedIn(const std::string& text, const std::string& kind, int version) {
  return ReadWhole(text, kind, version).At("data");
}

bool LoadChecked(Save& save, const std::function<void(const Save::Parts&)>& read) {
  constexpr int kSets = 2;  // the last one and the one before it
  for (int i = 0; i < kSets; ++i) {
    const std::optional<Save::Parts> parts = save.Load();
    if (!parts) break;
    try {
      read(*parts);
      return true;
    } catch (const std::exception& e) {
      // Restore has moved the files of this set to their current names, so these are the ones to
      // set aside. The next Load then finds what is left, such as .old files.
      for (const auto& [kind, part] : *parts) SetAside(save.FileOf(kind), e.what());
    }
  }
  return false;
}

}  // namespace engine
