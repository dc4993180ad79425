/*
 * Keeps one view per currency type, and the names of those who want it shown, so that each request
 * can be matched with its release.
 */
#pragma once

#include <map>
#include <set>

#include "Core/Services/VSLBaseService.h"
#include "Features/Wallet/IVSLWalletService.h"

namespace Vostrel {

class VSLWalletService : public VSLBaseService, public IVSLWalletService {
 public:
  static void Describe(Description<VSLWalletService>& d);

  void RegisterCurrencyView(IVSLWalletCurrencyView& view) override;
  void UnregisterCurrencyView(IVSLWalletCurrencyView& view) override;
  void RequestSetWalletCurrencyView(bool show, VSLItemType type, const std::string& originId) override;

 protected:
  void Start() override;

 private:
  void Show(VSLItemType type, const std::string& originId);
  void Hide(VSLItemType type, const std::string& originId);
  IVSLWalletCurrencyView* ViewOf(VSLItemType type) const;  // null, with a report, when there is none

  std::map<VSLItemType, Ref<IVSLWalletCurrencyView>> _currencyViewsDictionary;
  // An entry stays when its set has become empty, so Hide warns just about types that were never
  // asked for.
  std::map<VSLItemType, std::set<std::string>> _currenciesShowRequestOrigins;
};

}  // namespace Vostrel
