/*
 * Shows short notices about another player, with his name in the text and his picture beside it.
 * FriendToaster finds the sender in the data and fills the view; three subclasses differ only in
 * their text, while FriendRequestToaster adds a button that accepts through FriendsService.
 * Closing takes the button's listener off, so a toaster on its way out can't be answered.
 */
#include "Features/Friends/FriendToasters.h"

#include "App/Session/ModelsManager.h"
#include "Core/Helpers/Strings.h"
#include "Engine/Data/Format.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/Friends/FriendResponses.h"
#include "Features/Friends/FriendsService.h"
#include "Features/Friends/Names.h"

namespace Vostrel {
namespace {

const Registered<FriendshipAcceptedToaster, ExpiredRequestToaster, SendHelloToaster, FriendRequestToaster> registered;

// Null if the data holds neither type; Initialize then closes the toaster, while UpdateData leaves
// it as it is.
const FriendNoticeResponse* SenderIn(const Boxed& data) {
  if (const auto* notice = data.As<GeneralNoticeResponse>()) return &notice->notice_data.response;
  return data.As<FriendNoticeResponse>();
}

}  // namespace

void FriendshipAcceptedToaster::Describe(Description<FriendshipAcceptedToaster>& d) { d.Base<FriendToaster>(); }

void ExpiredRequestToaster::Describe(Description<ExpiredRequestToaster>& d) { d.Base<FriendToaster>(); }

void SendHelloToaster::Describe(Description<SendHelloToaster>& d) { d.Base<FriendToaster>(); }

FIELDS_OF(VSLBaseToaster, FriendToaster, &T::messageText, &T::playerImage, &T::playerImageBg)

void FriendToaster::Initialize(const Boxed& data) {
  VSLBaseToaster::Initialize(data);
  const auto* sender = SenderIn(data);
  if (!sender) return OnCloseClick();
  messageText->text = Format(LanguagesManager::GetText(_message), NameInText(sender->name));
  playerId = sender->from;
  mutualFriends = sender->mutual_friends;
  _picture.Show(*this, playerImageBg, playerImage, sender->avatar, VSLGeneralUtils::IsValidFacebookID(sender->avatar));
}

void FriendToaster::UpdateData(const Boxed& data) {
  VSLBaseToaster::UpdateData(data);
  if (SenderIn(data)) Initialize(data);
}

void FriendToaster::Clear() {
  VSLBaseToaster::Clear();
  _picture.Stop();
}

FIELDS_OF(FriendToaster, FriendRequestToaster, &T::acceptButton)

void FriendRequestToaster::Initialize(const Boxed& data) {
  // Added before the base is called: without a sender, FriendToaster::Initialize calls
  // OnCloseClick, which is the override here and removes the listener again.
  acceptButton->onClick.AddOnce(this, &FriendRequestToaster::OnAcceptButtonClick);
  FriendToaster::Initialize(data);
  // A player who isn't among the contacts proves nothing, so the toaster stays. Only a contact of
  // another type, such as FRIEND after an accept elsewhere, ends it.
  const auto sender = ContactsManager::Instance()->GetContact(playerId);
  if (sender && sender->type != ContactDataType::FRIEND_REQUEST)
    FadeOutComplete();  // the request was answered while the toaster was queued
}

void FriendRequestToaster::Clear() {
  FriendToaster::Clear();
  acceptButton->onClick.RemoveAllListeners();
}

void FriendRequestToaster::OnCloseClick() {
  acceptButton->onClick.RemoveAllListeners();
  FriendToaster::OnCloseClick();
}

void FriendRequestToaster::OnAcceptButtonClick() {
  const auto source = Models().isInsideGame ? FriendSource::table : FriendSource::lobby;
  // If the request can't be sent, the toaster stays open.
  if (FriendsService::Instance()->SendAcceptFriendship(playerId, source, mutualFriends)) OnCloseClick();
}

}  // namespace Vostrel
