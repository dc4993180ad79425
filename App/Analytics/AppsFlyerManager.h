#pragma once

#include <deque>
#include <set>

#include "Core/Base/VSLSingleton.h"
#include "Engine/Base/Json.h"
#include "Engine/Data/OrderedMap.h"

namespace Vostrel {

// Where the player came from, and links that open the game. They wait for the lobby and the connection, also over a restart.
class AppsFlyerManager : public VSLSingleton<AppsFlyerManager> {
 public:
  using Parameters = OrderedMap<std::string, std::string>;
  static void Describe(Description<AppsFlyerManager>& d);

  static void LogEvent(const std::string& name, const Parameters& parameters);
  static void SetUserID(const std::string& id);
  // Makes a link by which others come to the player. It is empty when that fails.
  void GenerateInviteLink(const std::string& inviteCode, const std::string& referrerId, Callback<const std::string&> generated);

  void OnLobbyReady();  // links are followed from now on
  void ClaimCoupon(const std::string& id) { StartRoutine(Claim(id)); }

  void Init() override;

 private:
  void OnDeepLink(const JsonObject& link);
  void Handle(const JsonObject& link);
  Routine HandleCachedLinks();
  void StoreCachedLinks() const;
  Routine Claim(std::string id);
  void OnConversionData(const JsonObject& data);
  void OnInviteLink(const std::string& link);
  void OnInviteLinkFailed(const std::string& error);

  struct InviteLinkOrder {
    std::string code;
    Callback<const std::string&> generated;
  };
  InviteLinkOrder TakeOldestOrder();

  std::deque<InviteLinkOrder> _inviteLinkOrders;  // answered in turn
  bool _isLobbyReady = false, _gotConversionDataThisSession = false;
  JsonArray _cachedDeepLinkEvents;
  std::set<std::string> _usedUrls;
};

}  // namespace Vostrel
