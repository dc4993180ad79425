#include "App/Lobby/LobbyIconOrderManager.h"

#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Base/VSLWidgetsPubSub.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

const Registered<LobbyIconContainerIdentifier, LobbyIconIdentifier, LobbyIconOrderManager> registered;

void PutInto(Node& icon, Node& column) {
  icon.SetParent(&column, Keep::LocalPlacement);
  icon.SetScale({1, 1, 1});
  icon.SetLocalPosition({});
}

}  // namespace

FIELDS_OF(Component, LobbyIconContainerIdentifier, &T::ContainerId)
FIELDS_OF(Component, LobbyIconIdentifier, &T::ItemId)

void LobbyIconOrderManager::Init() {
  if (!_uiRoot) return VSLLogger::LogWarning(Name() + " InitContainers: _uiRoot is null, cant Initialize LobbyIconOrderManager");
  for (auto* column : _uiRoot->GetAllInChildren<LobbyIconContainerIdentifier>(Inactive::Included)) {
    if (ColumnOf(column->ContainerId)) VSLLogger::LogWarning(Name() + " Container id " + column->ContainerId + " already cached.");
    else _columns.push_back({column, {}});
  }
  VSLLobbyPubSub::Subscribe(this);
  EventsService->AddEventListener(this, &LobbyIconOrderManager::OnFeatureEnded);
  TakeLobbyIcons();
  EventsService->InvokeVSLEvent(VSLOnLobbyIconOrderReadyEvent());
}

LobbyIconOrderManager::Column* LobbyIconOrderManager::ColumnOf(const std::string& id) {
  const auto found = std::ranges::find_if(_columns, [&](const Column& column) { return column.place->ContainerId == id; });
  return found == _columns.end() ? nullptr : &*found;
}

const LobbyIconOrderManager::Placement* LobbyIconOrderManager::PlacementOf(const std::string& icon) {
  if (const auto known = _iconIdToData.find(icon); known != _iconIdToData.end()) return &known->second;
  const auto lobby = Models().lobbyData;
  if (!lobby) return nullptr;
  const auto& placements = lobby->lobbyTopIconsOrderData;
  const auto found = std::ranges::find(placements, icon, &Placement::icon);
  return found == placements.end() ? nullptr : &(_iconIdToData[icon] = *found);
}

// ---- Adding

bool LobbyIconOrderManager::AddIcon(Node& icon, bool isEnableExisting) {
  auto* identifier = icon.Get<LobbyIconIdentifier>();
  const auto* placement = identifier ? PlacementOf(identifier->ItemId) : nullptr;
  auto* column = placement ? ColumnOf(placement->container) : nullptr;
  if (!column) {
    VSLLogger::Log(Name() + " No place found for icon " + icon.name);
    return AddToFirstColumn(icon);
  }
  const bool isThere = std::ranges::count(column->icons, identifier) > 0 && icon.Parent() == &column->place->GetNode();
  if (isEnableExisting) icon.SetActive(true);
  if (!isThere) {
    PutInto(icon, column->place->GetNode());
    column->icons.emplace_back(identifier);
    const auto rank = [this](const Ref<LobbyIconIdentifier>& one) {
      const auto* known = one ? PlacementOf(one->ItemId) : nullptr;
      return known ? known->index : std::numeric_limits<std::int32_t>::min();
    };
    std::ranges::stable_sort(column->icons, std::greater(), rank);
  }
  Reorder();
  return true;
}

bool LobbyIconOrderManager::AddToFirstColumn(Node& icon) {
  if (_columns.empty()) {
    VSLLogger::Log(Name() + " No containers found in scene.");
    return false;
  }
  PutInto(icon, _columns.front().place->GetNode());
  auto& icons = _columns.front().icons;
  auto* identifier = icon.Get<LobbyIconIdentifier>();
  if (identifier && std::ranges::count(icons, identifier) == 0) icons.emplace_back(identifier);
  return true;
}

void LobbyIconOrderManager::Reorder() {
  for (auto& [place, icons] : _columns) {
    std::erase(icons, nullptr);  // destroyed by their features
    std::size_t next = 0;
    for (const auto& icon : icons) {
      if (icon->GetNode().IsActive()) icon->GetNode().SetSiblingIndex(next++);
    }
  }
}

// ---- Removing

void LobbyIconOrderManager::RemoveIcon(Node& icon, bool isDestroy, bool isKeepEnabled) {
  const auto* identifier = icon.Get<LobbyIconIdentifier>();
  bool isFound = false;
  for (auto& column : _columns) {
    isFound |= identifier && std::erase(column.icons, identifier) > 0;
    isFound |= icon.Parent() == &column.place->GetNode();
  }
  if (!isFound) return VSLLogger::LogWarning(Name() + " cannot find icon " + icon.name + " to remove");
  VSLLogger::Log(Format("{0} removed icon {1} - was destroyed? {2}, was kept enabled {3}", Name(), icon.name, isDestroy,
                        isKeepEnabled));
  if (isDestroy) Destroy(&icon);
  else icon.SetActive(isKeepEnabled);
  Reorder();
}

void LobbyIconOrderManager::RemoveIconByFeatureName(const std::string& featureName) {
  std::vector<Ref<Node>> ended;
  for (const auto& column : _columns) {
    const auto found = std::ranges::find_if(
        column.icons, [&](const Ref<LobbyIconIdentifier>& icon) { return icon && icon->ItemId == featureName; });
    if (found != column.icons.end()) ended.emplace_back(&(*found)->GetNode());
  }
  for (const auto& icon : ended) RemoveIcon(*icon, true);
}

void LobbyIconOrderManager::OnGotMessage(const IVSLMessage& message) {
  if (const auto* ready = dynamic_cast<const LiveOpIconReadyMessage*>(&message); ready && ready->Transform) {
    AddIcon(*ready->Transform);
  }
  if (const auto* gone = dynamic_cast<const LiveOpIconRemoveMessage*>(&message); gone && gone->Transform) {
    RemoveIcon(*gone->Transform, gone->IsDestroy);
  }
}

FIELDS_OF(VSLSingleton<LobbyIconOrderManager>, LobbyIconOrderManager, &T::_uiRoot)

}  // namespace Vostrel
