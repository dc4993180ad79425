#pragma once

#include <functional>
#include <string_view>

namespace Engine {

// Lines that travel with the next crash report. The crash-reporting library gets each at once: the program may crash
// right after it. Every thread may write.
class CrashLog {
 public:
  using Sink = std::function<void(std::string_view line)>;
  // Sets where the lines go and returns the previous sink. With none they are dropped.
  static Sink Use(Sink sink);
  static void Write(std::string_view line);
};

}  // namespace Engine
