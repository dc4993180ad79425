#pragma once

#include "App/TopBar/VSLTopBarViews.h"

namespace Vostrel {

// The kinds of art that there are for top bars; each has a file of its name in Resources/TopBars.
ENUMERATION(VSLTopBarDefinitionsType, old, single_currency, multiple_currencies, right_diamonds)

class VSLTopBarDefinitions : public Asset {
 public:
  using TopBarViewMap = std::map<VSLTopBarType, Ref<VSLBaseTopBarView>>;

  TopBarViewMap _topBars;          // templates
  VSLTopBarConfig _defaultConfig;  // in case that the server's can't be used

  // The bars that the configuration asks for; the built-in ones, with a configuration of their own, when it makes no
  // sense. Null when there are none at all.
  static const VSLTopBarDefinitions* Choose(VSLTopBarConfig& config);
  static void Describe(Description<VSLTopBarDefinitions>& d);
};

}  // namespace Vostrel
