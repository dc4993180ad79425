#pragma once

#include "App/Events/TablePlace.h"
#include "App/Session/LobbyModel.h"
#include "Core/Dialogs/VSLBaseDialog.h"
#include "Core/Views/VSLPlayerPicture.h"
#include "Engine/UI/Slider.h"
#include "Engine/UI/Text.h"
#include "Engine/UI/Toggle.h"
#include "Features/Friends/ContactsModel.h"

namespace Vostrel {

// Somebody who will be invited, and can be left out.
class ChooseTableFriendItem : public Component {
 public:
  void Initialize(ContactsModel::Contact contact, Callback<ChooseTableFriendItem&> removed);
  const ContactsModel::Contact& Contact() const { return contactData; }
  void OnRemoveClick() { _removed.SafeInvoke(*this); }
  static void Describe(Description<ChooseTableFriendItem>& d);

 private:
  Ref<Text> playerNameLabel;
  Ref<Image> playerImage, playerImageBG;
  ContactsModel::Contact contactData;
  Callback<ChooseTableFriendItem&> _removed;
  VSLPlayerPicture _picture;
};

// The lobby's tables by their stakes. Its data is the type of game: "s" for a table with others, "f" for one with
// friends, "y" for one with those who are chosen already, "t" for a tournament; without it is the last one again.
class ChooseTableDialog : public VSLBaseDialog {
 public:
  static void Describe(Description<ChooseTableDialog>& d);
  void Initialize(const Boxed& data = {}) override;
  void PerformBackAction() override { OnCloseClick(); }

  void OnSlider(float value);
  void OnIncrease() { betSlider->SetValue(betSlider->Value() + 1); }
  void OnDecrease() { betSlider->SetValue(betSlider->Value() - 1); }
  void OnBuyInMaxToggle();
  void OnPlayButtonClick();
  void OnCloseClick() override;  // back to the friends

  std::string Source = "none";  // of the next join, for analytics

 private:
  void SetBuyInMode();
  void UpdateLabels();
  void SetFriendsList(bool isShown);
  void OnItemButtonClick(ChooseTableFriendItem& row);
  void ShowFriendsCount();
  bool CanPlay() const;
  bool IsWithFriends() const { return gameType == "f" || gameType == "y"; }

  Ref<Text> title, subTitle, stakesLabel, buyInLabel, playLabel, playerBalanceLabel, friendsFotterLabel;
  Ref<TablePlace> missionBadge;
  Ref<Slider> betSlider;
  Ref<Toggle> buyInMaxToggle;
  Ref<Node> maxBuyIn, friendsFotter, friendsListObj;
  Ref<ChooseTableFriendItem> friendTemplate;
  Ref<Button> playButton;

  std::string gameType = "s";
  std::vector<VSLTableData> tables;
  std::size_t curIndex = 1;
};

}  // namespace Vostrel
