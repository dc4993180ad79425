/*
 * Picks the art and configuration for the top bars: the server's, if its art name is known, its
 * configuration valid and its asset loads, otherwise those of the fallback asset, whose own
 * configuration then overwrites the caller's.
 */
#include "App/TopBar/VSLTopBarDefinitions.h"

#include "Engine/Assets/Assets.h"

namespace Vostrel {

FIELDS(VSLTopBarDefinitions, &T::_topBars, &T::_defaultConfig)

const Registered<VSLTopBarDefinitions> registered;

const VSLTopBarDefinitions* VSLTopBarDefinitions::Choose(VSLTopBarConfig& config) {
  const auto art = EnumFrom<VSLTopBarDefinitionsType>(config.top_bars_type);
  if (art && config.IsValid() && !config.force_fallback) {
    if (const auto* definitions = Assets::Load<VSLTopBarDefinitions>("TopBars/" + EnumName(*art))) return definitions;
  }
  const auto* fallback = Assets::Load<VSLTopBarDefinitions>("TopBars/fallback");
  if (!fallback || !fallback->_defaultConfig.IsValid()) return nullptr;
  config = fallback->_defaultConfig;
  config.IsFallbackBundle = true;
  return fallback;
}

}  // namespace Vostrel
