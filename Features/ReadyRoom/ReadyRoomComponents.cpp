/*
 * Fills the parts of the ready room: titles, a table's badge, the player's own camera and the list
 * of friends. The components get their content through Show, and the friends list fills its rows
 * in turn. While enabled, the camera part also listens to the VideoCallManager and switches its
 * video surface on and off. In the friends list, count, width and toggle all follow from the size
 * of _friendItems, so that vector has to be changed before they are refreshed.
 */
#include "Features/ReadyRoom/ReadyRoomComponents.h"

#include "App/Session/ModelsManager.h"
#include "Core/Helpers/Strings.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Format.h"
#include "Features/VideoChat/SeatVideo.h"
#include "Features/VideoChat/VideoCallManager.h"

namespace Vostrel {
namespace {

const Registered<ReadyRoomTitles, LiveOpsMultiplier, ReadyRoomCamera, ReadyRoomFriendItem, ReadyRoomFriendsList> registeredComponents;

}  // namespace

void ReadyRoomTitles::Show(const ReadyRoomTitlesSettings& settings) {
  titleText->text = settings.Title;
  subTitleText->text = settings.SubTitle;
  subTitleText->color = settings.subtitleColor;
}

void LiveOpsMultiplier::Show(const LiveOpsMultiplierSettings& settings) { badge->SetTable(settings.TableId); }

// ---- The player

void ReadyRoomCamera::OnEnabled() {
  _own.isLocal = true;
  if (const auto call = VideoCallManager::Instance()) call->Changed.AddOnce(this, &ReadyRoomCamera::FollowCamera);
}

void ReadyRoomCamera::OnDisabled() {
  // Undoes OnEnabled, so a disabled camera hears of no more changes; the surface is therefore
  // switched off here by hand.
  if (const auto call = VideoCallManager::Instance()) call->Changed.Remove(this, &ReadyRoomCamera::FollowCamera);
  videoSurface->ToggleSurfaceState(false);
}

void ReadyRoomCamera::Show(const VSLUIComponentSettingsBase&) {
  const auto& player = Models().playerModel;
  const std::string avatarId = player ? player->playerAvatar : "";
  _picture.Show(*this, background, avatar, avatarId, VSLGeneralUtils::IsValidFacebookID(avatarId));
  videoSurface->SetSource({.person = SeatVideo::PersonOf(avatarId)});
  // Changed tells only of what happens later, so the present state is asked for once here.
  FollowCamera();
}

void ReadyRoomCamera::FollowCamera() { videoSurface->ToggleSurfaceState(VideoCallManager::Instance()->IsVideoLive(_own)); }

// ---- His friends

void ReadyRoomFriendItem::SetFriendData(const ContactData& contact) {
  FriendId = contact.friendId;
  friendName->text = TextHelper::FirstName(contact.displayName);
  const bool hasPicture = VSLGeneralUtils::IsValidFacebookID(contact.avatar);
  // Without a valid Facebook ID the contact's index stands in: index 7 gives "7", and hasPicture
  // tells the picture which kind of id it gets.
  const auto avatarId = hasPicture ? contact.avatar : std::to_string(contact.avatarIndex);
  _picture.Show(*this, friendAvatarBackground, friendAvatar, avatarId, hasPicture);
}

void ReadyRoomFriendsList::Show(const ReadyRoomFriendsListSettings& settings) {
  // Rows of an earlier Show go first; the exchange empties the list, so it keeps no pointer to a
  // destroyed row.
  for (const auto& item : std::exchange(_friendItems, {})) Destroy(&item->GetNode());
  _removed = settings.RemoveFriendCallBack;
  for (const auto& contact : settings.Friends) {
    Node& node = friendItem->Copy(friendsListContainer.Get());
    node.SetActive(true);
    auto* item = node.Get<ReadyRoomFriendItem>();
    item->SetFriendData(*contact);
    item->OnDeleteFriendItem.Add(this, &ReadyRoomFriendsList::OnDeleteFriend);
    _friendItems.push_back(item);
  }
  // A resize still running from a deletion would go on towards the old width and undo the size set
  // next.
  _resizing.Kill();
  friendsListRoot->SetSize({Width(), friendsListRoot->Size().y});
  ShowCount();
  friendListToggle->SetOnWithoutNotify(true);
  // Called by hand because the toggle was set without notice; this opens the list even if the
  // toggle was on already.
  ToggleList(true);
}

void ReadyRoomFriendsList::ToggleList(bool isOpen) {
  listAnimator->SetTrigger(isOpen ? "OpenList" : "CloseList");
  if (isOpen) friendsListContainer->SetAnchoredPosition({0, 0});
}

void ReadyRoomFriendsList::OnDeleteFriend(ReadyRoomFriendItem& item) {
  // The listener is told first, while the row and its FriendId still exist. The row then leaves
  // the list before ShowCount and Width read the size.
  _removed.SafeInvoke(item.FriendId);
  std::erase(_friendItems, &item);
  Destroy(&item.GetNode());
  ShowCount();
  _resizing.Kill();
  _resizing = Tween::Size(*friendsListRoot, {Width(), friendsListRoot->Size().y}, resizeEaseDuration).Ease(resizeEase).Snap();
  // This time with notice, so that whoever listens to the toggle can close the empty list.
  if (_friendItems.empty()) friendListToggle->SetOn(false);
}

float ReadyRoomFriendsList::Width() const {
  // Room for at least one cell and at most maxCells. With a padding of 20, cells of 100 and
  // maxCells of 4, two friends give 220, six give 420 and none gives 120. maxCells must be at
  // least 1, as std::clamp needs its limits in order.
  const auto cells = std::clamp(static_cast<std::int32_t>(_friendItems.size()), 1, maxCells);
  return padding + cellSize * static_cast<float>(cells);
}

void ReadyRoomFriendsList::ShowCount() {
  friendsCount->text = std::to_string(_friendItems.size());
  friendListToggle->interactable = !_friendItems.empty();
}

// ---- Fields

FIELDS_OF(VSLUIComponentBase, ReadyRoomTitles, &T::titleText, &T::subTitleText)
FIELDS_OF(VSLUIComponentBase, LiveOpsMultiplier, &T::badge)
FIELDS_OF(VSLUIComponentBase, ReadyRoomCamera, &T::videoSurface, &T::background, &T::avatar)

void ReadyRoomFriendItem::Describe(Description<ReadyRoomFriendItem>& d) {
  using T = ReadyRoomFriendItem;
  d.Base<Component>().Fields<&T::friendAvatarBackground, &T::friendAvatar, &T::friendName>();
  d.Methods<&T::OnDeleteFriend>();
}

void ReadyRoomFriendsList::Describe(Description<ReadyRoomFriendsList>& d) {
  using T = ReadyRoomFriendsList;
  d.Base<VSLUIComponentBase>().Fields<&T::friendItem, &T::friendsListContainer, &T::friendsListRoot>();
  // The measures that Width uses are fields, so they can be tuned with the layout and without
  // touching the code.
  d.Fields<&T::friendListToggle, &T::listAnimator, &T::friendsCount, &T::cellSize, &T::padding, &T::maxCells>();
  d.Fields<&T::resizeEase, &T::resizeEaseDuration>().Methods<&T::ToggleList>();
}

}  // namespace Vostrel
