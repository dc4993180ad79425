#pragma once

#include <string_view>

#include "Core/Data/VSLJsonParsers.h"

// What the game server sends by itself, answers to requests too. A file of handlers ends with the table of its events:
//
//   void OnGotContacts(const ContactsResponse& response) { ... }
//
//   const ServerPushes pushes{
//       {"gotContacts", Push<OnGotContacts>},
//       {"vault", WirePush<OnGotVault>},
//   };
//
// A message that can't be read is reported and changes nothing.
namespace Vostrel {

struct ServerPush {
  std::string_view event;
  void (*handle)(const Json& message);
};

enum class PushAudience { Anybody, Player, AtTable };

// Events that are heard only while somebody is signed in: the server goes on telling about a player who has logged out.
class ServerPushes {
 public:
  ServerPushes(std::initializer_list<ServerPush> pushes) : ServerPushes(pushes, PushAudience::Player) {}

  // Calls the handlers of that audience. `AtTable` includes those of `Player`.
  static void Tell(std::string_view event, const Json& message, PushAudience audience);

 protected:
  ServerPushes(std::initializer_list<ServerPush> pushes, PushAudience audience);
};

// Events that belong to no player, and so are heard on the sign-in screen too.
struct AnybodysPushes : ServerPushes {
  AnybodysPushes(std::initializer_list<ServerPush> pushes) : ServerPushes(pushes, PushAudience::Anybody) {}
};

// Events that are heard only while the player sits at a table.
struct TablePushes : ServerPushes {
  TablePushes(std::initializer_list<ServerPush> pushes) : ServerPushes(pushes, PushAudience::AtTable) {}
};

namespace Detail {
template <auto Handler>
void ReadPush(const Json& message, const JsonSerializer& serializer) {
  if constexpr (std::invocable<decltype(Handler)>) {
    Handler();
  } else {
    [&]<class Record>(void (*handler)(const Record&)) {
      if constexpr (std::same_as<Record, Json>) return handler(message);
      else if (Record record; serializer.ReadJson(message, record)) handler(record);
    }(Handler);
  }
}
}  // namespace Detail

// Passes a push to a handler that takes a record read by field names, or the JSON itself, or nothing.
template <auto Handler>
void Push(const Json& message) {
  Detail::ReadPush<Handler>(message, FieldNameJson());
}
// Like Push, for a record that is read by wire names.
template <auto Handler>
void WirePush(const Json& message) {
  Detail::ReadPush<Handler>(message, VSLJsonParsers::Default());
}

}  // namespace Vostrel
