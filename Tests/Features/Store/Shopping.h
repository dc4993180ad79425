#pragma once

#include "App/AppManager.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Kits/Kits.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {

// A player who is known already, and has some chips.
struct ShoppingTest : WholeGameTest {
  using WholeGameTest::WholeGameTest;

  void SignedIn() { AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"}); }

  // Restarts the client and waits for the lobby.
  bool EnterLobby() {
    World::Clear();
    Scenes::Load("Boot");
    const bool isIn = Until([] {
      return IsBooted() && Hud().curScreenType == VSLScreensEnum::LOBBY && Hud().CurrentScreen() && Hud().CurrentScreen()->IsReady();
    });
    if (isIn) GetService<IVSLPopupService>()->DestroyAll();
    return isIn;
  }
  // Whether nothing lies over the node that takes its touches.
  static bool CanBeTapped(Node* node) {
    if (!node) return false;
    const Vector3 middle = node->ToWorld()(node->GetRect().Center());
    const auto* hit = Input::NodeAt({middle.x, middle.y});
    return hit && hit->IsChildOf(*node);
  }
  std::int64_t Balance(VSLCurrency currency = VSLCurrency::chips) { return OnTheServer(currency); }
};

}  // namespace Vostrel
