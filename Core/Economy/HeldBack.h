#pragma once

#include <memory>

#include "Core/Economy/VSLCurrency.h"

namespace Vostrel {

// Amounts that the labels of balances leave out for as long as anybody keeps this: a prize that is still to be shown.
using HeldBack = std::shared_ptr<VSLCurrenciesModel>;

}  // namespace Vostrel
