/*
 * Describes how requests about friends, contacts and invitations are written for the server. Each
 * row leads from a VSLNetworkEnum value to an event name and, where needed, to the fields and the
 * source of their values: a constant, the caller's argument or the signed-in player.
 */
#include "App/Server/GameRequests.h"

#include "App/Server/Requests.h"
#include "App/Session/ModelsManager.h"
#include "Core/Helpers/Platform.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

// Contacts dereferences the player model without a check, so the two rows that use it name this
// condition.
bool IsSignedIn() { return bool(Models().playerModel); }
Json DeviceLanguage(const Boxed&) { return Json(VSLGeneralUtils::GetSystemLanguage()); }

// Without an argument the contacts go out as an empty string: Contacts<false> then gives "phone",
// the player's phone and "".
template <bool IsFacebook>
Json Contacts(const Boxed& argument) {
  const std::string contacts = argument.IsNone() ? "" : argument.ToString();
  const auto& player = *Models().playerModel;
  return UpdateContactsRequest{IsFacebook ? "facebook" : "phone", IsFacebook ? player.facebookId : player.playerPhone, contacts}
      .ToUserData();
}

// The five friendship requests share the event "friends" and differ in "action". FriendsService
// looks up the action of an answer by the same five words, so both tables must change together.
const GameRequests requests{
    {ADD_FRIEND, {"friends", {{"action", "add"}, {"friend", Tell::Text}}}},
    {ACCEPT_FRIENDSHIP, {"friends", {{"action", "accept"}, {"friend", Tell::Text}}}},
    {CANCEL_FRIENDSHIP_REQUEST, {"friends", {{"action", "cancel"}, {"friend", Tell::Text}}}},
    {DECLINE_FRIENDSHIP_REQUEST, {"friends", {{"action", "reject"}, {"friend", Tell::Text}}}},
    {REMOVE_FRIEND, {"friends", {{"action", "remove"}, {"friend", Tell::Text}}}},
    {BLOCK_USER, {"block_user", {{"target", Tell::Text}, {"source", Tell::OwnId}}}},
    {REPORT_USER, {"report_player", {Tell::Members}}},
    {SEND_HELLO, {"send_hello", {Tell::Record<SendHelloRequest>}}},
    {GET_CONTACTS, {"get_contacts"}},
    {GET_ONLINE_USERS, {"online_users"}},
    {UPDATE_FACEBOOK_CONTACTS, {"post_contacts", {Contacts<true>}, &IsSignedIn}},
    {UPDATE_PHONE_CONTACTS, {"post_contacts", {Contacts<false>}, &IsSignedIn}},
    {PRIVATE_GAME_INVITES, {"table_invites"}},
    {INVITE, {"invite", {{"cid", Tell::OwnId}, {"device_locale", DeviceLanguage}}}},
    {INVITE_LINK_SUFFIX, {"invite_link_suffix", {Tell::Record<InviteLinkSuffixRequest>}}},
    {REFERRAL_CODE, {"referral_code", {{"referralCode", Tell::Text}}}},
};

}  // namespace
}  // namespace Vostrel
