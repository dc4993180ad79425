#pragma once

#include "App/AppManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/VSLSocketIOService.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/Settings.h"
#include "Engine/Kits/StandIn.h"
#include "Features/SignIn/LoginCompletion.h"
#include "Tests/Core/Server/Online.h"
#include "Tests/Engine/Data/ScratchData.h"

namespace Vostrel {

// The game without its screens, connected and with its configuration.
struct OnlineGameTest : OnlineTest {
  ScratchData data;
  StandIn kits;
  Ref<ModelsManager> models;
  Ref<AppManager> app;

  OnlineGameTest() {
    Settings::Set("server", "DEV");
    Settings::Set("servers.DEV.host", "127.0.0.1");
    Settings::Set("servers.DEV.port", server->Port());
    Assets::Open(std::filesystem::path(SOURCE_DIR) / "build/assets/Resources");
    Boot<VSLSocketIOService>();
    Node::New("hud").Add<HUDManager>();
    models = ModelsManager::Instance();
    app = AppManager::Instance();
    EXPECT_TRUE(Until([this] { return !models->configData.RestApiUrl.empty(); }));
  }
  ~OnlineGameTest() override {
    World::Clear();
    Assets::Close();
    Preferences::DeleteAll();
    Settings::Reset();
  }

  // Asks the server as the sign-in screens do.
  AuthenticationResponse Ask(std::string event, std::map<std::string, std::string> parameters = {}) {
    std::optional<AuthenticationResponse> answer;
    const auto message =
        std::make_shared<VSLServerMessage<AuthenticationResponse>>(event, [&](const AuthenticationResponse& reply) { answer = reply; });
    for (const auto& [name, value] : parameters) message->AddParameter(name, Boxed(value));
    ServerCommunicationService::Instance()->SendMessage(message, true);
    EXPECT_TRUE(Until([&] { return answer.has_value(); }));
    // If no answer came in time, the test has already failed above and goes on with an empty
    // response.
    return answer.value_or(AuthenticationResponse());
  }
  bool Complete(AuthenticationSuccessType type, AuthenticationResponse response) {
    const auto completing = CompleteLogin(type, std::move(response));
    // A login that ends without signing the player in counts as a failure too.
    return Until([&] { return completing.IsDone(); }) && app->loggedIn;
  }
};

}  // namespace Vostrel
