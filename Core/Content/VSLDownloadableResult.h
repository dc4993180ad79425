#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

enum class VSLDownloadStatus : std::int32_t { success, failure, in_progress };
inline auto Members(VSLDownloadStatus) {
  using enum VSLDownloadStatus;
  return Enumerate<success, failure, in_progress>();
}

struct VSLDownloadableResult {
  Ref<Object> content;  // the opened bundle
  VSLDownloadStatus status = VSLDownloadStatus::success;
  std::string data;  // bytes
  std::string info;
  bool isDeviceFull = false;  // why it failed
  float progress = 0, startTime = 0, endTime = 0;
};

}  // namespace Vostrel
