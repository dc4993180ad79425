/*
 * Reads and changes the balances of the current player, whose model is looked up anew for each
 * access. The writers check their input in their own ways, and what passes goes through Store,
 * which writes the new total and then announces it. A refused change is logged before anything is
 * written.
 */
#include "Core/Economy/VSLCurrenciesService.h"

#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/IVSLPlayerState.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Helpers/Sum.h"

namespace Vostrel {
namespace {

// Logs the filled-in text as an exception and returns false, so that a check can report and leave
// in one statement.
template <class... Args>
bool Refuse(std::string_view format, const Args&... arguments) {
  VSLLogger::LogException(DRKException(Format(format, arguments...)));
  return false;
}

}  // namespace

void VSLCurrenciesService::Describe(Description<VSLCurrenciesService>& d) { d.Plain(); }

VSLCurrenciesModel* VSLCurrenciesService::CurrenciesModel() {
  return IVSLPlayerState::Current ? IVSLPlayerState::Current->CurrenciesModel() : nullptr;
}

// ---- Reading

bool VSLCurrenciesService::TryGetCurrencyByType(VSLCurrency currency, std::int64_t& amount) const {
  // Set before the first exit, so callers may pass an uninitialized variable and read 0 from it
  // after a failure.
  amount = 0;
  const auto* balances = CurrenciesModel();
  if (!balances) return false;
  const auto found = balances->find(currency);
  if (found == balances->end()) return false;
  amount = found->second;
  return true;
}

const VSLCurrenciesModel* VSLCurrenciesService::TryGetAllCurrenciesAmounts() const {
  const auto* balances = CurrenciesModel();
  // An empty model counts as none, so callers need to test only for null.
  return balances && !balances->empty() ? balances : nullptr;
}

bool VSLCurrenciesService::HasEnoughCurrency(VSLCurrency currency, std::int64_t amount) const {
  std::int64_t balance;
  // A currency that is missing isn't enough even for an amount of 0, while an existing balance of
  // 0 is.
  return TryGetCurrencyByType(currency, balance) && balance >= amount;
}

// A balance that exists but stands at 0 counts as not having the currency.
bool VSLCurrenciesService::HasCurrency(VSLCurrency currency) const { return Balance(currency) > 0; }

std::int64_t VSLCurrenciesService::Balance(VSLCurrency currency) const {
  std::int64_t balance;
  TryGetCurrencyByType(currency, balance);
  return balance;
}

// ---- Writing

bool VSLCurrenciesService::TrySetCurrencyData(const VSLCurrencyData& data, bool isForced) {
  if (data.Amount < 0) {
    return Refuse("Error trying to set VSLCurrency data: Type - {0} || Amount - {1}", data.CurrencyType, data.Amount);
  }
  // With chips at 500, unforced data of 800 leaves 500. This is an ordinary case, so it gets a
  // warning and not an exception.
  if (std::int64_t balance; !isForced && TryGetCurrencyByType(data.CurrencyType, balance)) {
    VSLLogger::LogWarningFormat("Skipping set currency: {0} - Already exists an no force.", data.CurrencyType);
    return false;
  }
  VSLLogger::Log(Format("Setting VSLCurrency {0} data to: {1}", data.CurrencyType, data.Amount));
  return Store(data.CurrencyType, data.Amount);
}

bool VSLCurrenciesService::TrySetCurrencyData(const std::vector<VSLCurrencyData>& data, bool isForced) {
  if (data.empty()) return Refuse("Error trying to set VSLCurrency data, given list is null or empty.");
  // Entries are independent: one that is refused or skipped neither stops the others nor changes
  // the result. True means only that the list wasn't empty.
  for (const auto& one : data) TrySetCurrencyData(one, isForced);
  return true;
}

// Overwrites an existing balance without being forced, and creates a missing one. Zero is allowed.
bool VSLCurrenciesService::TrySetCurrencyAmount(VSLCurrency currency, std::int64_t amount) {
  if (amount < 0) {
    return Refuse("Error trying to set VSLCurrency data: Type - {0} || Amount - {1}", currency, amount);
  }
  VSLLogger::Log(Format("Setting VSLCurrency {0} amount to: {1}", currency, amount));
  return Store(currency, amount);
}

bool VSLCurrenciesService::TryAddCurrencyAmount(VSLCurrency currency, std::int64_t amount) {
  std::int64_t balance;
  // An existing balance of 0 can be added to, a missing one can't. Adding 0 is refused as well.
  if (!TryGetCurrencyByType(currency, balance) || amount < 1) {
    return Refuse("Error trying to add to non initialized currency: Type - {0} || Amount - {1}", currency, amount);
  }
  VSLLogger::Log(Format("Adding currency: {0} to: {1}", currency, amount));
  return Store(currency, Sum(balance, amount));
}

bool VSLCurrenciesService::TryConsumeCurrency(VSLCurrency currency, std::int64_t amount) {
  std::int64_t balance;
  const bool isPresent = TryGetCurrencyByType(currency, balance);
  // Tested first, so that a zero cost gets its own message even when the currency is missing; the
  // balance in the text is then 0.
  if (amount == 0) {
    return Refuse("Error trying to consume zero VSLCurrency amount: Type - {0} || Amount - {1} || Available - {2}", currency, amount,
                  balance);
  }
  // A negative cost would be a gift.
  if (!isPresent || balance < amount || amount < 0) {
    return Refuse("Error trying to consume VSLCurrency data: Type - {0} || Amount - {1} || Amount Available - {2}", currency, amount,
                  balance);
  }
  VSLLogger::Log(Format("Consuming currency: {0} to: {1}", currency, amount));
  // The checks above leave 0 < amount <= balance, so the result can't be negative: 300 of 1000
  // leaves 700. Spending everything keeps the entry, at 0.
  return Store(currency, balance - amount);
}

void VSLCurrenciesService::SetCurrentCurrencyByType(VSLItemType type, std::int64_t amount) {
  TrySetCurrencyAmount(CurrencyOf(type), amount);
}

void VSLCurrenciesService::AddCurrentCurrencyByType(VSLItemType type, std::int64_t amount) {
  using enum VSLItemType;
  // The result is dropped, so a currency without a balance, or an amount below 1, shows up only in
  // the log.
  if (type != PachinkoBalls && type != AlbumPack && type != MultiItem) TryAddCurrencyAmount(CurrencyOf(type), amount);
}

void VSLCurrenciesService::PublishCurrencyChangeEvent(VSLCurrency currency, std::int64_t amount) {
  // Without the events service the balance is still changed, but nobody is told.
  if (const auto events = GetService<IVSLEventsService>()) {
    events->InvokeVSLEvent(VSLOnCurrencyChangeEvent(currency, amount));
  }
}

bool VSLCurrenciesService::Store(VSLCurrency currency, std::int64_t amount) {
  auto* balances = CurrenciesModel();
  if (!balances) return Refuse("There is no player to own {1} {0}", currency, amount);
  (*balances)[currency] = amount;
  // Comes after the write, so that a listener who reads the balance finds the new one. The event
  // carries the new total, not the difference, and is sent even if the total is the same as
  // before.
  PublishCurrencyChangeEvent(currency, amount);
  return true;
}

}  // namespace Vostrel
