/*
 * Keeps the latest lines and reports in two rings under one lock and passes them to the crash kit.
 * A line is written on the calling thread at once, while a report waits in its ring until a posted
 * Send hands it over on the main thread. The count of sent reports tells Send where to go on.
 */
#include "Core/Base/VSLCrashReports.h"

#include <array>
#include <mutex>

#include "Engine/Kits/CrashLog.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Reports.h"
#include "Engine/Loop/MainThread.h"

namespace Vostrel {
namespace {

// A ring of the latest texts, which reuses their memory.
template <std::size_t Size>
class Ring {
 public:
  void Add(std::string_view text) { _texts[_written++ % Size].assign(text); }
  std::size_t Written() const { return _written; }
  std::vector<std::string> Since(std::size_t first) const {
    std::vector<std::string> texts;
    // Starts at the oldest text still held. With 70 written into 64 places and `first` 0, it runs
    // from 6 to 69; with 3 written, the inner minimum keeps the unsigned difference at 0.
    for (std::size_t i = std::max(first, _written - std::min(_written, Size)); i < _written; ++i) {
      texts.push_back(_texts[i % Size]);
    }
    return texts;
  }
  void Clear() { _written = 0; }

 private:
  std::array<std::string, Size> _texts;
  std::size_t _written = 0;
};

struct Kept {
  std::mutex lock;
  Ring<512> lines;
  Ring<64> reports;
  // Counted like Written() of the reports and never above it, as their difference is unsigned.
  std::size_t sentReports = 0;
  bool capturing = true;
};

Kept& All() {
  static auto& kept = *new Kept();  // destructors of other statics may still log
  return kept;
}

void Send() {
  std::vector<std::string> reports;
  {
    auto& all = All();
    const std::lock_guard hold(all.lock);
    reports = all.reports.Since(all.sentReports);
    all.sentReports = all.reports.Written();
  }
  // Done on a copy without the lock, so the kit may take its time, and a call back into Log
  // wouldn't block on this thread's own lock.
  for (const auto& report : reports) Engine::Kits::CrashReports().Record(std::runtime_error(report));
}

}  // namespace

void VSLCrashReports::Log(std::string_view line) {
  {
    auto& all = All();
    const std::lock_guard hold(all.lock);
    all.lines.Add(line);
  }
  Engine::CrashLog::Write(line);
}

void VSLCrashReports::Record(const std::exception& exception) {
  auto& all = All();
  {
    const std::lock_guard hold(all.lock);
    all.reports.Add(exception.what());
    // With 5 sent, the sixth report posts a Send and the seventh returns here.
    if (all.reports.Written() - all.sentReports > 1) return;  // a Send is posted already, and takes this report along
  }
  Engine::PostToMainThread([] {
    try {
      Send();
    } catch (const std::exception& failure) {
      Log(failure.what());  // a report of this would fail as well
    }
  });
}

void VSLCrashReports::CaptureUnhandled(bool capture) {
  const std::lock_guard hold(All().lock);
  All().capturing = capture;
}

bool VSLCrashReports::IsCapturing() {
  const std::lock_guard hold(All().lock);
  return All().capturing;
}

std::vector<std::string> VSLCrashReports::Lines() {
  const std::lock_guard hold(All().lock);
  return All().lines.Since(0);
}

std::vector<std::string> VSLCrashReports::Recorded() {
  const std::lock_guard hold(All().lock);
  return All().reports.Since(0);
}

void VSLCrashReports::Clear() {
  auto& all = All();
  const std::lock_guard hold(all.lock);
  all.lines.Clear();
  all.reports.Clear();
  // Has to go back together with the ring's count, or the difference in Record would wrap around.
  all.sentReports = 0;
  all.capturing = true;
}

}  // namespace Vostrel
