/*
 * Fades a new background in while the previous one stays visible in a second image, and ignores
 * null or the picture already shown.
 */
#include "Features/Lobby/LobbyAmbience.h"

namespace Vostrel {
namespace {

const Registered<LobbyAmbience> registered;

constexpr float kChangeDuration = 0.6f;

}  // namespace

void LobbyAmbience::Show(const Ref<Sprite>& place) {
  if (!place || _now->sprite == place) return;
  _before->sprite = _now->sprite;
  _before->GetNode().SetActive(bool(_before->sprite));
  _now->sprite = place;
  _now->GetNode().SetActive(true);
  _now->SetAlpha(0);
  // Otherwise the unfinished change could hide _before in the middle of this one.
  _change.Kill();
  _change = Tween::Fade(*_now, 1, kChangeDuration).OnComplete(this, [this] { _before->GetNode().SetActive(false); });
}

FIELDS_OF(Component, LobbyAmbience, &T::_before, &T::_now)

}  // namespace Vostrel
