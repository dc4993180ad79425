#pragma once

#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// The program's services in the order in which they start: each can use those before it.
struct VSLServiceTable {
  std::vector<VSLServiceType> atBoot, afterLogin;
};
const VSLServiceTable& ProgramServices();  // App/Composition.cpp

// Brings the services up, one at a time. Stands in the boot scene, which it need not outlive.
class VSLServicesLoader : public Component {
 public:
  static void Describe(Description<VSLServicesLoader>& d);

  // `loaded` runs when all services of the boot have reported; the others start by themselves after the login.
  void InitialServicesLoad(Callback<> loaded);

  VSLServiceTable services = ProgramServices();
};

}  // namespace Vostrel
