#pragma once

#include <deque>
#include <exception>
#include <string>
#include <string_view>
#include <vector>

namespace Vostrel {

// Keeps what would travel to the crash-reporting service. Every thread may call it.
class VSLCrashReports {
 public:
  static void Log(std::string_view line);
  static void Record(const std::exception& exception);
  static void CaptureUnhandled(bool capture);

  // The latest lines, oldest first, and all texts of recorded exceptions.
  static std::vector<std::string> Lines();
  static std::vector<std::string> Recorded();
  static bool IsCapturing();
  static void Clear();
};

}  // namespace Vostrel
