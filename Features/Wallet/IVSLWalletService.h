#pragma once

#include "Core/Events/IVSLEventsService.h"
#include "Core/Items/VSLItemBaseData.h"
#include "Core/Services/IVSLBaseService.h"

namespace Vostrel {

// Shows one balance over the table.
class IVSLWalletCurrencyView {
 public:
  virtual ~IVSLWalletCurrencyView() = default;
  virtual VSLItemType CurrencyType() const = 0;
  virtual void Show(std::int64_t amount) = 0;
  virtual void Hide() = 0;
};

struct VSLWalletCurrencyViewChangedEvent : IVSLEvent {
  explicit VSLWalletCurrencyViewChangedEvent(bool isEnabled) : isCurrencyViewEnabled(isEnabled) {}
  bool isCurrencyViewEnabled;
};

// Balances over the table while a mini game is played for them.
class IVSLWalletService : public virtual IVSLBaseService {
 public:
  virtual void RegisterCurrencyView(IVSLWalletCurrencyView& view) = 0;
  virtual void UnregisterCurrencyView(IVSLWalletCurrencyView& view) = 0;
  // A view stays until everybody who asked for it, each by a name of his own, has let it go.
  virtual void RequestSetWalletCurrencyView(bool show, VSLItemType type, const std::string& originId) = 0;
};

}  // namespace Vostrel
