#pragma once

#include "App/Server/Requests.h"

namespace Vostrel {

struct ConversionData {
  DeepLinkSource Source = DeepLinkSource::none;
  std::string RawData;
};

// Where the player came from, the latest of each source, until the server has been told.
class ConversionDataStorage {
 public:
  void AddData(DeepLinkSource source, const std::string& rawData);
  // Raises OnGotConversionData for every stored record.
  void ForceInvokeAllEvents(bool areForgotten);

  Callback<const ConversionData&> OnGotConversionData;

 private:
  std::map<DeepLinkSource, ConversionData> _rawDataStorage;
};

}  // namespace Vostrel
