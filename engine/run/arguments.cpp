/*
 * Turns the command line into Arguments with a table of flags. Each entry tells whether the flag
 * takes a value, whether it is for developers, and how to store it. ReadArguments looks up each
 * word, takes the next one as its value if needed, and calls the setter. Whatever does not fit
 * throws WrongArgument, so a caller gets complete arguments or none.
 */
#include "engine/run/arguments.h"

#include <charconv>
#include <cstdlib>

#include "engine/value/ordered_map.h"

namespace engine {
namespace {

#if STARVEIL_DEV
constexpr bool kDeveloper = true;
#else
constexpr bool kDeveloper = false;
#endif

// T follows from `lowest` unless it is named: a plain 1 reads an int, while seeds name uint64_t
// for the full range.
template <class T>
T Number(const std::string& name, const std::string& text, T lowest) {
  T number{};
  const char* end = text.data() + text.size();
  const auto [rest, error] = std::from_chars(text.data(), end, number);
  // The whole text must be a number: for '12x' parsing stops at the x, before `end`. Empty text
  // and numbers too large for T set `error`.
  if (error != std::errc() || rest != end || number < lowest) {
    throw WrongArgument(name + " takes a whole number from " + std::to_string(lowest) + ", not '" + text +
                        "'");
  }
  return number;
}

// The user's folder for what programs keep.
std::string DataFolder() {
  const char* home = std::getenv("HOME");
  const char* data = std::getenv("XDG_DATA_HOME");
  // An empty variable counts as unset. With /data the folder is /data/starveil; without HOME
  // either, it lies below the current folder.
  if (data && *data) return std::string(data) + "/starveil";
  return std::string(home ? home : ".") + "/.local/share/starveil";
}

void ChooseAccount(Arguments& to, const std::string& name, const std::string& value) {
  if (value != "rich") throw WrongArgument(name + " takes rich, not '" + value + "'");
  to.account = value;
}

struct Flag {
  const char* takes;  // empty: nothing
  bool forDevelopers;
  // A plain function pointer, so the lambdas in the table cannot capture anything.
  void (*set)(Arguments&, const std::string& name, const std::string& value);
};
const OrderedMap<std::string, Flag>& Flags() {
  using A = Arguments;
  using Text = const std::string&;
  static const OrderedMap<std::string, Flag> flags{
      {"--scene", {"NAME", false, [](A& to, Text, Text value) { to.scene = value; }}},
      {"--level", {"N", false, [](A& to, Text name, Text value) { to.level = Number(name, value, 1); }}},
      {"--seed",
       {"N", false, [](A& to, Text name, Text value) { to.seed = Number<uint64_t>(name, value, 0); }}},
      {"--data", {"DIR", false, [](A& to, Text, Text value) { to.data = value; }}},
      {"--offline", {"", false, [](A& to, Text, Text) { to.offline = true; }}},
      {"--headless", {"", true, [](A& to, Text, Text) { to.headless = true; }}},
      {"--ticks",
       {"N", true, [](A& to, Text name, Text value) { to.ticks = Number<int64_t>(name, value, 1); }}},
      {"--touch", {"FILE", true, [](A& to, Text, Text value) { to.touch = value; }}},
      {"--picture", {"FILE.png", true, [](A& to, Text, Text value) { to.picture = value; }}},
      {"--popup", {"KEY", true, [](A& to, Text, Text value) { to.popup = value; }}},
      {"--account", {"rich", true, &ChooseAccount}},
  };
  return flags;
}

}  // namespace

Arguments ReadArguments(const std::vector<std::string>& words) {
  Arguments arguments;
  // Set before the loop, so that --data can replace it.
  arguments.data = DataFolder();
  for (size_t i = 0; i < words.size(); ++i) {
    const Flag* found = Flags().Find(words[i]);
    if (!found) {
      std::string known = "--release";
      for (const auto& [name, one] : Flags()) {
        if (!one.forDevelopers || kDeveloper) known += ", " + name + (*one.takes ? " " : "") + one.takes;
      }
      throw WrongArgument("there is no '" + words[i] + "'; there are " + known);
    }
    if (found->forDevelopers && !kDeveloper) throw WrongArgument(words[i] + " is for developer builds only");
    std::string value;
    if (*found->takes) {
      // An empty word counts as a missing value.
      if (i + 1 == words.size() || words[i + 1].empty()) {
        throw WrongArgument(words[i] + " needs a value: " + words[i] + " " + found->takes);
      }
      value = words[++i];
    }
    // Once a value is taken, `i` stands on it and the flag is one before: for '--level 3' the name
    // is at 0 and `i` is 1.
    found->set(arguments, words[*found->takes ? i - 1 : i], value);
  }
  // Done after the loop, so the order of --data and --account does not matter: with /tmp/x and
  // rich the folder is /tmp/x/rich either way.
  if (!arguments.account.empty()) arguments.data += "/" + arguments.account;  // apart from the player's saves
  return arguments;
}

}  // namespace engine
