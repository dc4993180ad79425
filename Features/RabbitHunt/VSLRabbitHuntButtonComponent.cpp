/*
 * Shows the price of a rabbit hunt and passes presses on to OnButtonClicked. Whoever owns the
 * button sets price and state from outside; the component remembers just whether the next use is
 * free.
 */
#include "Features/RabbitHunt/VSLRabbitHuntButtonComponent.h"

#include <cstdlib>

namespace Vostrel {
namespace {

const Registered<VSLRabbitHuntButtonComponent> registered;

}  // namespace

void VSLRabbitHuntButtonComponent::Describe(Description<VSLRabbitHuntButtonComponent>& d) {
  using T = VSLRabbitHuntButtonComponent;
  d.Base<VSLBaseMono>().Fields<&T::button, &T::priceText, &T::notInteractableImage, &T::currencyIcon, &T::animator>();
}

void VSLRabbitHuntButtonComponent::OnCreated() {
  button->onClick.Add(this, [this] { OnButtonClicked.SafeInvoke(); });
}

// SetRabbitHuntPrice merely stores the flag, so the "Free" trigger is set when the button next
// appears.
void VSLRabbitHuntButtonComponent::OnEnabled() {
  if (_isFreeUse) animator->SetTrigger("Free");
}

// The last character may be a unit, so the rest must parse whole: "2.5K" leaves "2.5", "FREE"
// leaves "FRE" and fails.
bool VSLRabbitHuntButtonComponent::IsAmount(const std::string& priceText) {
  if (priceText.size() < 2) return true;
  const auto number = priceText.substr(0, priceText.size() - 1);
  char* end = nullptr;
  std::strtod(number.c_str(), &end);
  return end == number.c_str() + number.size();
}

void VSLRabbitHuntButtonComponent::SetRabbitHuntPrice(bool isFreeUse, const std::string& text) {
  _isFreeUse = isFreeUse;
  priceText->text = text;
  currencyIcon->SetActive(IsAmount(text));
}

void VSLRabbitHuntButtonComponent::SetPurchaseButtonInteractable(bool value) {
  button->interactable = value;
  animator->SetTrigger("Disabled");
  notInteractableImage->SetActive(!value);
}

}  // namespace Vostrel
