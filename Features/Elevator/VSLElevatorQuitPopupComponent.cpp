/*
 * Fills and shows the question that comes before getting off. Show picks one of two sets of texts
 * and pictures by whether the ride is lost, and the two buttons pass the answer on through public
 * callbacks.
 */
#include "Features/Elevator/VSLElevatorQuitPopupComponent.h"

#include "Core/Helpers/Strings.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<VSLElevatorQuitPopupComponent> registered;

}  // namespace

void VSLElevatorQuitPopupComponent::Describe(Description<VSLElevatorQuitPopupComponent>& d) {
  using T = VSLElevatorQuitPopupComponent;
  d.Base<VSLBaseMono>().Methods<&T::OnPlayButtonClicked, &T::OnQuitButtonClicked>();
  d.Fields<&T::_title, &T::_description, &T::_buttonText, &T::_buttonAmountText, &T::_linkText, &T::_footerText, &T::price,
           &T::_footerAmountText, &T::_footerContainer, &T::ghost, &T::elevator>();
}

void VSLElevatorQuitPopupComponent::Show(const VSLElevatorData& data) {
  const auto& texts = data.MetaData();
  const bool isLost = data.State() == ElevatorGameState::Lose;
  _title->text = isLost ? texts.quit_confirmation_popup_title : texts.dont_quit_popup_title;
  _description->text = isLost ? texts.quit_confirmation_popup_description : texts.dont_quit_popup_description;
  _buttonText->text = isLost ? texts.quit_confirmation_popup_button_text : texts.dont_quit_popup_button_text;
  _linkText->text = isLost ? texts.quit_confirmation_popup_link_text : texts.dont_quit_popup_link_text;
  _footerText->text = texts.quit_confirmation_popup_footer_text;
  // The footer needs both a lost ride and a text of more than blanks, so its text has to be set
  // before this check.
  _footerContainer->SetActive(isLost && !Trimmed(_footerText->text).empty());
  // Both labels get the current floor's fee in either state; isLost governs only what is visible.
  _buttonAmountText->text = _footerAmountText->text = std::to_string(data.CurrentStep().fee);
  price->SetActive(isLost);
  ghost->SetActive(isLost);
  elevator->SetActive(!isLost);
  GetNode().SetActive(true);
}

}  // namespace Vostrel
