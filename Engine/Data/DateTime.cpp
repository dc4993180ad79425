/*
 * Keeps a moment as ticks since the start of year 1, with a zone that says how to read them.
 * Calendar fields are worked out from the ticks on demand, and the constructor goes the other way.
 * Moved guards the range when a time is shifted, while the C library supplies the offsets between
 * local time and UTC. Parse reads ISO text through the same constructor and conversions, so
 * impossible dates are refused in one place.
 */
#include "Engine/Data/DateTime.h"

#include <chrono>
#include <cmath>
#include <ctime>
#include <stdexcept>

#include "Engine/Data/Format.h"
#include "Engine/Loop/Clock.h"

namespace Engine {
namespace {

using Days = std::chrono::sys_days;

constexpr std::int64_t kTicksPerDay = 86400 * TimeSpan::kTicksPerSecond;
// The days from the start of year 1 to the start of 1970, where Unix time begins.
constexpr std::int64_t kEpoch = 719162 * kTicksPerDay;
constexpr std::int64_t kEnd = 3652059 * kTicksPerDay;  // the end of the year 9999

// Ticks are never negative here, so the division just drops the time of day. Tick 0 becomes day
// -719162 of Unix time, the first day of year 1.
std::chrono::year_month_day Calendar(std::int64_t ticks) { return Days(std::chrono::days(ticks / kTicksPerDay - kEpoch / kTicksPerDay)); }

// How far local time is ahead of UTC at a moment.
TimeSpan Offset(std::int64_t unixSeconds) {
  const std::time_t time = unixSeconds;
  std::tm local{};
  localtime_r(&time, &local);
  return TimeSpan::FromTicks(local.tm_gmtoff * TimeSpan::kTicksPerSecond);
}

// Finds the offset for a local wall-clock time, where the moment itself isn't known yet.
TimeSpan OffsetOfLocal(const DateTime& at) {
  std::tm local{};
  local.tm_year = at.Year() - 1900;
  local.tm_mon = at.Month() - 1;
  local.tm_mday = at.Day();
  local.tm_hour = at.Hour();
  local.tm_min = at.Minute();
  local.tm_sec = at.Second();
  // Leaves it to mktime to decide whether daylight saving time applies on that day.
  local.tm_isdst = -1;
  return Offset(std::mktime(&local));
}

}  // namespace

TimeSpan TimeSpan::FromSeconds(double seconds) {
  const double ticks = std::round(seconds * kTicksPerSecond);
  // Written as a negated comparison so that NaN is refused too. The bound is 2^63, beyond which
  // the cast would be undefined.
  if (!(std::abs(ticks) < 9.2233720368547758e18)) throw std::overflow_error("A time span is too long");
  return TimeSpan(static_cast<std::int64_t>(ticks));
}

TimeSpan TimeSpan::Checked(std::int64_t a, std::int64_t b) {
  std::int64_t sum;
  // Signed overflow is undefined, so it has to be caught during the addition and not afterwards.
  if (__builtin_add_overflow(a, b, &sum)) throw std::overflow_error("A time span is too long");
  return TimeSpan(sum);
}

std::string TimeSpan::ToString() const {
  std::string text = _ticks < 0 ? "-" : "";
  if (Days()) text += std::to_string(std::abs(Days())) + ".";
  text += Format("{0:00}:{1:00}:{2:00}", std::abs(Hours()), std::abs(Minutes()), std::abs(Seconds()));
  // The remainder is taken before abs, because the smallest tick count has no positive
  // counterpart.
  if (const auto rest = std::abs(_ticks % kTicksPerSecond)) text += Format(".{0:0000000}", rest);
  return text;
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, Zone zone) : _zone(zone) {
  const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
  const auto within = [](int value, int end) { return value >= 0 && value < end; };
  // ok() knows the length of each month, so 29 February passes in leap years only. A leap second,
  // 60, is refused.
  if (year < 1 || year > 9999 || month < 1 || day < 1 || !date.ok() || !within(hour, 24) || !within(minute, 60) || !within(second, 60)) {
    throw std::out_of_range("There is no such day or time");
  }
  _ticks = Days(date).time_since_epoch().count() * kTicksPerDay + kEpoch + (hour * 3600 + minute * 60 + second) * TimeSpan::kTicksPerSecond;
}

DateTime DateTime::FromUnixMs(std::int64_t milliseconds, Zone zone) {
  // A coarse bound that keeps the multiplication below from overflowing; Moved then checks the
  // exact range.
  if (std::abs(milliseconds / 1000) > kEnd / TimeSpan::kTicksPerSecond) throw std::out_of_range("A time is out of range");
  DateTime epoch(1970, 1, 1, 0, 0, 0, zone);
  return epoch.Moved(milliseconds * TimeSpan::kTicksPerMs);
}

DateTime DateTime::UtcNow() { return FromUnixMs(Clock::UtcMs()); }

int DateTime::Year() const { return static_cast<int>(Calendar(_ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(_ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(_ticks).day())); }
// Sunday is 0. Tick 0 fell on a Monday, hence the 1; the first day of 1970 gives 719163 % 7 = 4, a
// Thursday.
int DateTime::DayOfWeek() const { return static_cast<int>((_ticks / kTicksPerDay + 1) % 7); }
TimeSpan DateTime::TimeOfDay() const { return TimeSpan::FromTicks(_ticks % kTicksPerDay); }

// Both sides are divided before subtracting, which rounds down even before 1970: half a
// millisecond before it gives -1.
std::int64_t DateTime::UnixMs() const { return _ticks / TimeSpan::kTicksPerMs - kEpoch / TimeSpan::kTicksPerMs; }

// Changes only the label; the ticks, and so the clock reading, stay.
DateTime DateTime::On(Zone zone) const {
  auto same = *this;
  same._zone = zone;
  return same;
}

// An unspecified zone counts as local here, but as UTC in ToLocal.
DateTime DateTime::ToUtc() const { return _zone == Zone::utc ? *this : (*this - OffsetOfLocal(*this)).On(Zone::utc); }

DateTime DateTime::ToLocal() const { return _zone == Zone::local ? *this : (*this + Offset(UnixMs() / 1000)).On(Zone::local); }

DateTime DateTime::Moved(std::int64_t ticks) const {
  auto moved = *this;
  if (__builtin_add_overflow(_ticks, ticks, &moved._ticks) || moved._ticks < 0 || moved._ticks >= kEnd) {
    throw std::out_of_range("A time is out of range");
  }
  return moved;
}

std::string DateTime::ToIso() const {
  auto text = Format("{0:0000}-{1:00}-{2:00}T{3:00}:{4:00}:{5:00}", Year(), Month(), Day(), Hour(), Minute(), Second());
  // The rest isn't 0, so stripping zeros stops at a digit before it reaches the point: half a
  // second becomes ".5".
  if (auto rest = _ticks % TimeSpan::kTicksPerSecond) {
    text += Format(".{0:0000000}", rest);
    while (text.back() == '0') text.pop_back();
  }
  if (_zone == Zone::utc) return text + "Z";
  if (_zone == Zone::unspecified) return text;
  const auto offset = OffsetOfLocal(*this);
  // The sign comes from the whole offset, since half an hour behind UTC has 0 hours and would lose
  // it.
  return text + (offset < TimeSpan() ? "-" : "+") + Format("{0:00}:{1:00}", std::abs(offset.Hours()), std::abs(offset.Minutes()));
}

std::optional<DateTime> DateTime::Parse(std::string_view iso) {
  std::size_t at = 0;
  bool broken = false;
  // A failure only sets the flag and yields 0; reading goes on, and the flag is tested once at the
  // end.
  const auto number = [&](int digits) {
    int value = 0;
    for (; digits; --digits, ++at) {
      if (at >= iso.size() || iso[at] < '0' || iso[at] > '9') return broken = true, 0;
      value = value * 10 + iso[at] - '0';
    }
    return value;
  };
  const auto skip = [&](std::string_view any) {
    const bool found = at < iso.size() && any.find(iso[at]) != any.npos;
    at += found;
    return found;
  };
  const auto need = [&](std::string_view any) { broken |= !skip(any); };

  const int year = number(4);
  need("-");
  const int month = number(2);
  need("-");
  const int day = number(2);
  int hour = 0, minute = 0, second = 0;
  std::int64_t fraction = 0;
  // A date alone reads as midnight. With a time, hours and minutes are required and seconds are
  // optional.
  if (at < iso.size()) {
    need("T ");
    hour = number(2);
    need(":");
    minute = number(2);
    if (skip(":")) second = number(2);
    if (skip(".")) {
      const auto start = at;
      // Each digit is worth a tenth of the one before, so ".25" adds two tenths and five
      // hundredths of a second. Digits finer than a tick add nothing, as unit has reached 0.
      for (auto unit = TimeSpan::kTicksPerSecond / 10; at < iso.size() && iso[at] >= '0' && iso[at] <= '9'; ++at, unit /= 10) {
        fraction += (iso[at] - '0') * unit;
      }
      broken |= at == start;
    }
  }
  std::optional<TimeSpan> offset;
  if (skip("Z")) {
    offset = TimeSpan();
  } else if (at < iso.size() && at > 10) {
    const bool behind = iso[at] == '-';
    need("+-");
    const int hours = number(2);
    skip(":");
    // The colon is optional but the minutes are not: "+05:30" and "+0530" both give 330 minutes.
    const auto ahead = TimeSpan::FromMinutes(hours * 60 + number(2));
    offset = behind ? -ahead : ahead;
  }
  if (broken || at != iso.size()) return std::nullopt;
  try {
    const auto read = DateTime(year, month, day, hour, minute, second) + TimeSpan::FromTicks(fraction);
    if (!offset) return read;
    // Local time minus its offset is UTC: 12:00+02:00 becomes 10:00. Only a "Z" keeps the result
    // in UTC; a numeric offset, even +00:00, gives this machine's local time.
    const auto utc = (read - *offset).On(Zone::utc);
    return iso.back() == 'Z' ? utc : utc.ToLocal();
  } catch (const std::out_of_range&) {
    return std::nullopt;
  }
}

// The month comes first; fractions of a second and the zone are left out, so the text can't
// restore the value.
std::string DateTime::ToString() const {
  return Format("{0:00}/{1:00}/{2:0000} {3:00}:{4:00}:{5:00}", Month(), Day(), Year(), Hour(), Minute(), Second());
}

}  // namespace Engine
