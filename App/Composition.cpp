// What the program is made of.

#include "App/Purchases/VSLPurchaseService.h"
#include "App/Server/VSLHttpService.h"
#include "Core/Content/VSLAssetFactoryService.h"
#include "Core/Content/VSLPoolService.h"
#include "Core/Economy/VSLPendingRewardsService.h"
#include "Core/Events/VSLAnalyticsService.h"
#include "Core/Events/VSLEventsService.h"
#include "Core/Items/VSLItemsService.h"
#include "Core/Popups/VSLPopupService.h"
#include "Core/Server/VSLSocketIOService.h"
#include "Core/Services/VSLCameraService.h"
#include "Core/Services/VSLDynamicActionsService.h"
#include "Core/Services/VSLFeaturesToggleService.h"
#include "Core/Services/VSLPhysicalFeedbackService.h"
#include "Core/Services/VSLServicesLoader.h"
#include "Core/Services/VSLTriggersService.h"
#include "Core/Tutorials/VSLUserInterfaceTagsService.h"
#include "Core/Views/VSLTooltipsService.h"
#include "Features/Album/VSLAlbumCollectionService.h"
#include "Features/Banners/VSLBannersService.h"
#include "Features/ChipMaster/VSLChipmasterService.h"
#include "Features/Elevator/VSLElevatorService.h"
#include "Features/LiveOps/VSLLiveOpsService.h"
#include "Features/Missions/VSLDailyMissionsService.h"
#include "Features/Pachinko/VSLPachinkoService.h"
#include "Features/RabbitHunt/VSLRabbitHuntService.h"
#include "Features/Reelvane/ReelvaneManager.h"
#include "Features/SeasonPass/VSLSeasonPassService.h"
#include "Features/VIP/VSLVIPService.h"
#include "Features/Vault/VSLVaultService.h"
#include "Features/Wallet/VSLWalletService.h"

namespace Vostrel {

// Sorts the services by the time they are needed: 23 under atBoot and 7 under afterLogin, with
// none in both. The table is a static inside the function, so it is built at the first call and
// not among the globals of other files, whose order of construction the language doesn't fix. A
// new service takes its header above and a ServiceType entry in one of the lists. The names atBoot
// and afterLogin have to keep the order in which VSLServiceTable declares them, as C++ demands of
// designated initializers.
const VSLServiceTable& ProgramServices() {
  static const VSLServiceTable services{.atBoot =
                                            {
                                                ServiceType<VSLEventsService>(),
                                                ServiceType<VSLPurchaseService>(),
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
                                                ServiceType<VSLElevatorService>(),
                                                ServiceType<VSLVaultService>(),
                                                ServiceType<VSLChipmasterService>(),
                                                ServiceType<VSLTriggersService>(),
                                                ServiceType<VSLWalletService>(),
                                                ServiceType<VSLItemsService>(),
                                                ServiceType<VSLFeaturesToggleService>(),
                                                ServiceType<VSLLiveOpsService>(),
                                                ServiceType<VSLDailyMissionsService>(),
                                                ServiceType<VSLSeasonPassService>(),
                                                ServiceType<VSLBannersService>(),
                                            },
                                        .afterLogin = {
                                            ServiceType<VSLPendingRewardsService>(),
                                            ServiceType<VSLPhysicalFeedbackService>(),
                                            ServiceType<VSLPachinkoService>(),
                                            ServiceType<VSLAlbumCollectionService>(),
                                            ServiceType<VSLVIPService>(),
                                            ServiceType<VSLRabbitHuntService>(),
                                            ServiceType<ReelvaneManager>(),
                                        }};
  // A reference to the one table, which lives until the program ends, so a caller may keep it. The
  // table is const: a service that should come sooner or later has to be moved between the lists
  // above, not at run time. If two threads make the first call at the same moment, the language
  // lets one build the table while the other waits, so both get the same finished one.
  return services;
}

}  // namespace Vostrel
