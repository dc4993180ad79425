#pragma once

#include "Engine/UI/Text.h"
#include "Features/Table/Panels/InvitationsPanelController.h"
#include "Features/Table/Panels/TableDialog.h"

namespace Vostrel {

// Shown to a player who sits alone: the friends he waits for, and buttons to invite more or to go elsewhere.
class EmptyTableDialog : public TableDialog {
 public:
  static void Describe(Description<EmptyTableDialog>& d);

  void Initialize(const Boxed& data = {}) override;
  void PerformBackAction() override { OnBackToLobbyButtonClick(); }
  void OnCreated() override;

  void OnInviteButtonClick();
  void OnStartNewGameButtonClicked();
  void OnBackToLobbyButtonClick();

 private:
  void SetLabels();

  Ref<Text> subtitleLabel, footerLabel;
  Ref<InvitationsPanelController> invitationsPanel;
  Ref<Node> _newGameButton;
};

// Shows the dialog while nobody else sits at the table.
class EmptyTableState : public Component {
 public:
  static void Describe(Description<EmptyTableState>& d);
  void OnStart() override;
  void OnDisabled() override;

 private:
  void OnState();
  Routine AskForFriends();
  bool _hasShown = false;
};

}  // namespace Vostrel
