/*
 * Tells purchases which screen is open, and claims free offers. A claim is repeated only while no
 * reply comes, up to four tries, and ends early when the popup is gone. After a failure the
 * banners and the balance are fetched anew.
 */
#include "App/Purchases/FreeOffers.h"

#include "App/AppManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Screens/HUDManager.h"
#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

constexpr int kClaimTries = 4;
constexpr double kClaimPause = 1;

}  // namespace

VSLPurchaseTrigger TriggerHere() {
  switch (Hud().curScreenType) {
    case VSLScreensEnum::GAME: return VSLPurchaseTrigger::poker_table;
    case VSLScreensEnum::LOBBY: return VSLPurchaseTrigger::lobby;
    default: return VSLPurchaseTrigger::none;
  }
}

Task<std::optional<VSLFreePurchaseResponse>> ClaimFreeOffer(Ref<VSLBasePopup> popup, std::string source, FreeOfferRequest ask) {
  for (int tries = 1; popup; ++tries) {
    const auto answer = co_await ask();
    if (answer) co_return *answer.reply;
    if (!answer.reply && tries < kClaimTries) {
      co_await Seconds(kClaimPause);
      co_await Connected();
      continue;
    }
    VSLLogger::LogException(DRKException(Format("Failed to cosume free offer from {0}, error code: {1}\nMessage: {2}", source,
                                                answer.error.ErrorCode, answer.error.Message)));
    // A refusal at the first try is shown. At a later one it may only mean that an earlier,
    // unanswered try had succeeded, so it is just logged; a missing reply is shown in any case.
    if (popup && (tries == 1 || !answer.reply)) ShowError({answer.error.Message});
    break;
  }
  // The offer may have been given at a try whose answer was lost.
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BANNERS);
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  co_return std::nullopt;
}

}  // namespace Vostrel
