/*
 * Fills a scrolling list with countries and sends the chosen one to the server. The dialog and its
 * rows share the static list: UpdateScrollRect writes it, and a row looks up its country there by
 * index. A click goes from the row through DialogsManager to UpdateData, which turns the text into
 * a code, sends it and closes the dialog.
 */
#include "Features/Settings/ChangeCountryDialog.h"

#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Assets/Assets.h"
#include "Engine/UI/Canvas.h"

namespace Vostrel {
namespace {

const Registered<ChangeCountryDialog, ChangeCountryDialogItem> registered;

// Changes ASCII letters alone and ignores the locale, so "US" gives "us" on any device. The flags'
// asset names need this form.
std::string LowerCase(std::string code) {
  std::ranges::transform(code, code.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
  return code;
}

}  // namespace

FIELDS_OF(VSLBaseDialog, ChangeCountryDialog, &T::scrollRect)

void ChangeCountryDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  UpdateScrollRect();
  if (!scrollRect->GetNode().Get<Mask>()) scrollRect->GetNode().Add<Mask>();
}

void ChangeCountryDialog::UpdateScrollRect() {
  const auto geo = GeoManager::Instance();
  // The selected countries come first, and the rest follow in their own order without repeating
  // them: selected US with DE, US, FR gives US, DE, FR. Assigning also drops the list of an
  // earlier opening.
  countries = geo->selectedCountries;
  std::ranges::copy_if(geo->countries, std::back_inserter(countries), [&](const CountryCodeData& country) {
    return std::ranges::count(geo->selectedCountries, country.code, &CountryCodeData::code) == 0;
  });
  // The count must be set before the refill, which asks the rows to show themselves by index.
  scrollRect->totalCount = static_cast<int>(countries.size());
  scrollRect->RefillCells();
}

void ChangeCountryDialog::UpdateData(const Boxed& data) {
  VSLBaseDialog::UpdateData(data);
  const auto* text = data.As<std::string>();
  // Data that isn't a text, or is an empty one, is no choice and leaves the dialog open. So does a
  // text for which no code is found below.
  if (!text || text->empty()) return;
  VSLLogger::Log("ChangeCountryDialog UpdateData " + *text);
  const auto code = GeoManager::Instance()->GetCountryCode(*text);
  if (!code) return;
  AppManager::Instance()->Send(VSLNetworkEnum::CHANGE_COUNTRY, Boxed(*code));
  OnCloseClick();
}

void ChangeCountryDialogItem::Describe(Description<ChangeCountryDialogItem>& d) {
  using T = ChangeCountryDialogItem;
  d.Base<VSLLoopScrollRectItem>().Fields<&T::flagIcon, &T::title, &T::selectedMark, &T::actionButton>();
  d.Methods<&T::ScrollCellIndex>();
}

void ChangeCountryDialogItem::OnCreated() { actionButton->onClick.AddOnce(this, &ChangeCountryDialogItem::OnActionClick); }

void ChangeCountryDialogItem::ScrollCellIndex(int index) {
  const auto& countries = ChangeCountryDialog::countries;
  // An index outside the list leaves the row as it was.
  if (index >= 0 && index < static_cast<int>(countries.size())) UpdateData(countries[static_cast<std::size_t>(index)]);
}

// Rows can be given another country while scrolling, so each part that depends on the country is
// set anew, including the mark and the flag.
void ChangeCountryDialogItem::UpdateData(const CountryCodeData& country) {
  title->text = country.name;
  countryCode = country.code;
  selectedMark->GetNode().SetActive(country.code == GeoManager::Instance()->countryCode);
  flagIcon->sprite = Assets::Load<Sprite>("flags/" + LowerCase(country.code));
  // Without a sprite for the code the image is switched off instead of showing an empty box.
  flagIcon->SetEnabled(bool(flagIcon->sprite));
}

void ChangeCountryDialogItem::OnActionClick() {
  DialogsManager::Instance()->UpdateDialog(VSLDialogsEnum::change_country, Boxed(countryCode));
}

}  // namespace Vostrel
