/*
 * Passes lines to one replaceable sink under a single lock, so that writes and swaps from several
 * threads take turns.
 */
#include "Engine/Kits/CrashLog.h"

#include <mutex>
#include <utility>

namespace Engine {
namespace {

struct Place {
  std::mutex lock;
  CrashLog::Sink sink;
};
Place& Lines() {
  static auto& place = *new Place();  // destructors of other statics may still write
  return place;
}

}  // namespace

CrashLog::Sink CrashLog::Use(Sink sink) {
  const std::lock_guard hold(Lines().lock);
  return std::exchange(Lines().sink, std::move(sink));
}

void CrashLog::Write(std::string_view line) {
  const std::lock_guard hold(Lines().lock);
  // The lock is still held here, so a sink must not write to this log itself.
  if (Lines().sink) Lines().sink(line);
}

}  // namespace Engine
