#pragma once

#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Features/Offers/OutOfCurrencyOffer.h"

namespace Vostrel {

// Offers more to a player who has run out of chips, tokens or balls. The server decides what he is offered.
class OutOfCurrencyService : public VSLSingletonNonMono<OutOfCurrencyService>, public IVSLOutOfCurrencyService {
 public:
  static void Describe(Description<OutOfCurrencyService>& d);

  // Offers chips; one offer is shown at a time.
  void ShowOutOfCurrecnyOfferDialog(const VSLRebuyItemData& rebuy) override;
  bool IsOutOfCurrencyDialogShown() const { return _chips && !_chips->IsDone(); }

  // Whether the player bought some:  if (co_await offers->ShowOutOfTokensPopup(VSLPurchaseTrigger::elevator)) ...
  Task<bool> ShowOutOfTokensPopup(VSLPurchaseTrigger trigger);
  Task<bool> ShowOutOfBallsPopup(VSLPurchaseTrigger trigger, std::string assetPath);  // "bundle/asset"

 private:
  using Offer = std::optional<VSLPurchaseOfferResponseData>;

  static Task<Offer> GetOfferDataAsync(VSLCurrency currency, VSLPurchaseTrigger trigger, std::int32_t tableId = 0);
  Task<> OfferChips(VSLRebuyItemData rebuy);
  Task<bool> OfferOne(VSLCurrency currency, VSLPurchaseTrigger trigger, std::string assetPath);
  Task<OfferEnd> Show(std::shared_ptr<VSLOutOfCurrencyPopupData> popup);

  std::optional<Task<>> _chips;    // the latest offer
  std::int32_t _storeShownAt = 0;  // the table at which the store has stood in for the latest offer
  Ref<IVSLPopupService> _popupService;
};

}  // namespace Vostrel
