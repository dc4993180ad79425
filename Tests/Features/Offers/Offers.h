/*
 * Brings the whole game to its lobby and gives tests the means to find, press and await popups by
 * their id. The constructor prepares kits, login and presents before anything is loaded, so
 * EnterLobby can go straight through the boot scene. Popups are looked up anew in the popup
 * service on each call, and waiting is done by running the game until a condition holds.
 */
#pragma once

#include "App/AppManager.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Net/Http.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {

// The whole game in its lobby, and its popups.
struct OffersTest : WholeGameTest {
  OffersTest() {
    kits.Answer("crashReports.checkDependencies", "available");
    AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"});
    WithoutPresents();
  }
  bool EnterLobby() {
    // Has to reach the server before the boot scene loads.
    Http::Post(server.Url("/practice/banners"), "{\"shown\":[]}").Send();  // no banner opens by itself
    Scenes::Load("Boot");
    if (!UntilReady(VSLScreensEnum::LOBBY)) return false;
    Frames(20, 0.05);
    GetService<IVSLPopupService>()->DestroyAll();
    return true;
  }
  // Has the server leave the player with only so many chips.
  void LeaveWith(int chips) {
    Http::Post(server.Url("/practice/chips"), "{\"chips\":" + std::to_string(chips) + "}").Send();
    // The server is changed first; the test goes on only when the game's own balance has followed.
    EXPECT_TRUE(Until([=] { return Owned(VSLCurrency::chips) == chips; }));
  }
  static std::int64_t Owned(VSLCurrency currency) { return VSLCurrenciesService::Instance()->Balance(currency); }
  static Node* Popup(const std::string& id) {
    const auto popups = GetService<IVSLPopupService>()->ActivePopups();
    const auto found = std::ranges::find(popups, id, [](const auto& popup) { return popup->GetPopupID(); });
    // Null means that no active popup has this id. The node belongs to the popup, so look it up
    // again rather than keep it while the game runs.
    return found == popups.end() ? nullptr : &(*found)->PopupTransform();
  }
  // Whether nothing covers the node.
  static bool IsFree(Node& node) {
    const auto middle = node.ToWorld()(node.GetRect().Center());
    const auto* hit = Input::NodeAt({middle.x, middle.y});
    return hit && hit->IsChildOf(node);
  }
  static bool Press(const std::string& popup, std::string_view name) {
    const auto isFree = [&] {
      auto* root = Popup(popup);
      auto* node = root ? root->FindDescendant(name) : nullptr;
      return node && node->IsActiveInHierarchy() && IsFree(*node);
    };
    if (!Until(isFree)) return false;
    // No frame is run after the tap, so callers have to wait for its effect, for instance with
    // UntilGone.
    Input::Tap(*Popup(popup)->FindDescendant(name));
    return true;
  }
  static bool UntilGone(const std::string& popup) {
    return Until([&] { return !Popup(popup); });
  }
  // Waits for the error notice over a popup, and closes it.
  static void CloseNotice() {
    const auto popups = GetService<IVSLPopupService>();
    // Counts on exactly one popup being open beforehand: the second is then the notice, and as the
    // newest it is last in the list.
    EXPECT_TRUE(Until([&] { return popups->ActivePopups().size() > 1; })) << Story();
    popups->ActivePopups().back()->OnRelogin();
  }
};

}  // namespace Vostrel
