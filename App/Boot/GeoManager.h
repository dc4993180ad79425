#pragma once

#include "Core/Base/VSLSingleton.h"
#include "Engine/Assets/Asset.h"
#include "Engine/Net/Http.h"

namespace Vostrel {

struct CountryCodeData {
  std::string name, dial_code, code;
  static void Describe(Description<CountryCodeData>& d);
};

// What a geolocation service knows of the phone's address. Services differ in how they name the country.
struct GeoData {
  std::string status, countryCode, country_code, regionName, city, country, region, zip, lat, lon, timezone, isp, org, as, query;
  static void Describe(Description<GeoData>& d);
};

// The countries with their dial codes and flags, and the player's own: looked up by his address until the server or he
// himself says otherwise.
class GeoManager : public VSLSingleton<GeoManager> {
 public:
  static void Describe(Description<GeoManager>& d);

  // ---- The player's country
  std::string countryCode = "AU", countryDialCode;
  std::int32_t countryIndex = 0;  // in the list
  Ref<Sprite> countryFlag;
  void SetCountryCode(const std::string& code);
  void SetCountryByIndex(std::int32_t index);
  std::string GetCountryName() const;

  // ---- Looking it up
  // Asks the services one after another. A lookup under way is given up.
  void RequestCountryCodeByIP();
  bool geoIPResponseReceived = false, geoIPQueryRunning = false;
  std::string countryIPSearchCode;  // what was found; empty until then
  Vostrel::GeoData GeoData;         // the latest answer

  // ---- All countries
  std::vector<CountryCodeData> countries, selectedCountries;  // all of them, and those that are offered first
  // The code as the list has it; none for an unknown one.
  std::optional<std::string> GetCountryCode(const std::string& code) const;
  // Empty beyond the list.
  std::string GetCountryNameByIndex(std::int32_t index) const { return CountryAt(index).name; }
  std::string GetDialCodeByIndex(std::int32_t index) const { return CountryAt(index).dial_code; }
  Ref<Sprite> GetFlagByIndex(std::int32_t index) const { return FlagOf(CountryAt(index).code); }
  static Ref<Sprite> FlagOf(std::string code);

  void Init() override;
  void OnStart() override { RequestCountryCodeByIP(); }

 private:
  void RequestGeo();
  void OnAnswer(const HttpResponse& response);
  void OnNoAnswer(const HttpFailure& failure);
  void SetCountryIndex();
  const CountryCodeData* FindCountry(const std::string& code) const;
  const CountryCodeData& CountryAt(std::int32_t index) const;

  std::size_t _service = 0;
  HttpCall _call;
};

}  // namespace Vostrel
