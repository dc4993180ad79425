#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Particles.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// A kind of game, with one or two buttons and sparks of its colour.
class LobbyButton : public Component {
 public:
  struct LobbyButtonData {
    std::string gameType;
    Color color;
    std::string title;
    Callback<> mainButtonAction, secondButtonAction;  // without one there is no such button
  };

  void Initialize(const LobbyButtonData& data);
  void ShowParticles(bool areShown);
  static void Describe(Description<LobbyButton>& d);

 private:
  Ref<Image> bg;
  Ref<Text> title;
  Ref<Button> mainButton, secondButton;
  std::vector<Ref<Particles>> particlesPlayers;
};

}  // namespace Vostrel
