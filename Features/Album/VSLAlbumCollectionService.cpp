/*
 * Keeps the album's data up to date with the server and opens its screen, tutorials and pack icons
 * from it. Fetch stores the server's answers and starts the event; once the event's content is
 * ready, OnContent builds the collection from those answers, fills the view pools and marks the
 * service ready. Later fetches update that collection in place. OnEnded takes the service out of
 * use again but leaves the collection standing. Much of this runs in coroutines, so _isReady and
 * the event are checked again after waits during which the album may have ended.
 */
#include "Features/Album/VSLAlbumCollectionService.h"

#include "App/AppManager.h"
#include "App/Dialogs/InfoToaster.h"
#include "App/Lobby/LobbyActions.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Services/ServerTimeService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Core/Tutorials/VSLFtueStateManager.h"
#include "Features/Album/AlbumRequests.h"

namespace Vostrel {
namespace {

const std::string kBottomBarAction = "7", kAlbumTutorial = "album_ftue", kStoreTutorial = "duplicate_store_ftue";

// A free function has no service at hand, so it looks one up with each tap. A tap that comes
// before the album is ready gets a notice instead of a screen.
void OpenFromLobby() {
  const auto album = FindService<IVSLAlbumCollectionService>();
  if (album && album->IsInit() && album->IsReady()) return album->OpenAlbumScreen("");
  ShowInfo("The album is on its way. Please try again in a moment.");
}

const LobbyActions albumActions{{VSLBottomBarButtonActionType::Album, &OpenFromLobby}};

}  // namespace

void VSLAlbumCollectionService::Describe(Description<VSLAlbumCollectionService>& d) {
  using T = VSLAlbumCollectionService;
  d.Base<VSLBaseService>().Implements<IVSLAlbumCollectionService, IVSLItemsIconProvider>();
  d.Injected<&T::_poolService, &T::_itemService, &T::_popupService, &T::_eventsService, &T::_factoryService, &T::_featuresToggleService>();
}

// The lobby doesn't wait for the album.
void VSLAlbumCollectionService::Start() {
  using T = VSLAlbumCollectionService;
  // The handlers are in place before FetchAgain below, so the first answer can't arrive unheard.
  _unpackPopup->OpenActions.Add(this, [this] { _unpacking = _event.Hold(); });
  _event.Ready.Add(this, [this] { OnContent(); });
  _event.Ended.Add(this, &T::OnEnded);
  _eventsService->AddEventListener<VSLOnLobbyReadyEvent>(this, &T::OnLobbyReady);
  _eventsService->AddEventListener(this, &T::OnItemsRewarded);
  _eventsService->AddEventListener(this, &T::OnPopupClosed);
  _eventsService->AddEventListener(this, &T::OnSitout);
  _eventsService->AddEventListener(this, &T::OnScreenChanged);
  _event.FetchWhileOn("album", [this] { return Fetch(); });
  _event.FetchAgain();
  OnInitComplete();
}

AlbumCollection& VSLAlbumCollectionService::Album() const {
  if (!_album) throw MissingReference("album");
  return *_album;
}

// ---- Its data

Task<bool> VSLAlbumCollectionService::Fetch() {
  co_await EndWith(this);
  if (!_featuresToggleService->GetFeatureData("album")) co_return false;  // the toggles may come later
  // The three requests run one after the other and the first failure stops the fetch. Answers
  // stored before that stay stored, but the event isn't started and the collection isn't touched.
  if (auto reply = co_await AskAlbum<VSLPacksDataResponse>({.Path = {"packs"}})) _packsData = std::move(*reply);
  else co_return false;
  if (auto reply = co_await AskAlbum<VSLCardAlbumCollectionState>({.Path = {"state"}})) _featureData = std::move(*reply);
  else co_return false;
  if (_featureData.TimeToEndUtc == DateTime()) co_return false;  // an empty answer
  if (auto reply = co_await AskAlbum<VSLAlbumEconomyState>({.Path = {"economy"}})) _economyData = std::move(*reply);
  else co_return false;

  // The item service gets its own copy; _packsData stays here for GetPackGraphicsData.
  _itemService->OnPacksDataReceived(std::make_shared<VSLPacksDataResponse>(_packsData));
  const auto& art = _economyData.AlbumConfigData.AlbumArtAssetData;
  // On the first fetch there is no collection yet and Album() would throw. The answers then wait
  // in the members until OnContent builds one from them.
  if (_isReady) {
    Album().TakeEconomy(_economyData);
    Album().TakeState(_featureData);
    FetchPendingPacks();
  }
  _event.RunUntil({.bundle_name = art.BundlePath, .bundle_version = art.Version}, _featureData.TimeToEndUtc);
  co_return true;
}

Task<> VSLAlbumCollectionService::OnContent() {
  co_await EndWith(this);
  // While this is false, a Fetch that finishes leaves the old collection alone and just replaces
  // the stored answers, which the constructor below then picks up.
  _isReady = false;
  auto content = co_await _factoryService->RequestJsonAsset<VSLAlbumClientData>(_economyData.AlbumConfigData.AlbumArtAssetData);
  if (!content) co_return;
  const auto others = content->PreDownloadBundles;
  for (const auto& bundle : others) {
    co_await _factoryService->RequestAndCacheAssetBundle(bundle);
  }
  // Read before the content is moved into the collection; afterwards the list of sets could be
  // empty, and the pool of pages with it.
  const auto sets = static_cast<std::int32_t>(content->Sets.size());
  const auto views = content->AlbumPrefabsData;
  _album = std::make_unique<AlbumCollection>(std::move(*content), _economyData, _featureData);
  // There is one page per set, so 12 sets make a pool of 12 pages. The other amounts come with the
  // content, and both kinds of set icon share one amount.
  const std::pair<VSLAssetConfigData, std::int32_t> pools[]{{views.UnpackCardPrefabData, views.CardPoolAmount},
                                                            {views.AlbumSetPageAssetData, sets},
                                                            {views.CardPrefabDataForSetPage, views.CardsSetPageAmount},
                                                            {views.SetIconPrefabData, views.SetIconPoolAmount},
                                                            {views.SetIconNavigationPrefabData, views.SetIconPoolAmount}};
  for (const auto& [view, amount] : pools) {
    co_await _poolService->InitPool(view, amount);
  }
  co_await FetchPendingPacks();
  if (!_event.IsReady()) co_return;  // the album has ended meanwhile
  // Icons are offered and the service becomes ready only after the pools are filled and the
  // pending packs asked for. If the lobby isn't ready yet, there is no greeting here.
  RegisterSelf();
  SetReady();
  if (_isLobbyReady) Greet();
}

void VSLAlbumCollectionService::OnEnded() {
  _isReady = false;
  VSLBottomBarPubSub::RemoveWidgetFromBottomBar(kBottomBarAction);
  // The event can end before any content has loaded, hence the test of _album before Album(). The
  // collection is not destroyed here, so a screen that is still open can go on reading from it.
  if (_album && IsOpen(Album().Content().AlbumPopupData)) ShowInfo("This album is over. The next one is on its way!");
  _pendingPacks.clear();
  _finishedSets.clear();
  _unshownPrizes.clear();
  _isAlbumFinished = _isCelebrating = false;
  UnRegisterSelf();
}

Task<bool> VSLAlbumCollectionService::LearnHowThingsStand() {
  co_await EndWith(this);
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  // Asked for before the wait for the state begins, so the two requests overlap instead of adding
  // up their delays.
  const auto askingForEconomy = AskAlbum<VSLAlbumEconomyState>({.Path = {"economy"}});
  const auto state = co_await AskAlbum<VSLCardAlbumCollectionState>({.Path = {"state"}});
  const auto economy = co_await askingForEconomy;
  // The album may have ended during the waits; answers about it are then dropped.
  if (!_isReady) co_return false;
  // Both answers or neither: taking one alone would mix new and old data in the collection. A
  // failure asks for a fresh fetch and reports false to the caller.
  if (!state || !economy) {
    _event.FetchAgain();
    co_return false;
  }
  Album().TakeEconomy(*economy);
  Album().TakeState(*state);
  co_await FetchPendingPacks();
  co_return true;
}

// ---- Its screen

bool VSLAlbumCollectionService::IsEventTimeEnded() const {
  // The album counts as over in its last second: with 0.8 seconds left this is true, with exactly
  // 1 second still false. Past the end the difference is negative, which is true as well.
  return _event.EndTimeUtc() - ServerTimeService::CurrentServerDateTime() < TimeSpan::FromSeconds(1);
}

void VSLAlbumCollectionService::ShowLobbyIcon() {
  if (IsEventTimeEnded()) return VSLBottomBarPubSub::RemoveWidgetFromBottomBar(kBottomBarAction);
  VSLBottomBarPubSub::UpdateWidgetInBottomBar(kBottomBarAction, Album().HasNews(), _event.SecondsLeft());
  _eventsService->InvokeVSLEvent(VSLOnBaseImpressionEvent(true, "lobby", "album_icon_active", "open"));
}

void VSLAlbumCollectionService::OpenAlbumScreen(const std::string& pageId) {
  const auto& screen = Album().Content().AlbumPopupData;
  // If the screen is already up, it is turned to the page instead of being queued a second time.
  for (const auto& popup : _popupService->ActivePopups()) {
    if (popup->GetPopupID() == screen.PopupID) return popup->OpenToDirectPage(pageId);
  }
  // A copy of the configured popup, so the page and priority set below don't leak into the album's
  // content.
  const auto popup = std::make_shared<VSLBasePopupData>(screen);
  popup->ToDirectPageID = pageId;
  popup->UserAction = popup->CanBeShownWithOldDialogs = pageId != VSLAlbumPopupPages::ALBUM_COMPLETE;  // a tap opens it under a notice, too
  popup->DisplayPriority = _popupService->GetCategoryPriority(VSLPopupPriorityCategory::Album);
  _popupService->AddPopupToDisplayQueue(popup);
}

const VSLFtueStepsConfig* VSLAlbumCollectionService::AlbumFtueStepsConfig() const {
  std::int32_t steps = 0;
  // Done means four recorded steps or more; a player who stopped after three still gets the
  // tutorial. The pointer returned leads into the collection's content, so don't keep it beyond
  // the next OnContent, which replaces the collection.
  const bool isDone = VSLFtueStateManager::GetFtueStateByFeature(kAlbumTutorial, steps) && steps >= 4;
  const auto& tutorials = Album().Content().FtuesStepsConfigs;
  const auto tutorial = tutorials.find(kAlbumTutorial);
  return isDone || tutorial == tutorials.end() ? nullptr : &tutorial->second;
}

const VSLFtueStepsConfig* VSLAlbumCollectionService::DuplicateStoreStepsConfig() const {
  std::int32_t steps = 0;
  const auto& tutorials = Album().Content().FtuesStepsConfigs;
  const auto tutorial = tutorials.find(kStoreTutorial);
  // Unlike the album's tutorial, any recorded state counts as done here, whatever the number of
  // steps.
  const bool isDone = VSLFtueStateManager::GetFtueStateByFeature(kStoreTutorial, steps);
  return isDone || tutorial == tutorials.end() ? nullptr : &tutorial->second;
}

// ---- Icons of packs

const VSLPackGraphicsData* VSLAlbumCollectionService::GetPackGraphicsData(const std::string& packId) const {
  // The result points into _packsData and goes stale when the next Fetch replaces it. An unknown
  // pack gives null.
  const auto pack = std::ranges::find(_packsData.PacksGraphics, packId, &VSLPackGraphicsResponse::PackId);
  return pack == _packsData.PacksGraphics.end() ? nullptr : &pack->Graphics;
}

std::shared_ptr<VSLAssetConfigData> VSLAlbumCollectionService::ProvideIconConfig(const VSLItemBaseData& item) const {
  const auto* pack = item.GetExtraData<VSLItemIdExtraData>();
  // An item without a pack id and a pack without graphics end the same way: an error in the log
  // and null, which ProvideIcon turns into an empty sprite reference.
  const auto* graphics = pack ? GetPackGraphicsData(pack->ItemID) : nullptr;
  if (graphics) return graphics->RewardsGraphics;
  VSLLogger::LogError("ProvideIconConfig pack (" + (pack ? pack->ItemID : "") + ") not found");
  return nullptr;
}

Task<Ref<Sprite>> VSLAlbumCollectionService::ProvideIcon(VSLItemBaseData item) {
  const auto icon = ProvideIconConfig(item);
  if (!icon) co_return Ref<Sprite>();
  co_return co_await _factoryService->RequestSpriteLoadFromAtlas(*icon);
}

const std::set<VSLItemType>& VSLAlbumCollectionService::ItemType() const {
  // Static because the caller gets a reference, which must outlive this call.
  static const std::set types{VSLItemType::AlbumPack};
  return types;
}

}  // namespace Vostrel
