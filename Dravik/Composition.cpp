// What the program is made of.

#include "Core/Services/Analytics/VSLAnalyticsService.h"
#include "Core/Services/AssetFactory/VSLAssetFactoryService.h"
#include "Core/Services/Base/VSLDisabledService.h"
#include "Core/Services/Camera/VSLCameraService.h"
#include "Core/Services/DynamicActions/VSLDynamicActionsService.h"
#include "Core/Services/Events/VSLEventsService.h"
#include "Core/Services/FeaturesToggle/VSLFeaturesToggleService.h"
#include "Core/Services/Items/VSLItemsService.h"
#include "Core/Services/Loaders/VSLServicesLoader.h"
#include "Core/Services/Network/VSLSocketIOService.h"
#include "Core/Services/PendingRewards/VSLPendingRewardsService.h"
#include "Core/Services/PhysicalFeedback/VSLPhysicalFeedbackService.h"
#include "Core/Services/PoolService/VSLPoolService.h"
#include "Core/Services/Popup/VSLPopupService.h"
#include "Core/Services/TooltipsService/VSLTooltipsService.h"
#include "Core/Services/Triggers/VSLTriggersService.h"
#include "Core/Services/UserInterfaceTags/VSLUserInterfaceTagsService.h"
#include "Dravik/Services/VSLHttpService.h"
#include "Feature/Wallet/VSLWalletService.h"

namespace Vostrel {

// Lists the services in two groups, one for boot and one for after login. An entry is either a
// service class or a disabled service given by name alone; such a name is plain text, which needs
// no header and which the compiler can't check. LogEvent, SendChangeCountry and the no-connection
// popup look up the events, socket and popup services and do nothing when they get none, so a
// change to those entries can show itself as missing events, requests or popups instead of an
// error.
const VSLServiceTable& ProgramServices() {
  // Built on the first call and shared by later ones; C++ runs this initialization once even if
  // several threads arrive together. Designated initializers must follow the order in which the
  // members are declared, so the two groups can't be swapped here.
  static const VSLServiceTable services{
      .atBoot =
          {
              ServiceType<VSLEventsService>(),
              DisabledService("VSLPurchaseService"),
              ServiceType<VSLAnalyticsService>(),
              ServiceType<VSLCameraService>(),
              ServiceType<VSLHttpService>(),
              ServiceType<VSLSocketIOService>(),
              ServiceType<VSLAssetFactoryService>(),
              ServiceType<VSLPoolService>(),
              ServiceType<VSLPopupService>(),
              ServiceType<VSLTooltipsService>(),
              ServiceType<VSLUserInterfaceTagsService>(),
              ServiceType<VSLDynamicActionsService>(),
              DisabledService("VSLElevatorService"),
              DisabledService("VSLVaultService"),
              DisabledService("VSLChipmasterService"),
              ServiceType<VSLTriggersService>(),
              ServiceType<VSLWalletService>(),
              ServiceType<VSLItemsService>(),
              ServiceType<VSLFeaturesToggleService>(),
              DisabledService("VSLLiveOpsService"),
              DisabledService("VSLDailyMissionsService"),
              DisabledService("VSLSeasonPassService"),
              DisabledService("VSLBannersService"),
          },
      .afterLogin =
          {
              ServiceType<VSLPendingRewardsService>(),
              ServiceType<VSLPhysicalFeedbackService>(),
              DisabledService("VSLPachinkoService"),
              DisabledService("VSLAlbumCollectionService"),
              DisabledService("VSLVIPService"),
              DisabledService("VSLRabbitHuntService"),
          }};
  // The reference stays valid after the return because the table is static.
  return services;
}

}  // namespace Vostrel
