/*
 * Passes complaints to the installed sink, or to stderr for whichever of its two functions is
 * empty. ReportCurrentException rethrows to learn the type and ends in ReportException, handing on
 * its caller's location.
 */
#include "Engine/Base/Report.h"

#include <iostream>

namespace Engine {
namespace {

// A local static is ready at first use, even while other globals are still being set up.
ReportSink& Sink() {
  static ReportSink sink;
  return sink;
}

}  // namespace

void SetReportSink(ReportSink sink) { Sink() = std::move(sink); }

void ReportError(std::string_view text, const std::source_location& where) {
  if (Sink().line) return Sink().line(text, where);
  std::cerr << where.file_name() << ":" << where.line() << ": " << text << "\n";
}

void ReportException(const std::exception& error, const std::source_location& where) {
  if (Sink().exception) return Sink().exception(error, where);
  std::cerr << where.file_name() << ":" << where.line() << ": exception: " << error.what() << "\n";
}

void ReportCurrentException(const std::source_location& where) {
  try {
    // Needs an exception in flight; outside a catch block this ends the program.
    throw;
  } catch (const std::exception& error) {
    ReportException(error, where);
  } catch (...) {
    ReportException(std::runtime_error("Something that is no exception was thrown"), where);
  }
}

}  // namespace Engine
