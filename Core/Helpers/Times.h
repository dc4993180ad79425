#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Data/DateTime.h"

namespace Vostrel {

namespace VSLGeneralUtils {

// How long something lasts: "1d 2h", "1h 2m" (with showSeconds "1h 2m 5s"), "2m 5s", "45s".
std::string GetTimeFormattedText(std::int64_t seconds, bool showSeconds = false);
// "01:02:05"; whole days are left out.
std::string TimerText(std::int64_t remainingSeconds);
// "00:42"; "00:" alone from a minute on.
std::string CountDownFormat(std::int32_t seconds);

// Unix time in seconds. A time that doesn't say whose clock it is on is taken for a local one.
std::int64_t TotalSeconds(const DateTime& dateTime);
std::int64_t CalculateMyTime();
DateTime FromTimestamp(std::int64_t seconds);
// The Unix time at which a day such as "2024-05-17" begins; -2 for a text that is no date, or is out of range.
std::int32_t ConvertISODateStringToInt(std::string_view date);

}  // namespace VSLGeneralUtils

// End times in UTC come from the server, so they are compared with its clock and not with the phone's.
namespace VSLDateTimeExtensions {

TimeSpan GetTimeRemaining(const DateTime& end);
bool IsTimeElapsed(const DateTime& end);

}  // namespace VSLDateTimeExtensions

}  // namespace Vostrel
