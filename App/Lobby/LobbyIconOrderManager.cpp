/*
 * Keeps a list of icons for each group found below the UI root, and gives the scene's nodes the
 * order of that list. Adding an icon looks up its placement, puts it under its group or else under
 * the first one, and sorts; removing takes it out of the lists and numbers the rest again. The
 * groups have to be collected before icons are added, since both ways of adding need them.
 */
#include "App/Lobby/LobbyIconOrderManager.h"

#include "App/Events/EventIcon.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

const Registered<LobbyIconContainerIdentifier, LobbyIconIdentifier, LobbyIconOrderManager> registered;

}  // namespace

FIELDS_OF(Component, LobbyIconContainerIdentifier, &T::ContainerId)
FIELDS_OF(Component, LobbyIconIdentifier, &T::ItemId)

void LobbyIconOrderManager::Init() {
  if (!_uiRoot) return VSLLogger::LogWarning(Name() + " InitContainers: _uiRoot is null, cant Initialize LobbyIconOrderManager");
  for (auto* group : _uiRoot->GetAllInChildren<LobbyIconContainerIdentifier>(Inactive::Included)) {
    if (GroupOf(group->ContainerId)) VSLLogger::LogWarning(Name() + " Container id " + group->ContainerId + " already cached.");
    else _groups.push_back({group, {}});
  }
  EventsService->AddEventListener(this, &LobbyIconOrderManager::OnFeatureEnded);
  EventsService->AddEventListener<VSLOnLobbyReadyEvent>(this, &LobbyIconOrderManager::Sort);
  TakeLobbyIcons();
  // Comes last, because features answer it by bringing their icons, and these need the groups
  // filled above.
  EventsService->InvokeVSLEvent(VSLOnLobbyIconOrderReadyEvent());
}

// The pointer leads into _groups, so it holds only while that vector doesn't grow; Init alone adds
// to it.
LobbyIconOrderManager::Group* LobbyIconOrderManager::GroupOf(const std::string& id) {
  const auto found = std::ranges::find_if(_groups, [&](const Group& group) { return group.place->ContainerId == id; });
  return found == _groups.end() ? nullptr : &*found;
}

// A placement that was found is copied into the map, so the pointer doesn't depend on the lobby
// data living on. A miss isn't remembered, so an icon unknown now can still be placed once lobby
// data names it.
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
  auto* group = placement ? GroupOf(placement->container) : nullptr;
  // Null for an icon without identifier, one without placement, and one whose container isn't in
  // the scene.
  if (!group) {
    VSLLogger::Log(Name() + " No place found for icon " + icon.name);
    return AddToFirstGroup(icon);
  }
  // Being listed isn't enough: an icon that was moved under another parent is put back. It is then
  // erased before it is appended, so it never stands in the list twice.
  const bool isThere = std::ranges::count(group->icons, identifier) > 0 && icon.Parent() == &group->place->GetNode();
  if (isEnableExisting) icon.SetActive(true);
  if (!isThere) {
    PutInto(icon, group->place->GetNode());
    std::erase(group->icons, identifier);
    group->icons.emplace_back(identifier);
  }
  Sort();
  return true;
}

bool LobbyIconOrderManager::AddToFirstGroup(Node& icon) {
  if (_groups.empty()) {
    VSLLogger::Log(Name() + " No containers found in scene.");
    return false;
  }
  PutInto(icon, _groups.front().place->GetNode());
  auto& icons = _groups.front().icons;
  auto* identifier = icon.Get<LobbyIconIdentifier>();
  // An icon without identifier gets its place in the scene but no entry, so sorting passes it by;
  // RemoveIcon still finds it by its parent.
  if (identifier && std::ranges::count(icons, identifier) == 0) icons.emplace_back(identifier);
  Sort();
  return true;
}

void LobbyIconOrderManager::Sort() {
  // Urgency is compared first, then the index, both with the greater in front: (no, 5), (urgent,
  // 1), (no, 9) become (urgent, 1), (no, 9), (no, 5). An icon without placement gets the lowest
  // index and so ends behind the others of its urgency. Equal ranks keep their order, as the sort
  // is stable.
  const auto rank = [this](const Ref<LobbyIconIdentifier>& one) {
    const auto* known = one ? PlacementOf(one->ItemId) : nullptr;
    const auto* event = one ? one->GetNode().GetInChildren<EventIcon>(Inactive::Included) : nullptr;
    return std::pair(event && event->IsUrgent(), known ? known->index : std::numeric_limits<std::int32_t>::min());
  };
  for (auto& group : _groups) std::ranges::stable_sort(group.icons, std::greater(), rank);
  Reorder();
}

void LobbyIconOrderManager::Reorder() {
  for (auto& [place, icons] : _groups) {
    std::erase(icons, nullptr);  // destroyed by their features
    std::size_t next = 0;
    for (const auto& icon : icons) {
      // Inactive icons use up no index: of an active, an inactive and another active one, the
      // active ones get 0 and 1.
      if (icon->GetNode().IsActive()) icon->GetNode().SetSiblingIndex(next++);
    }
  }
}

// ---- Removing

void LobbyIconOrderManager::RemoveIcon(Node& icon, bool isDestroy, bool isKeepEnabled) {
  const auto* identifier = icon.Get<LobbyIconIdentifier>();
  bool isFound = false;
  // Looks through each group without stopping at a hit, so no list keeps an entry. The test of the
  // parent catches icons that were never listed.
  for (auto& group : _groups) {
    isFound |= identifier && std::erase(group.icons, identifier) > 0;
    isFound |= icon.Parent() == &group.place->GetNode();
  }
  if (!isFound) return VSLLogger::LogWarning(Name() + " cannot find icon " + icon.name + " to remove");
  VSLLogger::Log(Format("{0} removed icon {1} - was destroyed? {2}, was kept enabled {3}", Name(), icon.name, isDestroy, isKeepEnabled));
  if (isDestroy) Destroy(&icon);
  else icon.SetActive(isKeepEnabled);
  Reorder();
}

void LobbyIconOrderManager::RemoveIconByFeatureName(const std::string& featureName) {
  // The icons are gathered first, because RemoveIcon erases from the very lists that this loop
  // walks through.
  std::vector<Ref<Node>> ended;
  for (const auto& group : _groups) {
    const auto found =
        std::ranges::find_if(group.icons, [&](const Ref<LobbyIconIdentifier>& icon) { return icon && icon->ItemId == featureName; });
    if (found != group.icons.end()) ended.emplace_back(&(*found)->GetNode());
  }
  for (const auto& icon : ended) RemoveIcon(*icon, true);
}

FIELDS_OF(VSLSingleton<LobbyIconOrderManager>, LobbyIconOrderManager, &T::_uiRoot)

}  // namespace Vostrel
