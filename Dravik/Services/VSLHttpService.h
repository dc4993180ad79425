/*
 * Reports itself ready as soon as it starts, without waiting for anything, and overrides Exchange
 * to turn a request into a response.
 */
#pragma once

#include "Core/Services/Base/VSLBaseService.h"
#include "Core/Services/Network/IVSLHttpService.h"

namespace Vostrel {

class VSLHttpService : public VSLBaseService, public IVSLHttpService {
 public:
  static void Describe(Description<VSLHttpService>& d) { d.Base<VSLBaseService>().Implements<IVSLHttpService>(); }

 protected:
  void Start() override { OnInitComplete(); }
  Task<VSLHttpResponse> Exchange(VSLHttpRequest request) override;
};

}  // namespace Vostrel
