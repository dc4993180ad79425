#pragma once

#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {

// Stands in the place of a service that isn't part of this build. Nobody finds it.
class VSLDisabledService : public VSLBaseService {
 protected:
  void Start() override { OnInitFailed(); }
};

inline VSLServiceType DisabledService(std::string name) { return {std::move(name), ServiceType<VSLDisabledService>().create}; }

}  // namespace Vostrel
