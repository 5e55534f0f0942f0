// Dates and spans as text, and back.
#include "engine/value/date_time.h"

namespace engine {
namespace {

constexpr std::string_view kMonths[] = {"January",   "February", "March",    "April",
                                        "May",       "June",     "July",     "August",
                                        "September", "October",  "November", "December"};
constexpr std::string_view kDays[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                      "Thursday", "Friday", "Saturday"};

// One piece of a pattern: a letter and how often it stands in a row, or text that stands for itself.
struct Piece {
  char letter;  // 0 for text
  int count;
  std::string_view text;
};

// Cuts the first piece off the pattern, which must not be empty. With the date letters, yyyy-MM
// comes back as y four times, the text - and M twice. The text is a view into the pattern's own
// characters, not a copy.
Piece NextPiece(std::string_view& pattern, std::string_view letters) {
  const char c = pattern[0];
  if (c == '\'') {
    // Without a closing quote the rest of the pattern is taken as text.
    const size_t end = std::min(pattern.find('\'', 1), pattern.size());
    const Piece piece{0, 0, pattern.substr(1, end - 1)};
    pattern.remove_prefix(std::min(end + 1, pattern.size()));
    return piece;
  }
  if (letters.find(c) == letters.npos) {
    const Piece piece{0, 0, pattern.substr(0, 1)};
    pattern.remove_prefix(1);
    return piece;
  }
  const size_t count = std::min(pattern.find_first_not_of(c), pattern.size());
  pattern.remove_prefix(count);
  return {c, static_cast<int>(count), {}};
}

void AddNumber(std::string& out, int64_t number, int digits) {
  const std::string text = std::to_string(number);
  // Zeros only fill up: a number with more digits than asked for is written whole, so 2024 with
  // one digit stays 2024.
  if (static_cast<int>(text.size()) < digits) out.append(digits - text.size(), '0');
  out += text;
}

void AddFraction(std::string& out, int64_t ticks, const Piece& piece) {
  std::string digits;
  // Seven digits with leading zeros hold the ticks of one second: 50,000 ticks become 0050000. The
  // cut that follows drops digits and does not round, so fff gives 005.
  AddNumber(digits, ticks % TimeSpan::kSecond, 7);
  digits.resize(std::min(piece.count, 7));
  if (piece.letter == 'F') {
    // For a fraction of only zeros nothing is found, and npos + 1 is 0, so all is erased. Then the
    // point written just before goes too.
    digits.erase(digits.find_last_not_of('0') + 1);
    if (digits.empty() && out.ends_with('.')) out.pop_back();
  }
  out += digits;
}

int Twelve(int hour) { return hour % 12 == 0 ? 12 : hour % 12; }

void AddOffset(std::string& out, TimeSpan ahead) {
  // The sign is written here because TimeSpan::Text leaves it out.
  out += ahead.ticks < 0 ? '-' : '+';
  if (ahead.ticks < 0) ahead = -ahead;
  out += ahead.Text("hh:mm");
}

// Reads a text from its front.
struct TextReader {
  std::string_view left;
  bool good = true;

  // Leaves both the text and good alone if there is no match, so a caller can try something else
  // next.
  bool Take(std::string_view expected) {
    if (!left.starts_with(expected)) return false;
    left.remove_prefix(expected.size());
    return true;
  }
  // Reads digits until there are no more or `most` is reached. Too few clear good, which no later
  // step sets again, so a failure can't be lost on the way to the end.
  int64_t Number(int least, int most) {
    int64_t number = 0;
    int count = 0;
    while (count < most && !left.empty() && left[0] >= '0' && left[0] <= '9') {
      number = number * 10 + (left[0] - '0');
      left.remove_prefix(1);
      ++count;
    }
    good &= count >= least;
    return number;
  }
  // A single letter takes one or two digits, a double letter exactly two: d reads both 7 and 17,
  // dd needs 07.
  int Digits(int count) { return static_cast<int>(Number(count, std::max(count, 2))); }
  template <size_t N>
  int OneOf(const std::string_view (&names)[N], bool whole) {
    for (size_t i = 0; i < N; ++i) {
      if (Take(whole ? names[i] : names[i].substr(0, 3))) return static_cast<int>(i);
    }
    good = false;
    return 0;
  }
};

constexpr std::string_view kDateLetters = "yMdHhmsfFtK", kSpanLetters = "dhmsfF";

}  // namespace

std::string DateTime::Text(std::string_view pattern, TimeSpan ahead) const {
  std::string out;
  while (!pattern.empty()) {
    const Piece piece = NextPiece(pattern, kDateLetters);
    const int n = piece.count;
    switch (piece.letter) {
      case 'y':
        AddNumber(out, n <= 2 ? Year() % 100 : Year(), n);
        break;
      case 'M':
        if (n <= 2)
          AddNumber(out, Month(), n);
        else
          out += kMonths[Month() - 1].substr(0, n == 3 ? 3 : std::string_view::npos);
        break;
      case 'd':
        if (n <= 2)
          AddNumber(out, Day(), n);
        else
          out += kDays[DayOfWeek()].substr(0, n == 3 ? 3 : std::string_view::npos);
        break;
      case 'H':
        AddNumber(out, Hour(), n);
        break;
      case 'h':
        AddNumber(out, Twelve(Hour()), n);
        break;
      case 'm':
        AddNumber(out, Minute(), n);
        break;
      case 's':
        AddNumber(out, Second(), n);
        break;
      case 'f':
      case 'F':
        AddFraction(out, ticks, piece);
        break;
      case 't':
        out += std::string_view(Hour() < 12 ? "AM" : "PM").substr(0, n);
        break;
      case 'K':
        // An Unspecified time writes nothing, and Parse reads that back as Unspecified.
        if (zone == Zone::Utc) out += 'Z';
        if (zone == Zone::Local) AddOffset(out, ahead);
        break;
      default:
        out += piece.text;
    }
  }
  return out;
}

std::string TimeSpan::Text(std::string_view pattern) const {
  const TimeSpan span{ticks < 0 ? -ticks : ticks};
  std::string out;
  while (!pattern.empty()) {
    const Piece piece = NextPiece(pattern, kSpanLetters);
    switch (piece.letter) {
      case 'd':
        AddNumber(out, span.Day(), piece.count);
        break;
      case 'h':
        AddNumber(out, span.Hour(), piece.count);
        break;
      case 'm':
        AddNumber(out, span.Minute(), piece.count);
        break;
      case 's':
        AddNumber(out, span.Second(), piece.count);
        break;
      case 'f':
      case 'F':
        AddFraction(out, span.ticks, piece);
        break;
      default:
        out += piece.text;
    }
  }
  return out;
}

// Goes through pattern and text side by side, gathers the parts, and checks them together at the
// end. Parts the pattern lacks keep their first value: HH:mm alone gives a time on the first day
// of year 1.
std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern) {
  TextReader reader{text};
  int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, weekday = -1;
  int64_t fraction = 0;
  bool afternoon = false, halfDay = false, universal = false;
  TimeSpan ahead;
  while (!pattern.empty() && reader.good) {
    const Piece piece = NextPiece(pattern, kDateLetters);
    const int n = piece.count;
    switch (piece.letter) {
      case 'y':
        year = static_cast<int>(reader.Number(n, n));
        // Two-digit years lie in 2000 to 2099.
        if (n <= 2) year += 2000;
        break;
      case 'M':
        month = n <= 2 ? reader.Digits(n) : reader.OneOf(kMonths, n > 3) + 1;
        break;
      case 'd':
        if (n <= 2)
          day = reader.Digits(n);
        else
          weekday = reader.OneOf(kDays, n > 3);
        break;
      case 'H':
        hour = reader.Digits(n);
        break;
      case 'h':
        hour = reader.Digits(n);
        halfDay = true;
        reader.good &= hour >= 1 && hour <= 12;
        break;
      case 'm':
        minute = reader.Digits(n);
        break;
      case 's':
        second = reader.Digits(n);
        break;
      case 'f':
      case 'F': {
        const size_t before = reader.left.size();
        fraction = reader.Number(piece.letter == 'f' ? n : 0, std::min(n, 7));
        // Scales what was read to ticks: .25 gives 25, five digits are missing, so it becomes
        // 2,500,000.
        for (size_t i = before - reader.left.size(); i < 7; ++i) fraction *= 10;
        break;
      }
      case 't':
        afternoon = reader.Take("PM");
        reader.good &= afternoon || reader.Take("AM");
        break;
      case 'K':
        universal = reader.Take("Z");
        if (!universal && (reader.left.starts_with('+') || reader.left.starts_with('-'))) {
          const int64_t sign = reader.left[0] == '-' ? -1 : 1;
          reader.left.remove_prefix(1);
          const int64_t hours = reader.Number(2, 2);
          reader.good &= reader.Take(":");
          const int64_t minutes = reader.Number(2, 2);
          reader.good &= hours <= 14 && minutes <= 59;
          ahead.ticks = sign * (hours * TimeSpan::kHour + minutes * TimeSpan::kMinute);
          universal = true;
        }
        break;
      default:
        // The point before a fraction that may be missing.
        if (piece.text == "." && pattern.starts_with('F') && !reader.left.starts_with('.')) {
          // Drops the run of F as well, so for ss.FFF both 05 and 05.25 fit.
          NextPiece(pattern, kDateLetters);
        } else {
          reader.good &= reader.Take(piece.text);
        }
    }
  }
  // Done after the loop, as tt may stand before or after hh. 12 AM becomes 0, 12 PM stays 12, 3 PM
  // becomes 15.
  if (halfDay) hour = hour % 12 + (afternoon ? 12 : 0);
  // The month is checked before DaysIn uses it. Text left over after the pattern is a failure too.
  if (!reader.good || !reader.left.empty() || year < 1 || month < 1 || month > 12 || day < 1 ||
      day > DaysIn(year, month) || hour > 23 || minute > 59 || second > 59) {
    return {};
  }
  DateTime date = Of(year, month, day, hour, minute, second, universal ? Zone::Utc : Zone::Unspecified);
  // The weekday belongs to the date as written, so it is compared before the offset moves the
  // time, perhaps to another day.
  if (weekday >= 0 && weekday != date.DayOfWeek()) return {};
  // The offset is taken away to reach UTC: 12:00+07:00 is 05:00.
  date.ticks += fraction - ahead.ticks;
  // An offset can push a time on the first day of year 1 below zero, where there is no date.
  return date.ticks < 0 ? std::nullopt : std::optional(date);
}

}  // namespace engine
