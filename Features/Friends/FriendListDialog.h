#pragma once

#include "App/Dialogs/FriendListDialogAction.h"
#include "Core/Dialogs/VSLBaseDialog.h"
#include "Core/Scrolling/VSLLoopScrollRect.h"
#include "Core/Views/TabMenu.h"
#include "Engine/UI/TextField.h"
#include "Features/Friends/ContactsModel.h"

namespace Vostrel {

// The player's friends and who else might be: he sees who plays where, follows them, greets them, and chooses whom to
// play with. Opened from the lobby it takes the type of the game that is to begin: a private table without one, and if it
// is "f", it asks for whom. At a table it calls friends there.
class FriendListDialog : public VSLBaseDialog, public IFriendListDialog {
 public:
  static void Describe(Description<FriendListDialog>& d);

  void Initialize(const Boxed& data = {}) override;
  void PerformBackAction() override { OnCloseClick(); }
  void UpdateData(const Boxed& data = {}) override;
  void OnCloseClick() override;
  void CloseDialogInstant() override;
  void Perform(FriendListDialogAction action) override;
  void OnDisabled() override;

 private:
  void ShowFriendsTab() { ShowTab(FriendListTabState::MY_FRIENDS); }
  void ShowRequestsTab() { ShowTab(FriendListTabState::FRIEND_REQUESTS); }
  void ShowTab(FriendListTabState tab);
  void UpdateList(bool refill);
  void ShowLabels();
  void ShowSelected();
  void ShowLoader(bool isLoading);
  void Slide(bool isIn);

  void OnSearchButtonClick();
  void OnCancelSearchButtonClick();
  void OnClearSearchButtonClick();
  void OnSearchInputValueChanged(const std::string& text);

  void OnNextButtonClick();
  void HandleContactsPushDisabled();
  void InviteFriends();
  void SendInvitationsToSelectedContacts();

  FriendListTabState currentTab = FriendListTabState::MY_FRIENDS;
  std::string _gameType = "f";
  std::size_t _shownSelected = 0;

  Ref<Node> dialogContent, bgCanvasGroup;
  Ref<TabMenu> tabMenu;
  Ref<Text> title, totalFriends, friendsRequestsCounterText;
  Ref<Node> friendsRequestsCounter;
  Ref<Node> friendsListRect;
  Ref<VSLLoopVerticalScrollRect> friendsScrollRect;
  Ref<Node> loadingCover, noSearchResults, noFriendResults;
  Ref<Text> noSearchResultsText;
  Ref<Node> searchPanel;
  Ref<TextField> searchInputField;
  Ref<Button> clearSearchButton;
  Ref<Node> headerObj;
  Ref<VSLLoopHorizontalScrollRect> headerScrollRect;
  Ref<Node> nextButtonContainer;
  Ref<Text> nextButtonText;
  Tween _slide, _fade, _listMove, _search;
};

}  // namespace Vostrel
