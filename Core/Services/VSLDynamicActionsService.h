/*
 * Declares the service that performs and undoes actions described by data. It keeps no state
 * between calls: what it does depends on the arguments and on the two services it passes them to.
 */
#pragma once

#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/IVSLDynamicActionsService.h"
#include "Core/Services/VSLBaseService.h"
#include "Core/Tutorials/IVSLUserInterfaceTagsService.h"

namespace Vostrel {

class VSLDynamicActionsService : public VSLBaseService, public IVSLDynamicActionsService {
 public:
  static void Describe(Description<VSLDynamicActionsService>& d);

  void DoDynamicActions(const std::vector<VSLDynamicActionData>& actions) override;
  void DoDynamicAction(VSLDynamicActionType type, const std::vector<Json>& arguments) override;
  void ReversDynamicActions(const std::vector<VSLDynamicActionData>& actions) override;
  void ReverseDynamicAction(VSLDynamicActionType type, std::vector<Json> arguments) override;

 protected:
  void Start() override { OnInitComplete(); }

 private:
  void OpenPopup(const std::vector<Json>& arguments);

  // Both are filled by injection before Start and used directly by the actions, so their services
  // must come up before this one.
  Ref<IVSLPopupService> _popupService;
  Ref<IVSLUserInterfaceTagsService> _uiTagsService;
};

}  // namespace Vostrel
