/*
 * Checks time spans, calendar arithmetic, the change between UTC and local time, and the reading
 * of ISO texts, mostly by comparing the printed form. Values outside the supported range must
 * throw, while unreadable texts give an empty result.
 */
#include "Engine/Data/DateTime.h"

#include <gtest/gtest.h>

#include <ctime>

#include "Engine/Data/Format.h"

namespace {

using namespace Engine;
using Zone = DateTime::Zone;

// Sets the time zone of the whole process and goes back to UTC at the end of the scope, whatever
// was set before.
struct TimeZone {
  explicit TimeZone(const char* name) { Set(name); }
  ~TimeZone() { Set("UTC"); }
  static void Set(const char* name) {
    setenv("TZ", name, 1);
    tzset();
  }
};

TEST(TimeSpan, HasTheComponentsOfAClock) {
  // 93784 = 86400 + 2 * 3600 + 3 * 60 + 4.
  const auto span = TimeSpan::FromSeconds(93784);
  EXPECT_EQ(Format("{0} {1} {2} {3}", span.Days(), span.Hours(), span.Minutes(), span.Seconds()), "1 2 3 4");
  const auto negative = TimeSpan::FromSeconds(-90);
  // Each component carries the sign: -90 seconds are -1 minute and -30 seconds.
  EXPECT_EQ(negative.Minutes(), -1);
  EXPECT_EQ(negative.Seconds(), -30);
  EXPECT_EQ(Format("{0} {1}", span, TimeSpan::FromMilliseconds(-1500)), "1.02:03:04 -00:00:01.5000000");
  EXPECT_THROW(TimeSpan::FromSeconds(1e12), std::overflow_error);
}

TEST(DateTime, FollowsTheCalendar) {
  const DateTime leap(2024, 2, 29, 23, 59, 59);
  const auto next = leap + TimeSpan::FromSeconds(1);
  EXPECT_EQ(next, DateTime(2024, 3, 1));
  EXPECT_EQ(next.DayOfWeek(), 5);
  EXPECT_EQ(leap.Date(), DateTime(2024, 2, 29));
  EXPECT_EQ(DateTime(1970, 1, 2).UnixMs(), 86'400'000);
  EXPECT_EQ(DateTime::FromUnixMs(-1).ToIso(), "1969-12-31T23:59:59.999Z");
  EXPECT_THROW(DateTime(2023, 2, 29), std::out_of_range);
  EXPECT_THROW(DateTime(2023, 13, 1), std::out_of_range);
  EXPECT_THROW(DateTime::FromUnixMs(std::numeric_limits<std::int64_t>::max()), std::out_of_range);
}

TEST(DateTime, GoesBetweenClocks) {
  // Five hours behind UTC, and four from the second Sunday in March to the first in November.
  const TimeZone zone("EST5EDT,M3.2.0,M11.1.0");
  const DateTime winter(2024, 1, 15, 12, 0, 0, Zone::utc), summer(2024, 7, 15, 12, 0, 0, Zone::utc);
  EXPECT_EQ(winter.ToLocal().ToIso(), "2024-01-15T07:00:00-05:00");
  EXPECT_EQ(summer.ToLocal().ToIso(), "2024-07-15T08:00:00-04:00");
  EXPECT_EQ(summer.ToLocal().ToUtc(), summer);
  // 14:00 at +02:00 is 12:00 UTC; a text with an offset is turned into local time, here 08:00.
  EXPECT_EQ(DateTime::Parse("2024-07-15T14:00:00+02:00")->ToIso(), "2024-07-15T08:00:00-04:00");
}

TEST(DateTime, ReadsIsoTexts) {
  for (const auto text : {"2024-05-17T10:00:00Z", "2024-05-17T10:00:00.1234567Z", "2024-05-17T10:00:00"}) {
    ASSERT_TRUE(DateTime::Parse(text)) << text;
    EXPECT_EQ(DateTime::Parse(text)->ToIso(), text);
  }
  EXPECT_EQ(DateTime::Parse("2024-05-17"), DateTime(2024, 5, 17));
  EXPECT_EQ(DateTime::Parse("2024-05-17 10:30"), DateTime(2024, 5, 17, 10, 30));
  // The last text is well-formed, but its offset leads five hours before the year 1.
  for (const auto text : {"", "2024-05", "2024-13-01", "2024-02-30", "2024-05-17T", "2024-05-17T25:00:00", "5/17/2024",
                          "2024-05-17T10:00:00.Z", "2024-05-17T10:00:00x", "2024-05-17x", "0001-01-01T00:00:00+05:00"}) {
    EXPECT_FALSE(DateTime::Parse(text)) << text;
  }
}

}  // namespace
