/*
 * Fills a lobby button with its title, colour and actions, and starts or stops its particles.
 */
#include "Features/Lobby/LobbyButton.h"

namespace Vostrel {
namespace {

const Registered<LobbyButton> registered;

// Old listeners go first, so that after a second Initialize one touch doesn't run two actions. An
// empty action hides the button.
void Bind(Button& button, const Callback<>& action) {
  button.onClick.RemoveAllListeners();
  button.onClick.Add(action);
  button.GetNode().SetActive(bool(action));
}

}  // namespace

void LobbyButton::Initialize(const LobbyButtonData& data) {
  title->text = data.title;
  bg->SetNativeSize();
  Bind(*mainButton, data.mainButtonAction);
  Bind(*secondButton, data.secondButtonAction);
  for (const auto& particles : particlesPlayers) particles->color = data.color;
}

void LobbyButton::ShowParticles(bool areShown) {
  for (const auto& particles : particlesPlayers) {
    particles->GetNode().SetActive(areShown);
    if (areShown) particles->Play();
    else particles->Stop();
  }
}

FIELDS_OF(Component, LobbyButton, &T::bg, &T::title, &T::mainButton, &T::secondButton, &T::particlesPlayers)

}  // namespace Vostrel
