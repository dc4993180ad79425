/*
 * Turns messages into lines that name file, method and line number, and hands them to the crash
 * reports. Lines go through WriteLine, exceptions through LogException, and a failure on either
 * way is caught so that logging doesn't disturb the caller. TakeEngineReports leads the engine's
 * own reports into the same two paths.
 */
#include "Core/Base/VSLLogger.h"

#include "Core/Base/VSLCrashReports.h"

namespace Vostrel {
namespace {

std::string_view FileName(std::string_view path) {
  // Without a slash the search gives npos, and adding 1 wraps to 0, so nothing is removed.
  path.remove_prefix(path.find_last_of("/\\") + 1);
  return path.substr(0, path.rfind('.'));
}

// Where the function's own argument list starts in its signature; its return type may have brackets too.
std::size_t ArgumentsOf(std::string_view function) {
  if (const auto at = function.find("operator"); at != std::string_view::npos) {
    const auto name = at + std::string_view("operator").size();
    // The first brackets of a call operator belong to its name, so the search starts behind them.
    return function.find('(', function.substr(name).starts_with("()") ? name + 2 : name);
  }
  int depth = 0;
  for (std::size_t i = 0; i < function.size(); ++i) {
    if (function[i] == '<') ++depth;
    if (function[i] == '>') --depth;
    // In "std::function<void (int)> Shop::Get(bool)" the first bracket lies at depth 1 and is
    // passed over; the one after Get is taken. A bracket after a space belongs to a type as well.
    if (function[i] == '(' && depth == 0 && i > 0 && function[i - 1] != ' ' && !function.substr(i).starts_with("(anonymous ")) return i;
  }
  return std::string_view::npos;
}

}  // namespace

// Cuts from the right, then from the left: "void Vostrel::Shop::Pick(T) [T = int]" loses its
// template note, then its arguments, and what follows the last separator is "Pick".
std::string_view MethodName(std::string_view function) {
  function = function.substr(0, function.find(" ["));  // a template's arguments
  // A lambda logs as the method that it stands in.
  function = function.substr(0, function.find("::(anonymous class)"));
  function = function.substr(0, ArgumentsOf(function));
  if (const auto at = function.find("operator"); at != std::string_view::npos) return function.substr(at);
  // Explicit template arguments go too. It walks back to the matching bracket, so
  // "Pick<List<int>>" ends as "Pick".
  if (function.ends_with('>')) {
    int depth = 0;
    auto at = function.size();
    do {
      --at;
      depth += function[at] == '>' ? 1 : function[at] == '<' ? -1 : 0;
    } while (depth > 0 && at > 0);
    function = function.substr(0, at);
  }
  return function.substr(function.find_last_of(": *&") + 1);
}

void VSLLogMessage::Write(const std::function<std::string()>& text) {
  Guarded([&] { _own = text(); });
  // Set after the string is assigned, since that may move the memory which the view points to.
  _text = _own;
}

std::string VSLLogger::Line(std::string_view message, const Location& where) {
  const auto file = FileName(where.file_name()), method = MethodName(where.function_name());
  std::string line;
  // The 16 covers five characters of punctuation and up to 11 digits.
  line.reserve(file.size() + method.size() + message.size() + 16);
  line.append("[").append(file).append(".").append(method).append(":");
  return line.append(std::to_string(where.line())).append("] ").append(message);
}

namespace {

template <class F>
void WriteLine(const F& line) {
  try {
    // The text is built inside the try as well, so a failure while formatting is also caught.
    VSLCrashReports::Log(line());
  } catch (const std::exception& failure) {
    VSLLogger::LogException(failure);
  }
}

}  // namespace

void VSLLogger::LogLine(std::string_view line) {
  WriteLine([&] { return line; });
}

void VSLLogger::Log(const VSLLogMessage& message, const Location& where) {
  WriteLine([&] { return Line(message.Text(), where); });
}

void VSLLogger::LogError(const VSLLogMessage& message, const Location& where) {
  WriteLine([&] { return "Error: " + Line(message.Text(), where); });
}

void VSLLogger::LogException(const std::exception& exception, const Location&) {
  try {
    VSLCrashReports::Record(exception);
  } catch (const std::exception& failure) {
    // Tries once to report why the report failed; a second failure is dropped, for there is
    // nowhere left to tell it.
    try {
      VSLCrashReports::Record(failure);
    } catch (...) {
    }
  }
}

void VSLLogger::LogException(const std::exception& exception, const VSLLogMessage& message, const Location& where) {
  LogException(exception, where);
  // Tests the pointer and not the length, so an empty text that has an address is still logged.
  if (message.Text().data()) Log(message, where);
}

void VSLLogger::LogException(const VSLLogMessage& message, const Location& where) {
  // Makes the line the exception's text, so the report itself tells where it came from.
  LogException(std::runtime_error(Line(message.Text(), where)), where);
}

void VSLLogger::TakeEngineReports() {
  SetReportSink({.line = [](std::string_view line, const Location& where) { LogError(line, where); },
                 .exception =
                     [](const std::exception& error, const Location& where) {
                       // Asked for each exception, so CaptureUnhandled takes effect at any time;
                       // lines are logged regardless.
                       if (VSLCrashReports::IsCapturing()) LogException(error, where);
                     }});
}

}  // namespace Vostrel
