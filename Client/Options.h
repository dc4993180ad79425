#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// How the client was started.
namespace Client {

// What a player does without a window. Places are pixels of the picture, from its upper left corner.
struct Act {
  double time = 0;
  std::function<void()> act;
};

struct Options {
  bool help = false, headless = false, verbose = false;
  std::string scene = "Boot", show, shot;
  int width = 0, height = 0;
  std::optional<double> seconds;
  int filmed = 0;  // pictures in a row before the end, each `filmStep` seconds after the other
  double filmStep = 0;
  std::vector<Act> taps;
  bool areTapsHeard = false;  // from the standard input
};

std::vector<Act> ParseTaps(std::string_view text);

extern const std::string_view kUsage;

// Throws an `std::invalid_argument` that tells what is wrong.
Options ParseOptions(int count, char** words);

}  // namespace Client
