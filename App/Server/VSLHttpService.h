/*
 * Implements IVSLHttpService for the app; it has nothing to load, so Start reports completion at
 * once.
 */
#pragma once

#include "Core/Server/IVSLHttpService.h"
#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

class VSLHttpService : public VSLBaseService, public IVSLHttpService {
 public:
  static void Describe(Description<VSLHttpService>& d);

 protected:
  void Start() override { OnInitComplete(); }
  Task<VSLHttpResponse> Exchange(VSLHttpRequest request) override;
};

}  // namespace Vostrel
