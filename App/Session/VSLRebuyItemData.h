#pragma once

#include "App/Session/LobbyModel.h"
#include "Core/Economy/VSLAfterPurchaseData.h"

namespace Vostrel {

// Where a player ran short of chips, and what he was about to do.
struct VSLRebuyItemData {
  VSLDialogPurchaseType actionType = VSLDialogPurchaseType::FIND_TABLE;
  VSLTableData tData;
  VSLPurchaseTrigger Trigger = VSLPurchaseTrigger::none;
  VSLPurchaseSource Source = VSLPurchaseSource::out_of_currency;
  std::string TitleText;
  std::string Invites;               // the friends whom he has chosen for his own table
  std::string HostName, HostAvatar;  // the friend whom he wants to join
};

// The player has no chips left at his table, and leaves it unless he buys some.
bool MustBuyToStay(const VSLRebuyItemData& rebuy);

// A purchase that lets the player go on with what he was about to do.
VSLAfterPurchaseData PurchaseFor(const VSLRebuyItemData& rebuy);

// Offers chips to a player who is short of them.
class IVSLOutOfCurrencyService {
 public:
  virtual ~IVSLOutOfCurrencyService() = default;
  virtual void ShowOutOfCurrecnyOfferDialog(const VSLRebuyItemData& rebuy) = 0;

  // None while there is no such feature.
  static inline Ref<IVSLOutOfCurrencyService> Current;
};

}  // namespace Vostrel
