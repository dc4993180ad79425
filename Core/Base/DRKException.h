#pragma once

#include <stdexcept>
#include <string>

namespace Vostrel {

// A failure that the program found itself. It isn't thrown but handed to VSLLogger::LogException.
class DRKException : public std::runtime_error {
 public:
  explicit DRKException(const std::string& message) : std::runtime_error(message) {}
  DRKException(const std::string& message, const std::exception& inner) : std::runtime_error(message + " ---> " + inner.what()) {}
};

}  // namespace Vostrel
