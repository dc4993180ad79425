/*
 * Holds log lines, exception texts and the capture flag in one object for the whole process, read
 * and written under its mutex. Lines go into a ring of fixed size where new ones replace the
 * oldest, while exception texts stay until Clear.
 */
#include "Core/Utils/VSLCrashReports.h"

#include <array>
#include <mutex>

namespace Vostrel {
namespace {

struct Reports {
  std::mutex lock;
  std::array<std::string, 512> lines;  // a ring; its strings keep their memory
  std::size_t written = 0;
  std::vector<std::string> recorded;
  bool capturing = true;
};

Reports& Kept() {
  static auto& reports = *new Reports();  // destructors of other statics may still log
  return reports;
}

}  // namespace

void VSLCrashReports::Log(std::string_view line) {
  auto& kept = Kept();
  const std::lock_guard hold(kept.lock);
  // The counter runs on past the size and its remainder picks the slot: the 513th line, written at
  // count 512, replaces the one in slot 0.
  kept.lines[kept.written++ % kept.lines.size()].assign(line);
}

void VSLCrashReports::Record(const std::exception& exception) {
  auto& kept = Kept();
  const std::lock_guard hold(kept.lock);
  kept.recorded.push_back(exception.what());
}

void VSLCrashReports::CaptureUnhandled(bool capture) {
  const std::lock_guard hold(Kept().lock);
  Kept().capturing = capture;
}

std::vector<std::string> VSLCrashReports::Lines() {
  auto& kept = Kept();
  const std::lock_guard hold(kept.lock);
  std::vector<std::string> lines;
  const auto size = kept.lines.size();
  // After 600 lines this runs from 88 to 599, so slots 88 to 511 come first and then 0 to 87.
  for (std::size_t i = kept.written > size ? kept.written - size : 0; i < kept.written; ++i) {
    lines.push_back(kept.lines[i % size]);
  }
  return lines;
}

std::vector<std::string> VSLCrashReports::Recorded() {
  const std::lock_guard hold(Kept().lock);
  return Kept().recorded;
}

bool VSLCrashReports::IsCapturing() {
  const std::lock_guard hold(Kept().lock);
  return Kept().capturing;
}

void VSLCrashReports::Clear() {
  auto& kept = Kept();
  const std::lock_guard hold(kept.lock);
  // Resetting the count is enough to empty the ring, as Lines reads only below it.
  kept.written = 0;
  kept.recorded.clear();
  kept.capturing = true;
}

}  // namespace Vostrel
