#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

// A length of time in ticks of 100 ns. One that is too long for that is a std::overflow_error.
class TimeSpan {
 public:
  static constexpr std::int64_t kTicksPerSecond = 10'000'000;
  static constexpr std::int64_t kTicksPerMs = 10'000;

  constexpr TimeSpan() = default;
  static constexpr TimeSpan FromTicks(std::int64_t ticks) { return TimeSpan(ticks); }
  static TimeSpan FromMilliseconds(double milliseconds) { return FromSeconds(milliseconds / 1000); }
  static TimeSpan FromSeconds(double seconds);
  static TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
  static TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
  static TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }

  // The components, as a clock shows them; all of them are negative in a negative span.
  std::int64_t Days() const { return _ticks / kTicksPerSecond / 86400; }
  int Hours() const { return static_cast<int>(_ticks / kTicksPerSecond / 3600 % 24); }
  int Minutes() const { return static_cast<int>(_ticks / kTicksPerSecond / 60 % 60); }
  int Seconds() const { return static_cast<int>(_ticks / kTicksPerSecond % 60); }
  int Milliseconds() const { return static_cast<int>(_ticks / kTicksPerMs % 1000); }

  std::int64_t Ticks() const { return _ticks; }
  double TotalSeconds() const { return static_cast<double>(_ticks) / kTicksPerSecond; }

  friend auto operator<=>(const TimeSpan&, const TimeSpan&) = default;
  friend TimeSpan operator+(TimeSpan a, TimeSpan b) { return Checked(a._ticks, b._ticks); }
  friend TimeSpan operator-(TimeSpan a, TimeSpan b) { return a + -b; }
  TimeSpan operator-() const { return TimeSpan(-_ticks); }

  // "1.02:03:04.5000000": days and fractions only when there are any.
  std::string ToString() const;

 private:
  constexpr explicit TimeSpan(std::int64_t ticks) : _ticks(ticks) {}
  static TimeSpan Checked(std::int64_t a, std::int64_t b);

  std::int64_t _ticks = 0;
};

// A point in the calendar. It says whose clock it is on, which only conversions look at: comparing and
// subtracting take both sides as they stand.
class DateTime {
 public:
  enum class Zone { unspecified, utc, local };

  DateTime() = default;
  // A day that doesn't exist is a std::out_of_range.
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, Zone zone = Zone::unspecified);
  static DateTime FromUnixMs(std::int64_t milliseconds, Zone zone = Zone::utc);
  static DateTime UtcNow();
  static DateTime Now() { return UtcNow().ToLocal(); }

  int Year() const;
  int Month() const;
  int Day() const;
  int DayOfWeek() const;  // 0 is Sunday
  int Hour() const { return TimeOfDay().Hours(); }
  int Minute() const { return TimeOfDay().Minutes(); }
  int Second() const { return TimeOfDay().Seconds(); }
  TimeSpan TimeOfDay() const;
  DateTime Date() const { return *this - TimeOfDay(); }

  std::int64_t Ticks() const { return _ticks; }  // since the start of the year 1
  std::int64_t UnixMs() const;                   // as it stands, rounded down
  DateTime On(Zone zone) const;                  // the same reading, relabelled with another zone

  // Convert to UTC and to local time. A time without a zone is taken as local by ToUtc, and as UTC by ToLocal.
  DateTime ToUtc() const;
  DateTime ToLocal() const;

  friend auto operator<=>(const DateTime& a, const DateTime& b) { return a._ticks <=> b._ticks; }
  friend bool operator==(const DateTime& a, const DateTime& b) { return a._ticks == b._ticks; }
  friend TimeSpan operator-(const DateTime& a, const DateTime& b) { return TimeSpan::FromTicks(a._ticks - b._ticks); }
  friend DateTime operator+(const DateTime& a, TimeSpan span) { return a.Moved(span.Ticks()); }
  friend DateTime operator-(const DateTime& a, TimeSpan span) { return a + -span; }

  // "2024-05-17T10:00:00.5Z"; a local time ends in its offset, an unspecified one in nothing.
  std::string ToIso() const;
  // Parses an ISO time; also a date alone, or with a blank in place of the T.
  static std::optional<DateTime> Parse(std::string_view iso);
  // "05/17/2024 10:00:00"
  std::string ToString() const;

 private:
  DateTime Moved(std::int64_t ticks) const;

  std::int64_t _ticks = 0;
  Zone _zone = Zone::unspecified;
};

}  // namespace Engine
