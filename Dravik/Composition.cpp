// What the program is made of.

#include "Core/Services/Base/VSLDisabledService.h"
#include "Core/Services/Events/VSLEventsService.h"
#include "Core/Services/Loaders/VSLServicesLoader.h"

namespace Vostrel {

const VSLServiceTable& ProgramServices() {
  static const VSLServiceTable services{
      .atBoot =
          {
              ServiceType<VSLEventsService>(),
              DisabledService("VSLPurchaseService"),
              DisabledService("VSLAnalyticsService"),
              DisabledService("VSLCameraService"),
              DisabledService("VSLHttpService"),
              DisabledService("VSLSocketIOService"),
              DisabledService("VSLAssetFactoryService"),
              DisabledService("VSLPoolService"),
              DisabledService("VSLPopupService"),
              DisabledService("VSLTooltipsService"),
              DisabledService("VSLUserInterfaceTagsService"),
              DisabledService("VSLDynamicActionsService"),
              DisabledService("VSLElevatorService"),
              DisabledService("VSLVaultService"),
              DisabledService("VSLChipmasterService"),
              DisabledService("VSLTriggersService"),
              DisabledService("VSLWalletService"),
              DisabledService("VSLItemsService"),
              DisabledService("VSLFeaturesToggleService"),
              DisabledService("VSLLiveOpsService"),
              DisabledService("VSLDailyMissionsService"),
              DisabledService("VSLSeasonPassService"),
              DisabledService("VSLBannersService"),
          },
      .afterLogin =
          {
              DisabledService("VSLPendingRewardsService"),
              DisabledService("VSLPhysicalFeedbackService"),
              DisabledService("VSLPachinkoService"),
              DisabledService("VSLAlbumCollectionService"),
              DisabledService("VSLVIPService"),
              DisabledService("VSLRabbitHuntService"),
          }};
  return services;
}

}  // namespace Vostrel
