/*
 * Checks duration and countdown texts, date parsing and the server-corrected clock against fixed
 * numbers. The time zone and the server offset belong to the whole process, so the tests that
 * change them restore them at their end.
 */
#include "Core/Helpers/Times.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

#include "Core/Services/ServerTimeService.h"
#include "Engine/Loop/Clock.h"

namespace {

using namespace Vostrel;
using namespace Vostrel::VSLGeneralUtils;

TEST(Times, DurationsAreShort) {
  const struct {
    std::int64_t seconds;
    std::string_view text, withSeconds;
  } cases[] = {
      {0, "0s", "0s"},
      {59, "59s", "59s"},
      {60, "1m 0s", "1m 0s"},
      {125, "2m 5s", "2m 5s"},
      {3600, "1h 0m", "1h 0m 0s"},
      {3725, "1h 2m", "1h 2m 5s"},
      {7322, "2h 2m", "2h 2m 2s"},
      {86400, "1d 0h", "1d 0h"},
      {93784, "1d 2h", "1d 2h"},
      {-30, "-30s", "-30s"},
      {-90, "-30s", "-30s"},
  };
  // Seconds are added to hours on request, but from one day on they are dropped either way: 93,784
  // seconds read 1d 2h in both columns.
  for (const auto& one : cases) {
    EXPECT_EQ(GetTimeFormattedText(one.seconds), one.text);
    EXPECT_EQ(GetTimeFormattedText(one.seconds, true), one.withSeconds);
  }
}

TEST(Times, ClocksAndCountdowns) {
  const std::pair<std::int64_t, std::string_view> clocks[] = {{0, "00:00:00"},     {3725, "01:02:05"},  {86399, "23:59:59"},
                                                              {86400, "00:00:00"}, {90061, "01:01:01"}, {-5, "00:00:-05"}};
  for (const auto& [seconds, text] : clocks) EXPECT_EQ(TimerText(seconds), text);

  const std::pair<std::int32_t, std::string_view> countdowns[] = {{-3, "00:0-3"}, {5, "00:05"},  {9, "00:09"},
                                                                  {10, "00:10"},  {59, "00:59"}, {60, "00:"}};
  for (const auto& [seconds, text] : countdowns) EXPECT_EQ(CountDownFormat(seconds), text);
}

TEST(Times, DatesBecomeSeconds) {
  // The result -2 stands for a date that can't be read or whose seconds don't fit 32 bits, as for
  // the year 9999. Blanks, a plus sign and a fourth part are tolerated, but a time glued to the
  // day is not.
  const std::pair<std::string_view, std::int32_t> dates[] = {{"1970-01-01", 0},           {"1970-01-02", 86400}, {"1969-12-31", -86400},
                                                             {" 1970 -1-+2-x", 86400},    {"2024-02-30", -2},    {"2024-05", -2},
                                                             {"2024-05-17T10:00:00", -2}, {"2024-13-01", -2},    {"", -2},
                                                             {"9999-01-01", -2}};
  for (const auto& [date, seconds] : dates) EXPECT_EQ(ConvertISODateStringToInt(date), seconds) << date;
}

TEST(Times, OnlyTimesKnownToBeUtcComeBackAsTheyWere) {
  const char* before = std::getenv("TZ");
  // Copied because setenv may invalidate the pointer that getenv returned.
  const std::string zone = before ? before : "";
  setenv("TZ", "XXX-2", 1);  // two hours ahead of UTC
  tzset();
  const auto stamp = FromTimestamp(1'700'000'000);
  EXPECT_EQ(TotalSeconds(stamp.On(DateTime::Zone::utc)), 1'700'000'000);
  // A stamp without a zone is read as local time, which is two hours ahead here, so it comes out
  // 7200 seconds earlier.
  EXPECT_EQ(TotalSeconds(stamp), 1'700'000'000 - 7200);
  // Rounds down rather than towards zero: -0.001 seconds become -1.
  EXPECT_EQ(TotalSeconds(DateTime::FromUnixMs(-1)), -1);
  before ? setenv("TZ", zone.c_str(), 1) : unsetenv("TZ");
  tzset();
}

TEST(Times, EndsAreReachedByTheServersClock) {
  Clock::SetUtcMs(1'700'000'000'500);
  EXPECT_EQ(CalculateMyTime(), 1'700'000'000);
  const auto now = DateTime::UtcNow();
  // The comparison is strict: an end equal to the present moment has not elapsed yet.
  EXPECT_FALSE(VSLDateTimeExtensions::IsTimeElapsed(now));
  EXPECT_TRUE(VSLDateTimeExtensions::IsTimeElapsed(now - TimeSpan::FromMilliseconds(1)));
  EXPECT_EQ(VSLDateTimeExtensions::GetTimeRemaining(now - TimeSpan::FromSeconds(10)), TimeSpan::FromSeconds(-10));

  const auto ms = now.UnixMs();
  ServerTimeService::UpdateServerTime(ms - 60'000, ms);  // this device is a minute ahead
  // The server's clock now reads a minute less than the device's, so the device's old present lies
  // 60 seconds ahead.
  EXPECT_EQ(VSLDateTimeExtensions::GetTimeRemaining(now), TimeSpan::FromSeconds(60));
  ServerTimeService::Reset();
}

}  // namespace
