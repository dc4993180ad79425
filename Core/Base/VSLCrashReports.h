#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <vector>

namespace Vostrel {

// What the program tells the crash-reporting kit: lines at once, reports in the next frame. Every thread may call it.
class VSLCrashReports {
 public:
  static void Log(std::string_view line);
  static void Record(const std::exception& exception);
  // Whether exceptions that only the engine caught are reports too.
  static void CaptureUnhandled(bool capture);
  static bool IsCapturing();

  // The latest lines, oldest first, and the latest reports.
  static std::vector<std::string> Lines();
  static std::vector<std::string> Recorded();
  static void Clear();
};

}  // namespace Vostrel
