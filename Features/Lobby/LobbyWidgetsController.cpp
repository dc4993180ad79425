/*
 * Builds the large widgets of the lobby, each in a container copied from one template, and
 * arranges them in a column. The Init methods enter their containers in _widgetsSortingDictionary,
 * and ResortWidgetsOrder then places them by its keys, so it has to run after them and after each
 * change in whether the invitations show. InitBottomBar also subscribes to the message that
 * enables the quick join button, and Clear ends that subscription.
 */
#include "Features/Lobby/LobbyWidgetsController.h"

#include "App/Content/DownloadManager.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Assets/Assets.h"
#include "Engine/UI/LayoutGroup.h"
#include "Features/Table/JoinTableManager.h"

namespace Vostrel {
namespace {

const Registered<LobbyWidgetsController> registered;

const std::string kTables = "lobby_table_carousel";
constexpr float kInvitationsHeight = 240;

}  // namespace

Node& LobbyWidgetsController::MakeContainer(Widget widget) {
  Node& container = _containerTemplate->Copy(&GetNode());
  container.SetActive(true);
  _widgetsSortingDictionary[widget] = &container;
  return container;
}

// A view with vertical anchors 0 and 1 stretches and takes a share of the free height; one with
// both at 0 and a height of 180 asks for exactly 180.
void LobbyWidgetsController::Fit(Node& container, const Node& view) {
  auto& wishes = *container.Get<LayoutElement>();
  if (view.AnchorMin().y < view.AnchorMax().y) wishes.flexibleHeight = 1;
  else wishes.preferredHeight = view.Size().y;
}

void LobbyWidgetsController::InitBottomBar() {
  VSLWidgetsPubSub::Subscribe(this);
  Node& container = MakeContainer(bottomBar);
  _bottomBarController = std::make_unique<BottomBarController>(container);
  if (const Node* bar = BottomBar()) Fit(container, *bar);
}

void LobbyWidgetsController::InitTables(Callback<const CarouselTableData&> onTableShown) {
  const auto downloads = DownloadManager::Instance();
  const auto content = downloads->GetAssetFromBundle<TablesCarouselData>("TablesCarouselData", kTables);
  Node& container = MakeContainer(tables);
  container.Get<LayoutElement>()->flexibleHeight = 1;  // also without tables
  _carouselHolder = content ? downloads->CopyFromBundle("TableCarouselView", kTables, &container) : nullptr;
  if (!_carouselHolder) return VSLLogger::LogException("No table carousel view found in bundle");
  _carouselHolder->SetActive(true);
  auto& carousel = *_carouselHolder->Get<TableCarouselView>();
  // Set before Initialize, so that a table shown while it runs is reported too.
  carousel.onTableShown = std::move(onTableShown);
  carousel.Initialize(content, [](const VSLTableData& table) { JoinTableManager::Instance()->JoinTable(table); });
}

void LobbyWidgetsController::InitInvitations() {
  Node& container = MakeContainer(invitations);
  container.Get<LayoutElement>()->preferredHeight = kInvitationsHeight;
  const auto* pager = Assets::Load<Node>(PrivateTableInvitations::Template);
  _invitations = pager ? pager->Copy(&container).Get<PrivateTableInvitations>() : nullptr;
  // Without a pager, Invitations() stays null, and the lobby checks for that before each use.
  if (!_invitations) return;
  _invitations->GetNode().SetActive(true);
  _invitations->Show(false);
}

void LobbyWidgetsController::InitQuickJoin() {
  Node& container = MakeContainer(quickJoin);
  auto& wishes = *container.Get<LayoutElement>();
  // The button takes no row of its own: its container covers the whole column, with anchors at the
  // corners and no offsets.
  wishes.ignoresLayout = true;
  container.SetAnchors({0, 0}, {1, 1});
  container.SetOffsets({}, {});
  Node& button = _quickJoinButtonView->Copy(&container);
  button.SetActive(true);
  _quickJoinButton = button.Get<QuickJoinButtonView>();
  _quickJoinButton->SetInteractable(false);
}

// The map runs in the order of the enum. With invitations hidden, the bottom bar gets 0, the
// tables 1 and quick join 2; when they show, they get 2 and quick join 3. Hidden ones wait under
// another parent, so they leave no gap.
void LobbyWidgetsController::ResortWidgetsOrder() {
  std::size_t next = 0;
  for (const auto& [widget, container] : _widgetsSortingDictionary) {
    const bool isShown = widget != invitations || (_invitations && _invitations->IsShowing());
    container->SetParent(isShown ? &GetNode() : _tempParentForWidgets.Get(), Keep::LocalPlacement);
    container->SetScale({1, 1, 1});
    if (isShown) container->SetSiblingIndex(next++);
  }
}

Node* LobbyWidgetsController::BottomBar() const {
  auto* bar = _bottomBarController ? _bottomBarController->View() : nullptr;
  return bar ? &bar->GetNode() : nullptr;
}

void LobbyWidgetsController::OnGotMessage(const IVSLMessage& message) {
  if (!dynamic_cast<const VSLWidgetsLobbyActionMessage*>(&message)) return;
  if (!_quickJoinButton) return VSLLogger::LogException("QuickJoinButton is null!");
  _quickJoinButton->SetInteractable(true);
}

void LobbyWidgetsController::Clear() {
  if (_bottomBarController) _bottomBarController->Clear();
  VSLWidgetsPubSub::UnSubscribe(this);
}

FIELDS_OF(Component, LobbyWidgetsController, &T::_tempParentForWidgets, &T::_containerTemplate, &T::_quickJoinButtonView)

}  // namespace Vostrel
