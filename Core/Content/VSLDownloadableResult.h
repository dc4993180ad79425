#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

ENUMERATION(VSLDownloadStatus, success, failure, in_progress)

struct VSLDownloadableResult {
  Ref<Object> content;  // the opened bundle
  VSLDownloadStatus status = VSLDownloadStatus::success;
  std::string data;  // bytes
  std::string info;
  bool isDeviceFull = false;  // the download failed for lack of space
  float progress = 0, startTime = 0, endTime = 0;
};

}  // namespace Vostrel
