/*
 * Keeps the list of countries and the player's own country, and looks the latter up by the phone's
 * address. A lookup runs from RequestCountryCodeByIP through RequestGeo to OnAnswer, which goes
 * back to RequestGeo with the next service while the answer lacks a country, city or region name;
 * _service holds the place in that chain. A country found goes through SetCountryCode, which
 * brings flag, dial code and index in line with it. Init has to fill countries before that, since
 * the dial code and index come from the list.
 */
#include "App/Boot/GeoManager.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Settings.h"

namespace Vostrel {
namespace {

constexpr std::array selectedCountriesCodes{"IL", "AU"};
constexpr std::chrono::seconds kTimeout(3);  // for each geolocation service
constexpr std::array services{"geolocation", "geolocationFallback"};

struct CountriesCodesData {
  std::vector<CountryCodeData> countries;
  static void Describe(Description<CountriesCodesData>& d) { d.Fields<&CountriesCodesData::countries>(); }
};

}  // namespace

FIELDS(CountryCodeData, &T::name, &T::dial_code, &T::code)

void GeoManager::Describe(Description<GeoManager>& d) { d.Base<VSLSingleton<GeoManager>>(); }

FIELDS(GeoData, &T::status, &T::countryCode, &T::country_code, &T::regionName, &T::city, &T::country, &T::region, &T::zip, &T::lat, &T::lon,
       &T::timezone, &T::isp, &T::org, &T::as, &T::query)

void GeoManager::Init() {
  World::SurviveScenes(GetNode());
  if (const auto* list = Assets::Load<TextAsset>("json/CountriesCode1")) {
    countries = FieldNameJson().Read<CountriesCodesData>(list->text).countries;
  }
  // Copies in the order of the codes above; one that the list lacks is left out.
  for (const auto* code : selectedCountriesCodes) {
    if (const auto* country = FindCountry(code)) selectedCountries.push_back(*country);
  }
  SetCountryIndex();
}

// ---- Looking it up

void GeoManager::RequestCountryCodeByIP() {
  // An answer to the earlier call must not count for the new lookup.
  _call.Cancel();
  geoIPResponseReceived = false;
  _service = 0;
  RequestGeo();
}

void GeoManager::RequestGeo() {
  geoIPQueryRunning = _service < services.size();
  if (!geoIPQueryRunning) {
    return VSLLogger::Log("Geo Manager => Failed to get country code || city || region name by IP ");
  }
  AnalyticsManager::LogEvent(VSLEventNames::request_geo);
  _call = Http::Get(Models().configData.GetServiceAddress(services[_service]))
              .Timeout(kTimeout)
              .OnDone(this, &GeoManager::OnAnswer)
              .OnFailed(this, &GeoManager::OnNoAnswer)
              .Send();
}

void GeoManager::OnNoAnswer(const HttpFailure& failure) {
  VSLLogger::Log("GeoManager OnCallBack response is NULL: " + failure.message);
  geoIPQueryRunning = false;
}

void GeoManager::OnAnswer(const HttpResponse& response) {
  VSLLogger::Log(Format("GeoManager OnCallBack: {0}, {1} bytes", response.status, response.body.size()));
  // Cleared first, since a service may fill only some of the fields, and older values would pass
  // for its own.
  GeoData = {};
  Guarded([&] { FieldNameJson().Read(response.body, GeoData); });
  const auto& code = GeoData.countryCode.empty() ? GeoData.country_code : GeoData.countryCode;
  const bool isKnown = GeoData.status == "success" && !code.empty();
  if (isKnown) SetCountryCode(code);
  // A success with IL but no city sets the country already, yet the lookup goes on and
  // geoIPResponseReceived stays false.
  if (!isKnown || GeoData.city.empty() || GeoData.regionName.empty()) {
    ++_service;  // the next service may know the country
    return RequestGeo();
  }
  VSLLogger::Log("Geo Manager => got country code by IP");
  countryIPSearchCode = code;
  geoIPQueryRunning = false;
  geoIPResponseReceived = true;
  AnalyticsManager::LogEvent(VSLEventNames::received_geo);
}

// ---- The player's country

void GeoManager::SetCountryCode(const std::string& code) {
  countryCode = code;
  SetCountryIndex();
}

void GeoManager::SetCountryByIndex(std::int32_t index) { SetCountryCode(CountryAt(index).code); }

void GeoManager::SetCountryIndex() {
  countryFlag = FlagOf(countryCode);
  const auto* country = FindCountry(countryCode);
  // An unknown code keeps the former dial code and index; the flag needs no list and is already
  // changed.
  if (!country) return;
  countryDialCode = country->dial_code;
  // FindCountry points into countries, so the distance from the first entry is the index: 2 for
  // the third.
  countryIndex = static_cast<std::int32_t>(country - countries.data());
}

std::string GeoManager::GetCountryName() const {
  const auto* country = FindCountry(countryCode);
  return country ? country->name : "";
}

// ---- All countries

Ref<Sprite> GeoManager::FlagOf(std::string code) {
  // The flags are looked up in lower case: IL becomes flags/il.
  std::ranges::transform(code, code.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
  return code.empty() ? nullptr : Assets::Load<Sprite>("flags/" + code);
}

std::optional<std::string> GeoManager::GetCountryCode(const std::string& code) const {
  const auto* country = FindCountry(code);
  return country ? std::optional(country->code) : std::nullopt;
}

const CountryCodeData* GeoManager::FindCountry(const std::string& code) const {
  // Upper and lower case count: il doesn't find IL.
  const auto found = std::ranges::find(countries, code, &CountryCodeData::code);
  return found == countries.end() ? nullptr : &*found;
}

const CountryCodeData& GeoManager::CountryAt(std::int32_t index) const {
  // Shared by all calls, so that a reference to an empty country can be returned.
  static const CountryCodeData none;
  return index >= 0 && index < std::ssize(countries) ? countries[static_cast<std::size_t>(index)] : none;
}

}  // namespace Vostrel
