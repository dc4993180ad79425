#pragma once

#include <limits>

#include "Core/Server/IVSLHttpService.h"
#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

class VSLHttpService : public VSLBaseService, public IVSLHttpService {
 public:
  static void Describe(Description<VSLHttpService>& d);

  static inline float longestWait = std::numeric_limits<float>::infinity();  // seconds; tests have less patience

 protected:
  void Start() override { OnInitComplete(); }
  Task<VSLHttpResponse> Exchange(VSLHttpRequest request) override;
};

}  // namespace Vostrel
