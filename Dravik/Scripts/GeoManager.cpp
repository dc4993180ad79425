/*
 * Reads the list of countries from a JSON asset at Init and looks up country codes in it.
 */
#include "Dravik/Scripts/GeoManager.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Data/Serializer.h"

namespace Vostrel {
namespace {

struct CountriesCodesData {
  std::vector<CountryCodeData> countries;
  static void Describe(Description<CountriesCodesData>& d) { d.Fields<&CountriesCodesData::countries>(); }
};

}  // namespace

void GeoManager::Init() {
  World::SurviveScenes(GetNode());
  const auto* list = Assets::Load<TextAsset>("json/CountriesCode1");
  // Without the asset the list stays as it was, and Init raises no error.
  if (!list) return;
  CountriesCodesData data;
  JsonSerializer().Read(list->text, data);
  selectedCountries = std::move(data.countries);
}

std::optional<std::string> GeoManager::GetCountryCode(const std::string& code) const {
  // The comparison is exact, so "us" doesn't find "US".
  const auto found = std::ranges::find(selectedCountries, code, &CountryCodeData::code);
  return found == selectedCountries.end() ? std::nullopt : std::optional(found->code);
}

}  // namespace Vostrel
