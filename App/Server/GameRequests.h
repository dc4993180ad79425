#pragma once

#include "Core/Server/VSLNetworkEnum.h"
#include "Engine/Data/Boxed.h"
#include "Engine/Data/Serializer.h"

// What the requests of AppManager::Send say beside the envelope. Each feature lists its own:
//
//   const GameRequests requests{
//       {VSLNetworkEnum::VAULT, {"vault"}},
//       {VSLNetworkEnum::REFERRAL_CODE, {"referral_code", {{"referralCode", Tell::Text}}}},
//   };
namespace Vostrel {

struct GameRequest {
  std::string event;
  JsonObject data;
  void (*onSent)(const JsonObject& data) = nullptr;
};

// One member of a request, or several with their names.
struct RequestMember {
  using Source = Json (*)(const Boxed& argument);

  RequestMember(Source several) : source(several) {}
  RequestMember(const char* key, Source source) : key(key), source(source) {}
  RequestMember(const char* key, const char* text) : key(key), text(text) {}

  std::string_view key;  // empty: the source gives several members
  Source source = nullptr;
  const char* text = nullptr;
};

struct RequestRow {
  const char* event;
  std::vector<RequestMember> members = {};
  bool (*isPossible)() = nullptr;  // false: nothing is sent
  void (*onSent)(const JsonObject& data) = nullptr;
};

class GameRequests {
 public:
  GameRequests(std::initializer_list<std::pair<const VSLNetworkEnum, RequestRow>> requests);

  // None when the request makes no sense now: a move without a game. An argument of the wrong kind is an exception.
  static std::optional<GameRequest> Make(VSLNetworkEnum type, const Boxed& argument);
};

// Where the value of a member comes from.
namespace Tell {
Json Text(const Boxed& argument);     // the argument
Json Members(const Boxed& argument);  // those of the argument, a record or a dictionary
Json OwnId(const Boxed&);             // this and the other Own… are the signed-in player's
Json OwnName(const Boxed&);
Json OwnAvatar(const Boxed&);
Json OwnRank(const Boxed&);
Json OwnLevel(const Boxed&);
Json OwnCountry(const Boxed&);
Json Country(const Boxed&);  // the country that GeoManager holds
Json GameId(const Boxed&);   // of the table where he sits
Json GameIdText(const Boxed&);
Json Camera(const Boxed&);  // whether he lets us use it
Json Microphone(const Boxed&);

// The members of one of Requests.h.
template <class Request>
Json Record(const Boxed& argument) {
  const auto* request = argument.As<Request>();
  if (!request) throw std::invalid_argument("A request needs a " + std::string(ShortTypeName<Request>()));
  return request->ToUserData();
}
}  // namespace Tell

}  // namespace Vostrel
