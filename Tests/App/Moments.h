#pragma once

#include "App/Analytics/AnalyticsManager.h"
#include "Tests/App/PaidActions.h"

namespace Vostrel {

struct MomentsTest;

// A message that a moment must send, or must not.
struct Outgoing {
  const char* event;
  // Members that it has. A value is compared as text, "*" is any value, and null says that the member is missing.
  JsonObject members;
  bool isAnalytics, isWanted;
};
inline Outgoing Sends(const char* event, JsonObject members = {}) { return {event, std::move(members), false, true}; }
inline Outgoing SendsNo(const char* event, JsonObject members = {}) { return {event, std::move(members), false, false}; }
inline Outgoing Logs(const char* event, JsonObject members = {}) { return {event, std::move(members), true, true}; }
inline Outgoing LogsNo(const char* event, JsonObject members = {}) { return {event, std::move(members), true, false}; }

struct GameMoment {
  const char* name;
  const char* events;  // the live events that it needs: "missions,season"
  // Plays up to the moment and through it. Only what goes out after its last `Mark()` counts; `Lobby()` ends with one.
  bool (*happens)(MomentsTest& game);
  std::vector<Outgoing> outgoing;
};
inline void PrintTo(const GameMoment& moment, std::ostream* out) { *out << moment.name; }

struct MomentsTest : PlayedGame, testing::WithParamInterface<GameMoment> {
  using WholeGameTest::Find;
  using WholeGameTest::kits;
  using WholeGameTest::StartToLobby;
  using WholeGameTest::UntilReady;
  using WholeGameTest::UntilShown;

  MomentsTest() : PlayedGame(GetParam().events) {
    kits.AnswerWith("analytics.logEvent", [this](const JsonObject& event) {
      _logged.push_back(event);
      return Json();
    });
  }

  // Starts the game, with the server's replies changed as the scenario says, as far as a lobby without popups.
  bool Lobby(JsonObject scenario = {}) {
    With(std::move(scenario));
    if (!StartToLobby()) return false;
    Frames(20, 0.05);
    GetService<IVSLPopupService>()->DestroyAll();
    return Mark();
  }
  // Marks the start of the moment: only what goes out afterwards counts.
  bool Mark() {
    if (!Settle()) return false;
    _logged.clear();
    _receivedBefore = server.Ask("/practice/received").as_array().size();
    return true;
  }
  // The messages of that name since the mark.
  std::vector<JsonObject> Since(const Outgoing& outgoing) {
    std::vector<JsonObject> found;
    if (outgoing.isAnalytics) {
      for (const auto& event : _logged) {
        if (event.at("name") == outgoing.event) found.push_back(event.at("parameters").as_object());
      }
      return found;
    }
    const auto received = server.Ask("/practice/received").as_array();
    for (auto i = _receivedBefore; i < received.size(); ++i) {
      if (received[i].at("event") != outgoing.event) continue;
      const auto* data = received[i].as_object().if_contains("data");
      const auto body = data && data->is_string() && !data->get_string().empty() ? ParseJson(Text(*data)) : data ? *data : Json();
      found.push_back(body.is_object() ? body.get_object() : JsonObject());
    }
    return found;
  }
  bool HasGoneOut(const Outgoing& outgoing) {
    return std::ranges::any_of(Since(outgoing), [&](const JsonObject& message) {
      return std::ranges::all_of(outgoing.members, [&](const auto& member) {
        const auto* value = message.if_contains(member.key());
        if (member.value().is_null()) return !value;
        return value && (member.value() == "*" || Text(*value) == Text(member.value()));
      });
    });
  }
  // Waits until everything sent or logged so far has arrived, by sending a last analytics event and a last message.
  bool Settle() {
    const auto mark = std::to_string(++_marks);
    AnalyticsManager::LogEvent(VSLEventNames::technical_event, {{VSLDataKey::name, Boxed(mark)}});
    const auto isLogged = [&] { return HasGoneOut(Logs("technical_event", {{"name", mark}})); };
    if (!Until(isLogged) || !Until([] { return VSLSocketIOHandler::IsSocketConnected; })) return false;
    VSLSocketIOHandler::Instance()->Send("mark", {{"name", mark}});
    return Until([&] { return HasGoneOut(Sends("mark", {{"name", mark}})); });
  }

 private:
  static std::string Text(const Json& value) { return value.is_string() ? std::string(value.get_string()) : JsonText(value); }

  std::vector<JsonObject> _logged;
  std::size_t _receivedBefore = 0;
  int _marks = 0;
};

}  // namespace Vostrel
