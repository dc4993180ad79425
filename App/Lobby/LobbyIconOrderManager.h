#pragma once

#include "App/Events/EventIcons.h"
#include "App/Server/LoginResponse.h"
#include "Core/Base/VSLSingleton.h"
#include "Core/Events/VSLFeatureEvents.h"
#include "Core/Events/VSLScreenEvents.h"

namespace Vostrel {

// A group of icons in the lobby's row.
class LobbyIconContainerIdentifier : public Component {
 public:
  std::string ContainerId;
  static void Describe(Description<LobbyIconContainerIdentifier>& d);
};

// On the root of an icon. One that goes with its feature is called like it.
class LobbyIconIdentifier : public Component {
 public:
  std::string ItemId;
  static void Describe(Description<LobbyIconIdentifier>& d);
};

// Puts the icons of features into the groups of the lobby's row, as the server orders them; events that want something
// now come before the others. Those that the server doesn't know go to the end of the first group. Features bring theirs
// at VSLOnLobbyIconOrderReadyEvent.
class LobbyIconOrderManager : public VSLSingleton<LobbyIconOrderManager>, public IEventIconPlace {
 public:
  bool AddIcon(Node& icon, bool isEnableExisting = true) override;
  void RemoveIcon(Node& icon, bool isDestroy, bool isKeepEnabled = false) override;
  void RemoveIconByFeatureName(const std::string& featureName);

  void Init() override;
  static void Describe(Description<LobbyIconOrderManager>& d);

 private:
  using Placement = LoginResponse::TopIconOrderData;
  struct Group {
    Ref<LobbyIconContainerIdentifier> place;
    std::vector<Ref<LobbyIconIdentifier>> icons;
  };

  void OnFeatureEnded(const VSLOnFeatureEndedEvent& event) { RemoveIconByFeatureName(event.FeatureName); }
  const Placement* PlacementOf(const std::string& icon);
  Group* GroupOf(const std::string& id);
  bool AddToFirstGroup(Node& icon);
  void Sort();
  void Reorder();

  Ref<Node> _uiRoot;
  std::vector<Group> _groups;  // in the scene's order
  std::map<std::string, Placement> _iconIdToData;
};

}  // namespace Vostrel
