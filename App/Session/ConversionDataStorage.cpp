/*
 * Keeps the last raw record of each source and raises an event for it, both on arrival and again
 * on demand.
 */
#include "App/Session/ConversionDataStorage.h"

#include "Core/Base/VSLLogger.h"

namespace Vostrel {

void ConversionDataStorage::AddData(DeepLinkSource source, const std::string& rawData) {
  VSLLogger::Log("ConversionData - Adding conversion data or deeplink to models manager. source: " + EnumName(source));
  const auto& data = _rawDataStorage[source] = {source, rawData};
  OnGotConversionData.SafeInvoke(data);
}

void ConversionDataStorage::ForceInvokeAllEvents(bool areForgotten) {
  if (!OnGotConversionData) return;
  // Iterates over a copy, so a listener may call AddData meanwhile. With no listener nothing is
  // forgotten.
  const auto all = _rawDataStorage;
  if (areForgotten) _rawDataStorage.clear();
  for (const auto& [source, data] : all) OnGotConversionData.SafeInvoke(data);
}

}  // namespace Vostrel
