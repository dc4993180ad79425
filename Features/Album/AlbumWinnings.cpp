// The side of the album's service that changes the collection: packs, finished sets, duplicates.

#include "App/Dialogs/InfoToaster.h"
#include "App/Screens/HUDManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Items/VSLItemBaseDataExtensions.h"
#include "Features/Album/AlbumRequests.h"
#include "Features/Album/VSLAlbumCollectionService.h"

namespace Vostrel {
namespace {

constexpr std::int32_t kMostPacksAtOnce = 20;  // further ones are offered when these are open
const std::string kWholeAlbum;                 // the key of its prize among those of the sets
const std::string kOutcomeUnknown = "No answer came. Your album will catch up as soon as the connection is back.";

// What the reward's features give and count by themselves, once they hear that it was claimed.
bool IsGivenByItsFeature(const VSLItemBaseData& item) {
  return item.ItemType == VSLItemType::AlbumPack || item.ItemType == VSLItemType::MultiItem || item.ItemType == VSLItemType::GoldenWheel;
}

// Works on its own copy, so ShowPrize still has the whole list afterwards.
std::vector<VSLItemBaseData> CurrenciesOf(std::vector<VSLItemBaseData> rewards) {
  std::erase_if(rewards, &IsGivenByItsFeature);
  return rewards;
}

struct VSLUnpackRequestBody {
  std::vector<std::string> packs_ids;
  static void Describe(Description<VSLUnpackRequestBody>& d) {
    d.Field<&VSLUnpackRequestBody::packs_ids>({.converter = &VSLCollectionStringToIntConverter::Instance()});
  }
};

struct VSLAlbumDuplicateStoreBody {
  std::string item_id;
  static void Describe(Description<VSLAlbumDuplicateStoreBody>& d) { d.Fields<&VSLAlbumDuplicateStoreBody::item_id>(); }
};

}  // namespace

// ---- What is shown next

void VSLAlbumCollectionService::OnLobbyReady() {
  // Back in the lobby, packs are offered again after a failed unpacking, and a finished album can
  // be celebrated again.
  _hasUnpackFailed = _isCelebrating = false;
  _isLobbyReady = true;
  if (_isReady) Greet();
}

void VSLAlbumCollectionService::Greet() {
  ShowLobbyIcon();
  ShowNext(false);
}

// Closing one of the album's three popups leads on to the next thing to show; other popups are
// ignored. Closing the album screen also lifts the two flags that hold ShowNext and ShowPacks
// back.
void VSLAlbumCollectionService::OnPopupClosed(const VSLOnPopupClosedEvent& event) {
  if (!_isReady) return;
  const auto& content = Album().Content();
  if (event.PopupID == content.UnpackPopupData.PopupID) _unpacking.End();
  else if (event.PopupID == content.AlbumPopupData.PopupID) _hasUnpackFailed = _isCelebrating = false;
  else if (event.PopupID != content.SetCompletePopupData.PopupID) return;
  ShowNext(true);
}

// Shows one thing at a time: finished sets first, then the finished album, then packs. When its
// popup closes, OnPopupClosed calls this again for what is left.
void VSLAlbumCollectionService::ShowNext(bool isOverOthers) {
  if (!_isReady || _isCelebrating || Hud().IsInsideGame()) return;
  const auto& content = Album().Content();
  if (IsOpen(content.UnpackPopupData) || IsOpen(content.SetCompletePopupData)) return;
  if (!_finishedSets.empty()) return ShowFinishedSet();
  // Stays set while the finished album is celebrated, so that no further call opens that page
  // again or puts packs over it.
  _isCelebrating = _isAlbumFinished;
  if (_isAlbumFinished) return OpenAlbumScreen(std::string(VSLAlbumPopupPages::ALBUM_COMPLETE));
  ShowPacks(isOverOthers);
}

void VSLAlbumCollectionService::ShowPacks(bool isOverOthers) {
  if (_hasUnpackFailed) return;
  std::vector<std::string> packs;
  for (const auto& [pack, amount] : _pendingPacks) {
    // The room shrinks as packs are added: with 12 of one and 15 of another, the first gives 12,
    // the second only 8, and the list ends at 20. An amount below zero adds none.
    const auto room = kMostPacksAtOnce - static_cast<std::int32_t>(packs.size());
    packs.insert(packs.end(), static_cast<std::size_t>(std::clamp(amount, 0, room)), pack);
  }
  if (packs.empty()) return;
  // The next line overwrites the whole popup, so its open actions are put aside and put back.
  const auto opened = _unpackPopup->OpenActions;
  *_unpackPopup = Album().Content().UnpackPopupData;
  _unpackPopup->OpenActions = opened;
  _unpackPopup->PacksData = std::move(packs);
  _unpackPopup->DisplayPriority = _popupService->GetCategoryPriority(VSLPopupPriorityCategory::Album);
  _unpackPopup->CanBeShownWithOtherPopups = _unpackPopup->CanBeShownWithOldDialogs = isOverOthers;
  // One that is still waiting in the queue is taken out first, or the packs would be offered
  // twice.
  _popupService->RemovePopupsFromQueueByID(_unpackPopup->PopupID);
  _popupService->AddPopupToDisplayQueue(_unpackPopup);
}

// A set stays on the list until its popup has opened: a player who sits down at a table first sees it when he is back.
void VSLAlbumCollectionService::ShowFinishedSet() {
  const auto popup = std::make_shared<VSLAlbumSetCompletePopupData>(Album().Content().SetCompletePopupData);
  popup->SetId = _finishedSets.front();
  popup->DisplayPriority = _popupService->GetCategoryPriority(VSLPopupPriorityCategory::Album);
  popup->CanBeShownWithOtherPopups = popup->CanBeShownWithOldDialogs = true;
  // Captures the id and not the popup, which would otherwise keep itself alive through its own
  // action.
  popup->OpenActions.Add(this, [this, set = popup->SetId] { std::erase(_finishedSets, set); });
  _popupService->AddPopupToDisplayQueue(popup);
}

// ---- Packs

void VSLAlbumCollectionService::OnItemsRewarded(const VSLOnItemsRewardEvent& event) {
  std::vector<VSLItemIDAmountPair> packs;
  constexpr VSLItemType types[]{VSLItemType::AlbumPack};
  for (const auto& pack : VSLItemBaseDataExtensions::FilteredItemsByType<VSLItemIdExtraData>(event.ItemsData, types)) {
    if (!pack || pack->ItemAmount <= 0) continue;
    // Capped while still in 64 bits, as a huge amount wouldn't survive the cast.
    packs.push_back({pack->ExtraData.ItemID, static_cast<std::int32_t>(std::min<std::int64_t>(pack->ItemAmount, kMostPacksAtOnce))});
  }
  if (_isReady && !packs.empty()) TakePacks(std::move(packs));
}

// The server's list of pending packs may hold these already, or only in a while.
Task<> VSLAlbumCollectionService::TakePacks(std::vector<VSLItemIDAmountPair> packs) {
  co_await EndWith(this);
  const bool isFetched = co_await FetchPendingPacks();
  for (const auto& won : packs) {
    const auto known = std::ranges::find(_pendingPacks, won.ItemID, &VSLItemIDAmountPair::ItemID);
    // After a fetch the larger count holds, not the sum, as the server may have counted the win
    // already: 2 listed and 1 won stay 2, while 1 listed and 3 won become 3. Without a fetch the
    // list is old, so the win is added as an entry of its own.
    if (!isFetched || known == _pendingPacks.end()) _pendingPacks.push_back(won);
    else known->Amount = std::max(known->Amount, won.Amount);
  }
  // Newly won packs end the pause that follows a failed unpacking.
  _hasUnpackFailed = false;
  ShowNext(true);
}

void VSLAlbumCollectionService::OnSitout(const VSLOnSitoutEvent&) {
  if (_isReady) FetchPendingPacks();
}

Task<bool> VSLAlbumCollectionService::FetchPendingPacks() {
  co_await EndWith(this);
  const auto pending = co_await AskAlbum<VSLPendingPacksData>({.Path = {"state", "packs"}});
  // On failure the last known list stays, and the result tells the caller that it wasn't renewed.
  if (pending) _pendingPacks = pending->PendingPacks;
  co_return pending.has_value();
}

Task<std::optional<VSLUnpackResponseBody>> VSLAlbumCollectionService::RequestUnpack(std::vector<std::string> packIds) {
  co_await EndWith(this);
  if (!_isReady) {
    VSLLogger::LogError(Format("RequestUnpack, Service IsReady: {0} IsInit: {1}", _isReady, _isInit));
    co_return std::nullopt;
  }
  // The ids are copied into the body, as the loop below needs them once the answer is there.
  const auto reply =
      co_await AskAlbum<VSLUnpackResponseBody>({.Path = {"unpack"}, .HttpMethod = "POST", .Body = VSLUnpackRequestBody{packIds}});
  if (!reply || reply->Packs.empty()) {
    // Keeps ShowPacks from offering the same packs over and over, until the lobby is ready again,
    // the album screen is closed or new packs are won.
    _hasUnpackFailed = true;
    // Not awaited, so the caller doesn't have to wait for it to learn of the failure.
    LearnHowThingsStand();
    co_return std::nullopt;
  }
  for (const auto& id : packIds) {
    // Each id stands for one pack: {"3", "3"} takes an amount of 2 down to 1 and then to 0, where
    // the entry is removed.
    const auto opened = std::ranges::find(_pendingPacks, id, &VSLItemIDAmountPair::ItemID);
    if (opened != _pendingPacks.end() && --opened->Amount <= 0) _pendingPacks.erase(opened);
  }
  // Points and cards are booked from the answer itself, so the album shows them without waiting
  // for the fetch below.
  Album().ChangePoints(reply->PointsReceived);
  std::vector<std::string> cards;
  for (const auto& pack : reply->Packs) cards.insert(cards.end(), pack.CardsIds.begin(), pack.CardsIds.end());
  Album().AddCards(cards);
  LearnHowThingsStand();
  // The server has paid the prizes by now. The labels leave them out until their celebrations.
  for (const auto& set : reply->FinishedSets) {
    _finishedSets.push_back(set);
    // Currencies only, as the other rewards are claimed later in ShowPrize, which also removes
    // this entry.
    _unshownPrizes[set] = Hud().Credit(CurrenciesOf(GetSetRewards(set)));
  }
  if (reply->IsAlbumComplete) {
    _isAlbumFinished = true;
    _unshownPrizes[kWholeAlbum] = Hud().Credit(CurrenciesOf(GetAlbumRewards()));
  }
  co_return reply;
}

std::vector<VSLUnpackCardsComponentData> VSLAlbumCollectionService::GetCardsDataForUnpack(
    const std::vector<VSLPacksResponse>& packs) const {
  std::vector<VSLUnpackCardsComponentData> cards;
  for (const auto& pack : packs) cards.push_back(Album().CardsOfPack(pack));
  return cards;
}

Task<std::optional<VSLStarterPackResponseBody>> VSLAlbumCollectionService::RequestStarterPack() {
  co_await EndWith(this);
  if (!_isReady) {
    VSLLogger::LogError(Format("RequestStarterPack, Service IsReady: {0} IsInit: {1}", _isReady, _isInit));
    co_return std::nullopt;
  }
  const auto reply = co_await AskAlbum<VSLStarterPackResponseBody>({.Path = {"packs", "starter"}});
  if (!reply || !reply->Packs) co_return std::nullopt;
  _itemService->RewardsClaimed(*reply->Packs);
  co_return reply;
}

// ---- Finished sets

std::vector<VSLItemBaseData> VSLAlbumCollectionService::GetSetRewards(const std::string& setId) const {
  const auto& sets = Album().Economy().CardSets;
  const auto set = std::ranges::find(sets, setId, &VSLCardSetData::SetId);
  if (set != sets.end()) return set->SetCompleteReward;
  VSLLogger::LogError("GetSetRewards set (" + setId + ") not found");
  return {};
}

void VSLAlbumCollectionService::ShowSetCollectAnimation(const std::string& setId) { ShowPrize(setId, GetSetRewards(setId)); }

void VSLAlbumCollectionService::ShowAlbumCollectAnimation() {
  // Both fall before the prize is claimed: ShowNext would stop at _isCelebrating, and
  // _isAlbumFinished would make it open the celebration again instead of the packs.
  _isAlbumFinished = _isCelebrating = false;  // its packs open now
  ShowPrize(kWholeAlbum, GetAlbumRewards());
}

void VSLAlbumCollectionService::ShowPrize(const std::string& key, std::vector<VSLItemBaseData> rewards) {
  // Currencies were paid with the unpacking and are only animated here. What the filter below
  // leaves is claimed, so that its features give it.
  Hud().AnimateCurrencyRewards(CurrenciesOf(rewards));
  _unshownPrizes.erase(key);
  std::erase_if(rewards, std::not_fn(&IsGivenByItsFeature));
  if (!rewards.empty()) _itemService->RewardsClaimed(rewards);
}

Task<> VSLAlbumCollectionService::RequestReset() {
  co_await EndWith(this);
  const auto economy = co_await AskAlbum<VSLAlbumEconomyState>({.Path = {"reset"}, .HttpMethod = "POST"});
  if (economy) co_return Album().BeginAnew(*economy);
  // Without an answer the album itself tells what happened: if it is no longer complete, the reset
  // went through and no message is needed.
  if (!co_await LearnHowThingsStand()) ShowInfo(kOutcomeUnknown);
  else if (Album().IsComplete()) ShowInfo("The album couldn’t be started anew. Please try again.");
}

// ---- Duplicates

VSLAlbumDuplicateViewData VSLAlbumCollectionService::GetDuplicateStoreData() {
  // What can be bought changes with time as well as with points, so the state is worked out again
  // on each call.
  Album().RefreshStore();
  VSLAlbumDuplicateViewData store;
  store.DuplicateStoreItems = Album().Economy().DuplicateStore;
  store.DuplicatePoints = Album().Points();
  return store;
}

Task<> VSLAlbumCollectionService::RequestDuplicateStoreExchange(std::shared_ptr<VSLAlbumDuplicateStoreItemData> item) {
  co_await EndWith(this);
  if (_isRequestingExchange || IsEventTimeEnded()) {
    VSLLogger::Log("RequestDuplicateStoreExchange already in progress");
    co_return;
  }
  _isRequestingExchange = true;
  const auto hold = _event.Hold();
  const auto pointsBefore = Album().Points().ReactiveValue();
  const auto reply = co_await AskAlbum<VSLAlbumDuplicateStoreResponse>(
      {.Path = {"exchange"}, .HttpMethod = "POST", .Body = VSLAlbumDuplicateStoreBody{item->ItemID}});
  VSLOnDuplicateStorePurchaseComplete outcome(reply.has_value(), item->ItemID);
  if (reply) {
    _itemService->RewardsClaimed(reply->Rewards);
    // Set before ChangePoints, which goes on to work out the state of the offers again.
    item->CooldownTimeToEndUtc = reply->CooldownEndUtc;
    Album().ChangePoints(-std::int64_t{item->Price});
    outcome.Rewards = reply->Rewards;
    outcome.NextCooldownTime = reply->CooldownEndUtc;
  } else {
    VSLLogger::LogError("Failed to exchange duplicate store item " + item->ItemID);
    const bool isKnown = co_await LearnHowThingsStand();
    // With the answer lost, the points decide: if there were 100 before, 60 now means that the
    // exchange went through, and 100 that it didn't.
    outcome.IsSuccess = isKnown && Album().Points().ReactiveValue() < pointsBefore;
    ShowInfo(!isKnown            ? kOutcomeUnknown
             : outcome.IsSuccess ? "Swapped! The prize is yours."
                                 : "The exchange didn’t go through. Please try again.");
    if (outcome.IsSuccess) ShowNext(true);  // the prize may be a pack
  }
  // Lowered before the event goes out, so a listener can start the next exchange at once.
  _isRequestingExchange = false;
  _eventsService->InvokeVSLEvent(outcome);
}

}  // namespace Vostrel
