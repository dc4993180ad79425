#pragma once

#include <source_location>
#include <string>
#include <string_view>

#include "Core/Base/Vostrel.h"
#include "Engine/Data/Format.h"

namespace Vostrel {

// What to log: a text or any value. It is made in the call and used up by it.
class VSLLogMessage {
 public:
  template <class T>
  VSLLogMessage(const T& message) {
    if constexpr (std::is_same_v<T, const char*> || std::is_same_v<T, char*>) {
      if (message) _text = message;
    } else if constexpr (std::convertible_to<const T&, std::string_view>) {
      _text = message;
    } else {
      Write([&] { return Boxed(message).ToString(); });
    }
  }
  VSLLogMessage(const VSLLogMessage&) = delete;
  std::string_view Text() const { return _text; }

 private:
  void Write(const std::function<std::string()>& text);

  std::string _own;
  std::string_view _text;
};

// Everything that the program has to tell goes to the crash reports: lines travel with the next report, and an
// exception is a report of its own. No call throws, and every thread may log.
class VSLLogger {
 public:
  using Location = std::source_location;

  static void Log(const VSLLogMessage& message, const Location& where = Location::current());
  static void LogWarning(const VSLLogMessage& message, const Location& where = Location::current()) { Log(message, where); }
  static void LogError(const VSLLogMessage& message, const Location& where = Location::current());
  template <class... Args>
  static void LogWarningFormat(std::string_view format, const Args&... arguments) {
    if (std::string text; Guarded([&] { text = Format(format, arguments...); })) LogWarning(text);
  }

  static void LogException(const std::exception& exception, const Location& where = Location::current());
  static void LogException(const std::exception& exception, const VSLLogMessage& message, const Location& where = Location::current());
  // Reports a failure that has no exception of its own.
  static void LogException(const VSLLogMessage& message, const Location& where = Location::current());

  // "[File.Method:line] message". What logs the same line again and again keeps it and uses LogLine.
  static std::string Line(std::string_view message, const Location& where = Location::current());
  static void LogLine(std::string_view line);

  // From now on the engine's own complaints come here too.
  static void TakeEngineReports();
};

// The bare name of a method, out of what the compiler calls the function: no types, arguments or lambdas.
std::string_view MethodName(std::string_view function);

}  // namespace Vostrel
