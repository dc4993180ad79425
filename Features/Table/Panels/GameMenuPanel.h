#pragma once

#include "Engine/UI/Toggle.h"
#include "Features/Table/Panels/TablePanel.h"

namespace Vostrel {

// The table's menu. All ways out of a table where others play go through its question.
class GameMenuPanel : public TablePanel {
 public:
  static void Describe(Description<GameMenuPanel>& d);

  // Asks before the player leaves; a table may want him to stay for the rest of the hand.
  static void TryLeaveTable(const Callback<>& leave, const std::string& leaveButtonTitle = {});
  static void LeaveToLobby();
  static void LeaveToNewTable();
  static void GoToNewTable();  // without a question
  // The player is in a hand, at a table that doesn't let him leave before its end.
  static bool MustStay();

  void OnBackToLobbyButtonClick();
  void OnNewTableButtonClick();
  void OnHandRankButtonClick();
  void OnRulesButtonClick();
  void OnGetChipsButtonClick();
  void OnCloseButtonClick();
  void OnSoundToggle();

 private:
  void OnOpen() override;

  Ref<Toggle> soundToggle;
};

}  // namespace Vostrel
