#pragma once

#include <string_view>
#include <vector>

#include "Core/Data/VSLJsonParsers.h"

// What the game server sends by itself. A file of handlers ends with the table of its events:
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
  const char* event;
  void (*handle)(std::string_view text);
};

class ServerPushes {
 public:
  ServerPushes(std::initializer_list<ServerPush> pushes) { All().insert(All().end(), pushes); }

  // Of all files.
  static std::vector<ServerPush>& All() {
    static std::vector<ServerPush> all;
    return all;
  }
};

namespace Detail {
template <auto Handler>
void ReadPush(std::string_view text, const JsonSerializer& serializer) {
  if constexpr (std::invocable<decltype(Handler), std::string_view>) {
    Handler(text);
  } else if constexpr (std::invocable<decltype(Handler)>) {
    Handler();
  } else {
    [&]<class Record>(void (*handler)(const Record&)) {
      Record record;
      if (serializer.Read(text, record)) handler(record);
    }(Handler);
  }
}
}  // namespace Detail

// The handler takes a record whose members are called as its fields, or the text itself, or nothing.
template <auto Handler>
void Push(std::string_view text) {
  Detail::ReadPush<Handler>(text, FieldNameJson());
}
// The record has the program's own JSON.
template <auto Handler>
void WirePush(std::string_view text) {
  Detail::ReadPush<Handler>(text, VSLJsonParsers::Default());
}

}  // namespace Vostrel
