/*
 * Keeps a currency view open for as long as at least one origin wants it. Views register
 * themselves by type, and a request adds an origin's name to the set of that type or takes it out.
 * Each new origin also asks the server for the balance and calls the view's Show; when the set
 * runs empty, the view is hidden.
 */
#include "Features/Wallet/VSLWalletService.h"

#include "App/AppManager.h"
#include "App/TopBar/VSLCurrenciesUpdateRegistry.h"
#include "Core/Base/VSLLogger.h"

namespace Vostrel {

void VSLWalletService::Describe(Description<VSLWalletService>& d) { d.Base<VSLBaseService>().Implements<IVSLWalletService>(); }

void VSLWalletService::Start() {
  OnInitComplete();
  SetReady();
}

// ---- Views

void VSLWalletService::RegisterCurrencyView(IVSLWalletCurrencyView& view) {
  const auto type = view.CurrencyType();
  VSLLogger::Log(Format("Registering currency view of type {0}.", type));
  auto& known = _currencyViewsDictionary[type];
  // The first view of a type stays. A second one is reported and not stored.
  if (known) return VSLLogger::LogException(Format("There is a currency view of type {0} already", type));
  known = &view;
}

void VSLWalletService::UnregisterCurrencyView(IVSLWalletCurrencyView& view) {
  const auto type = view.CurrencyType();
  VSLLogger::Log(Format("Unregistering currency view of type {0}.", type));
  _currencyViewsDictionary.erase(type);
}

IVSLWalletCurrencyView* VSLWalletService::ViewOf(VSLItemType type) const {
  const auto view = _currencyViewsDictionary.find(type);
  if (view != _currencyViewsDictionary.end() && view->second) return view->second.Get();
  VSLLogger::LogException(Format("There is no currency view of type {0}", type));
  return nullptr;
}

// ---- Requests

void VSLWalletService::RequestSetWalletCurrencyView(bool show, VSLItemType type, const std::string& originId) {
  if (show) Show(type, originId);
  else Hide(type, originId);
}

void VSLWalletService::Show(VSLItemType type, const std::string& originId) {
  // insert tells whether the name is new. With "a" and "b" in the set, Hide for "a" leaves "b"
  // behind, so the view stays open until "b" lets go too.
  if (!_currenciesShowRequestOrigins[type].insert(originId).second) {
    return VSLLogger::LogWarning("Trying to show wallet from same origin more than once. Origin ID: " + originId + ".");
  }
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  // The view starts with what the registry shows now and does not wait for the answer to the
  // request above.
  if (auto* view = ViewOf(type)) view->Show(VSLCurrenciesUpdateRegistry::Instance()->Shown(CurrencyOf(type)));
}

void VSLWalletService::Hide(VSLItemType type, const std::string& originId) {
  const auto origins = _currenciesShowRequestOrigins.find(type);
  if (origins == _currenciesShowRequestOrigins.end()) return VSLLogger::LogWarning("Trying to hide unopened wallet currency.");
  origins->second.erase(originId);
  // When the table closes, the view may be gone before the mini game lets it go.
  const auto view = _currencyViewsDictionary.find(type);
  // ViewOf is not used here, since it would report the missing view as an exception.
  if (origins->second.empty() && view != _currencyViewsDictionary.end() && view->second) view->second->Hide();
}

}  // namespace Vostrel
