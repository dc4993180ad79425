#pragma once

#include "Core/Base/VSLPubSubBase.h"
#include "Core/Base/VSLReactiveObject.h"

namespace Engine {
class Node;
}

namespace Vostrel {

ENUMERATION(VSLBottomBarButtonActionType, None, OpenStore, OpenFriends, OpenShareInvite, CreatePrivateTable, OpenCitiesBook,
            OpenDailyMissions, Album)

// The player touched a button. The lobby hears of it when the touch counts.
struct VSLBottomBarButtonClickedMessage : IVSLMessage {
  explicit VSLBottomBarButtonClickedMessage(VSLBottomBarButtonActionType action) : ButtonAction(action) {}
  VSLBottomBarButtonActionType ButtonAction;
};
struct BottomBarLobbyActionMessage : IVSLMessage {
  explicit BottomBarLobbyActionMessage(VSLBottomBarButtonActionType action) : ButtonAction(action) {}
  VSLBottomBarButtonActionType ButtonAction;
};

// Without an action, for a widget that handles its touches itself.
struct VSLAddExternalWidgetMessage : IVSLMessage {
  Ref<Node> Widget;
  std::int32_t Index = 0;
};

struct VSLBottomBarButtonUpdateMessage : IVSLMessage {
  VSLBottomBarButtonActionType ActionToUpdate;
  VSLReactiveObject<bool> NotificationBadgeAction;
  std::int64_t TimeLeft;
};

struct VSLBottomBarButtonModifyMessage : IVSLMessage {
  enum class Modify : std::int32_t { Add, Replace, DeleteAtIndex, DeleteByAction };

  Ref<Node> ButtonToInject;
  VSLBottomBarButtonActionType ButtonAction = VSLBottomBarButtonActionType::None;
  std::int32_t Index = -1;
  Modify ModifyType = Modify::Add;
  bool IsTryRegister = false;
};

class VSLBottomBarPubSub : public VSLPubSubBase<VSLBottomBarPubSub> {
 public:
  // The action by name or number; an unknown one does nothing.
  static void UpdateWidgetInBottomBar(std::string_view actionToUpdate, VSLReactiveObject<bool> notificationBadge, std::int64_t timeLeft);
  static void RemoveWidgetFromBottomBar(std::string_view action);
};

}  // namespace Vostrel
