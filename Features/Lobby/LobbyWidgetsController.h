#pragma once

#include "Core/Base/VSLWidgetsPubSub.h"
#include "Features/Friends/PrivateTableInvitations.h"
#include "Features/Lobby/BottomBarController.h"
#include "Features/Lobby/QuickJoinButtonView.h"
#include "Features/Lobby/TableCarouselView.h"

namespace Vostrel {

// The column of large things in the lobby: from below, the bottom bar, the tables and invitations to private ones. The
// button for a quick game lies before the tables.
class LobbyWidgetsController : public Component, public IVSLSubscriber {
 public:
  void InitBottomBar();
  void InitTables(Callback<const CarouselTableData&> onTableShown);
  void InitInvitations();
  void InitQuickJoin();
  // Puts them in order again, without those that have nothing to show.
  void ResortWidgetsOrder();
  void Clear();

  Node* TableCarousel() const { return _carouselHolder.Get(); }
  Node* QuickJoinButton() const { return _quickJoinButton ? &_quickJoinButton->GetNode() : nullptr; }
  Node* BottomBar() const;
  PrivateTableInvitations* Invitations() const { return _invitations.Get(); }

  // The lobby may be used from VSLWidgetsLobbyActionMessage on.
  void OnGotMessage(const IVSLMessage& message) override;
  static void Describe(Description<LobbyWidgetsController>& d);

 private:
  enum Widget { bottomBar, tables, invitations, quickJoin };

  Node& MakeContainer(Widget widget);
  // Makes a container as high as its view; one that stretches gets what is left.
  void Fit(Node& container, const Node& view);

  Ref<Node> _tempParentForWidgets, _containerTemplate, _quickJoinButtonView;
  std::map<Widget, Ref<Node>> _widgetsSortingDictionary;
  std::unique_ptr<BottomBarController> _bottomBarController;
  Ref<Node> _carouselHolder;
  Ref<PrivateTableInvitations> _invitations;
  Ref<QuickJoinButtonView> _quickJoinButton;
};

}  // namespace Vostrel
