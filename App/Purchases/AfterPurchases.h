#pragma once

#include <map>

#include "Core/Economy/VSLAfterPurchaseData.h"

namespace Vostrel {

// What the player goes on with once he has bought something, by the purchase's BuyInAction. A feature lists its own:
//
//   const AfterPurchases after{{VSLDialogPurchaseType::REBUY, &Rejoin}};
class AfterPurchases {
 public:
  using Function = void (*)(const VSLAfterPurchaseData&);

  AfterPurchases(std::initializer_list<std::pair<const VSLDialogPurchaseType, Function>> rows) { All().insert(rows); }
  static void GoOn(const VSLAfterPurchaseData& data) {
    if (const auto found = All().find(data.BuyInAction); found != All().end()) found->second(data);
  }

 private:
  static std::map<VSLDialogPurchaseType, Function>& All() {
    static std::map<VSLDialogPurchaseType, Function> all;
    return all;
  }
};

}  // namespace Vostrel
