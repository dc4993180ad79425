#pragma once

#include "Core/BaseMono/VSLSingleton.h"

namespace Vostrel {

struct CountryCodeData {
  std::string name, dial_code, code;
  static void Describe(Description<CountryCodeData>& d) {
    d.Fields<&CountryCodeData::name, &CountryCodeData::dial_code, &CountryCodeData::code>();
  }
};

// The countries to choose from, and the player's own.
class GeoManager : public VSLSingleton<GeoManager> {
 public:
  static void Describe(Description<GeoManager>& d) { d.Base<VSLSingleton<GeoManager>>(); }

  std::vector<CountryCodeData> selectedCountries;
  std::string countryCode;

  // The code as the list has it; none for an unknown one.
  std::optional<std::string> GetCountryCode(const std::string& code) const;

  void Init() override;
};

}  // namespace Vostrel
