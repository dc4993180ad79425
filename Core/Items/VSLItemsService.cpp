/*
 * Announces claimed rewards to the rest of the game and finds the icons of items. Rewards pushed
 * by the server, given as new balances or collected in a popup all pass through RewardsClaimed,
 * which unpacks multi items and raises one event. Icons come from the item's own picture, from the
 * album's pack list or from the registered providers, in that order. The pack list is fetched once
 * and then kept. The listener for pushes is set up at login, not at start.
 */
#include "Core/Items/VSLItemsService.h"

#include "Core/Data/VSLJsonParsers.h"
#include "Core/Economy/VSLCurrenciesAssetsProvider.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Helpers/Sum.h"
#include "Core/Items/VSLItemDataConverter.h"
#include "Core/Items/VSLItemsPushData.h"
#include "Core/Items/VSLOnItemsRewardEvent.h"
#include "Core/Items/VSLPacksDataResponse.h"
#include "Core/Popups/IVSLPopupSurroundings.h"
#include "Core/Server/IVSLSocketIOService.h"

namespace Vostrel {

void VSLItemsService::Describe(Description<VSLItemsService>& d) {
  using T = VSLItemsService;
  d.Base<VSLBaseService>().Implements<IVSLItemsService>();
  d.Injected<&T::_factoryService, &T::_eventsService, &T::_popupService, &T::_httpService>();
}

void VSLItemsService::Start() {
  // Sets the default way of reading items, so it is done before any login can attach the listener
  // that reads pushes.
  VSLJsonParsers::AddConvertersToDefaults({std::make_shared<VSLItemDataConverter>()});
  _eventsService->AddEventListener<VSLOnUserLoggedInEvent>(this, &VSLItemsService::OnUserLoggedIn);
  OnInitComplete();
}

// Runs at each login. Without removing the earlier listener, a second login would credit every
// push twice.
void VSLItemsService::OnUserLoggedIn() {
  VSLCurrenciesAssetsProvider::Instance()->Initialize();
  const auto socket = FindService<IVSLSocketIOService>();
  if (!socket) return;
  const std::string event(API_CURRENCY_REWARD);
  socket->Off(event);  // the listener of an earlier login
  socket->On<VSLItemsPushData>(event, [this](const VSLItemsPushData& push) { OnCurrencyRewards(push); });
}

Task<> VSLItemsService::OnCurrencyRewards(VSLItemsPushData push) {
  // Done before the first wait, so the rewards are credited even if the notice can't be loaded or
  // shown.
  RewardsClaimed(push.items);
  const Ref<Node> toast = co_await _factoryService->RequestAssetCreate<Node>("general_rewards/InGameCurrencyRewardToast");
  // Read after the wait, so the toast goes to the surroundings that are current by then.
  const auto game = IVSLPopupSurroundings::Current;
  if (!toast || !game) co_return;
  World::SurviveScenes(*toast);  // it may have to wait for the next screen
  game->ShowToaster("currency_reward_toast", *toast, push);
}

// ---- Claiming

void VSLItemsService::RewardsClaimed(const Items& items) {
  Items all = items;
  // Goes by index and checks the size anew each round, since inserting may move the list. Contents
  // are appended and reached later, so nested multi items open too: a multi item of A and B,
  // followed by C, becomes multi item, C, A, B.
  for (std::size_t i = 0; i < all.size(); ++i) {
    const auto extra = all[i].ExtraData;  // keeps the contents while the list grows
    if (const auto* contents = extra.As<VSLMultiItemExtraData>()) {
      all.insert(all.end(), contents->Items.begin(), contents->Items.end());
    }
  }
  _eventsService->InvokeVSLEvent(VSLOnItemsRewardEvent(std::move(all)));
}

// Takes amounts that are balances after the reward and turns them into gains: a new balance of 150
// with 100 in hand is announced as 50. It has to run before the current balance is updated, or the
// gain would come out as 0.
void VSLItemsService::RewardsClaimedNewBalance(const Items& items) {
  Items gained = items;
  for (auto& item : gained) {
    // Packs have no balance to compare with; their amount is already the gain.
    if (item.ItemType == VSLItemType::AlbumPack) continue;
    item.ItemAmount = Sum(item.ItemAmount, -VSLCurrenciesService::Instance()->GetCurrentCurrencyByType(item.ItemType));
  }
  RewardsClaimed(gained);
}

// Wraps the list so that equal items show as one; no type is ignored.
void VSLItemsService::OpenGenericRewardsCollectPopup(const Items& items, std::shared_ptr<VSLRewardCollectPopupData> popupData,
                                                     bool isShownWithOtherPopups) {
  OpenGenericRewardsCollectPopup(std::make_shared<VSLItemsDataAggregated>(items), std::move(popupData), isShownWithOtherPopups);
}

void VSLItemsService::OpenGenericRewardsCollectPopup(std::shared_ptr<VSLItemsDataAggregated> items,
                                                     std::shared_ptr<VSLRewardCollectPopupData> popupData, bool isShownWithOtherPopups) {
  constexpr auto category = VSLPopupPriorityCategory::WelcomeReward;
  // Registered before the category's priority is asked for below.
  _popupService->RegisterAutoOpenPriorityByCtegory(category);

  if (!popupData) popupData = std::make_shared<VSLRewardCollectPopupData>();
  popupData->AggregatedRewardData = items;
  // The caller's ID and asset name are kept if set; the category, priority and display flags below
  // are overwritten in any case.
  if (popupData->PopupID.empty()) popupData->PopupID = "generic_rewards_collect_popup";
  if (popupData->PopupAssetName.empty()) popupData->PopupAssetName = "general_rewards/GenericRewardCollectPopup";
  // The rewards are claimed when the popup closes, not when it is queued. The callback shares the
  // list, so what is added to it while the popup is open is claimed too.
  popupData->CloseActions.Add(this, [this, items] { RewardsClaimed(*items); });
  popupData->PopupCategory = VSLPopupCategory::Reward;
  popupData->DisplayPriority = _popupService->GetCategoryPriority(category);
  popupData->CanBeShownWithOtherPopups = isShownWithOtherPopups;
  popupData->CanBeShownWithOldDialogs = true;
  popupData->PermittedMultipleAdding = true;
  _popupService->AddPopupToDisplayQueue(popupData);
}

// ---- Icons

void VSLItemsService::RegisterProvider(IVSLItemsIconProvider& provider) {
  // Keeps a provider in the list once. Registering it again moves it to the end, so it is asked
  // last.
  UnRegisterProvider(provider);
  _iconProviders.push_back(&provider);
}

void VSLItemsService::UnRegisterProvider(IVSLItemsIconProvider& provider) {
  // Also clears out references that have become empty.
  std::erase_if(_iconProviders, [&](const auto& one) { return !one || one == &provider; });
}

// Returns a copy in order of registration, so callers can wait between providers while others
// register or leave.
std::vector<Ref<IVSLItemsIconProvider>> VSLItemsService::ProvidersOf(VSLItemType type) const {
  auto providers = _iconProviders;
  std::erase_if(providers, [&](const auto& one) { return !one || !one->ItemType().contains(type); });
  return providers;
}

// Answers at once, without loading a sprite: the item's own picture, else the first one a provider
// offers, else null.
std::shared_ptr<VSLAssetConfigData> VSLItemsService::RequestIconConfig(const VSLItemBaseData& item) const {
  if (item.GraphicData) return item.GraphicData;
  for (const auto& provider : ProvidersOf(item.ItemType)) {
    if (auto config = provider->ProvideIconConfig(item)) return config;
  }
  return nullptr;
}

// A given asset goes before the item's own picture. If either is there but fails to load, the
// providers are asked next; the pack list is used only for packs with neither. Ends in a report
// and an empty reference, so callers must check the result.
Task<Ref<Sprite>> VSLItemsService::RequestIcon(VSLItemBaseData item, std::shared_ptr<VSLAssetConfigData> asset) {
  if (!asset) asset = item.GraphicData;
  if (asset) {
    if (const Ref<Sprite> icon = co_await _factoryService->RequestSpriteLoadFromAtlas(*asset)) co_return icon;
  } else if (item.ItemType == VSLItemType::AlbumPack) {
    if (const Ref<Sprite> icon = co_await RequestPackIcon(item)) co_return icon;
  }
  const auto providers = ProvidersOf(item.ItemType);
  for (const auto& provider : providers) {
    // Checked again here because a provider may have gone during an earlier wait.
    if (!provider) continue;
    if (const Ref<Sprite> icon = co_await provider->ProvideIcon(item)) co_return icon;
  }
  VSLLogger::LogException("No icon provider found for item type: " + EnumName(item.ItemType));
  co_return Ref<Sprite>();
}

// The item is taken by value, so its extra data lasts through the waits below.
Task<Ref<Sprite>> VSLItemsService::RequestPackIcon(VSLItemBaseData item) {
  const auto* extra = item.GetExtraData<VSLItemIdExtraData>();
  if (!extra) {
    VSLLogger::LogException("No Extra Data For Pack, Cant Get Graphic");
    co_return Ref<Sprite>();
  }
  if (!_packsData && _httpService) {
    // Only a good answer is kept. After a failure the list stays null, and the next pack icon asks
    // the server again.
    if (const auto answer = co_await _httpService->SendHttpRequestAsync<VSLPacksDataResponse>({.Path = {"album", "packs"}});
        answer && !answer->ErrorData) {
      _packsData = std::make_shared<VSLPacksDataResponse>(*answer);
    }
  }
  // Holds on to this list while the sprite loads, even if OnPacksDataReceived replaces it
  // meanwhile.
  if (const auto packs = _packsData) {
    const auto pack = std::ranges::find(packs->PacksGraphics, extra->ItemID, &VSLPackGraphicsResponse::PackId);
    if (pack != packs->PacksGraphics.end() && pack->Graphics.RewardsGraphics) {
      if (const Ref<Sprite> icon = co_await _factoryService->RequestSpriteLoadFromAtlas(*pack->Graphics.RewardsGraphics)) co_return icon;
    }
  }
  VSLLogger::LogException("ProvideIconConfig pack (" + extra->ItemID + ") not found");
  co_return Ref<Sprite>();
}

}  // namespace Vostrel
