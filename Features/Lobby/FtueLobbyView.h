#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// The parts of the lobby that the tour can point at.
ENUMERATION(LobbyFtueState, None, WorldWideTables, PrivateTable, FriendInvite, Wheel, QuickJoin, BottomBar, TablesCarousel)

// Darkens the lobby and lifts one part of it out of the dark, with a few words on it.
class FtueLobbyView : public Component {
 public:
  using Elements = std::map<LobbyFtueState, Ref<Node>>;

  void Initialize(Callback<> onBackground, Callback<> onElement, Elements elements);
  // Clickable: the part itself can be touched too.
  void SetState(LobbyFtueState state, bool clickable);
  void OnFtueButtonClick() { _onBackground.SafeInvoke(); }
  void OnElementClick() { _onElement.SafeInvoke(); }

  // Puts the lifted part of the lobby back in its place.
  void PutBack();
  static void Describe(Description<FtueLobbyView>& d);

 private:
  Ref<Node> _tooltips;  // each is called like its state
  Ref<Node> _lifted;    // where the part is put
  Ref<Node> _background;
  Callback<> _onBackground, _onElement;
  Elements _elements;

  // The part in the light, and where it came from.
  Ref<Node> _element, _home;
  std::size_t _place = 0;
  struct {
    Vector2 anchorMin, anchorMax, position, size;
    Vector3 scale;
  } _before;
};

}  // namespace Vostrel
