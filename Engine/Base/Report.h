#pragma once

#include <exception>
#include <functional>
#include <source_location>
#include <stdexcept>
#include <string>
#include <string_view>

namespace Engine {

// Where the engine's own complaints go. The program installs its logger here; until then they go to stderr.
struct ReportSink {
  std::function<void(std::string_view line, const std::source_location&)> line;
  std::function<void(const std::exception&, const std::source_location&)> exception;
};

void SetReportSink(ReportSink sink);

// A mistake that the program survives: a missing sprite, an unknown animator state.
void ReportError(std::string_view text, const std::source_location& where = std::source_location::current());
void ReportException(const std::exception& error, const std::source_location& where = std::source_location::current());

// To be called in a catch block: reports whatever was thrown, also things that are no std::exception.
void ReportCurrentException(const std::source_location& where = std::source_location::current());

// Calls the function; a failure is reported and false returned.
template <class F, class... Args>
bool Guarded(F&& function, Args&&... args) {
  try {
    std::forward<F>(function)(std::forward<Args>(args)...);
    return true;
  } catch (...) {
    ReportCurrentException();
    return false;
  }
}

}  // namespace Engine
