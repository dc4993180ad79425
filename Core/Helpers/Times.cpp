/*
 * Converts between Unix seconds, dates and the short texts of timers. The formatters split a
 * number of seconds by division and remainder, while the conversions count from the start of 1970
 * in UTC. What remains until an end time is measured against the server's clock, and IsTimeElapsed
 * builds on that same difference.
 */
#include "Core/Helpers/Times.h"

#include "Core/Data/VSLConstants.h"
#include "Core/Services/ServerTimeService.h"
#include "Engine/Data/Format.h"

namespace Vostrel {

std::string VSLGeneralUtils::GetTimeFormattedText(std::int64_t time, bool showSeconds) {
  // 93,600 seconds are 1 day and 26 hours in all, of which % 24 leaves 2: "1d 2h".
  const auto days = time / 86400, hours = time / 3600 % 24, minutes = time / 60 % 60, seconds = time % 60;
  if (days >= 1) return Format("{0}d {1}h", days, hours);
  if (hours < 1 && minutes < 1) return Format("{0}s", seconds);
  if (hours < 1) return Format("{0}m {1}s", minutes, seconds);
  return Format(showSeconds ? "{0}h {1}m {2}s" : "{0}h {1}m", hours, minutes, seconds);
}

std::string VSLGeneralUtils::TimerText(std::int64_t time) {
  return Format(VSLConstants::TIMER_TEXT_FORMAT, time / 3600 % 24, time / 60 % 60, time % 60);
}

std::string VSLGeneralUtils::CountDownFormat(std::int32_t seconds) {
  if (seconds >= 60) return "00:";
  return (seconds <= 9 ? "00:0" : "00:") + std::to_string(seconds);
}

std::int64_t VSLGeneralUtils::TotalSeconds(const DateTime& dateTime) {
  const auto ms = dateTime.ToUtc().UnixMs();
  // Division cuts towards zero, so times before 1970 with a fraction need one less: -1,500 ms
  // gives -1 - 1 = -2.
  return ms / 1000 - (ms % 1000 < 0);
}

std::int64_t VSLGeneralUtils::CalculateMyTime() { return TotalSeconds(DateTime::UtcNow()); }

DateTime VSLGeneralUtils::FromTimestamp(std::int64_t seconds) {
  return DateTime(1970, 1, 1) + TimeSpan::FromTicks(seconds * TimeSpan::kTicksPerSecond);
}

std::int32_t VSLGeneralUtils::ConvertISODateStringToInt(std::string_view date) {
  constexpr std::int32_t failed = -2;
  int parts[3];
  for (int& part : parts) {
    // Without a further dash the rest of the text is the part. The limit also keeps end + 1 below
    // from wrapping around.
    const auto end = std::min(date.find('-'), date.size());
    const auto number = ParseNumber<int>(date.substr(0, end));
    if (!number) return failed;
    part = *number;
    date.remove_prefix(std::min(end + 1, date.size()));
  }
  try {
    const auto seconds = DateTime(parts[0], parts[1], parts[2]).UnixMs() / 1000;
    // 32 bits reach into January 2038; later days count as failed.
    return std::in_range<std::int32_t>(seconds) ? static_cast<std::int32_t>(seconds) : failed;
  } catch (const std::out_of_range&) {
    // Thrown for numbers that form no date, such as month 13.
    return failed;
  }
}

TimeSpan VSLDateTimeExtensions::GetTimeRemaining(const DateTime& end) { return end - ServerTimeService::CurrentServerDateTime(); }

// At the very moment of the end nothing has elapsed yet.
bool VSLDateTimeExtensions::IsTimeElapsed(const DateTime& end) { return GetTimeRemaining(end) < TimeSpan(); }

}  // namespace Vostrel
