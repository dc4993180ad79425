/*
 * Keeps the player's banners, from the list that the server sends to the icons and popups that
 * appear. Each new list replaces the old one, starts a countdown for every banner with time left,
 * puts sales and coupons into the store and sets off the missing downloads. A banner can be shown
 * once its pictures are loaded, its cashier is valid, its time is running and, for some types, the
 * store is ready. Showing is tried again whenever one of these may have changed, so they can come
 * true in any order. Expiry, refresh and log-out remove single banners through
 * RemoveAndClearBannerInfo.
 */
#include "Features/Banners/VSLBannersService.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Lobby/LobbyIconOrderManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Base/VSLTimeManager.h"
#include "Core/Content/DravikStorageUtils.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Helpers/Joined.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Format.h"
#include "Features/Banners/BannerPictures.h"
#include "Features/Banners/VSLBannerIcon.h"
#include "Features/Store/StoreManager.h"

namespace Vostrel {
namespace {

using enum VSLBannerType;

// The age up to which TryRequestBanners is content with the list it has. With a list received at
// 100, a try at 130 sends nothing and one at 131 sends a request. RequestBanners takes no notice
// of it.
constexpr double kFreshForSeconds = 30;
const std::string kIcons = "Prefabs/events/";

// The name of a banner's countdown and icons.
std::string NameOf(const VSLBannerInfo& banner) { return "banner_" + std::to_string(banner.id); }

// These two types own a cashier in the store, which is set when the banner is taken in and removed
// when it goes.
bool IsOfStore(VSLBannerType type) { return type == Sale || type == Coupon; }
// Valid for sales and coupons alone: any other type would come out as COUPON, so callers ask
// IsOfStore first.
StoreCashierState CashierStateOf(VSLBannerType type) { return type == Sale ? StoreCashierState::SALE : StoreCashierState::COUPON; }

// CanBeShown holds these types back until the store controller is initialized; the others don't
// depend on it.
bool NeedsStore(VSLBannerType type) { return IsOfStore(type) || type == Purchase || type == RollingOffer || type == DynamicBanner; }

// Matching is exact, and a text that isn't in the table, the empty one included, gives None
// instead of an error.
VSLBannerType TypeOf(const std::string& text) {
  static const std::map<std::string_view, VSLBannerType> types{{"info", Info},
                                                               {"sale", Sale},
                                                               {"reward", Reward},
                                                               {"link", Link},
                                                               {"purchase", Purchase},
                                                               {"coupon", Coupon},
                                                               {"action", Action},
                                                               {"rolling_offer", RollingOffer},
                                                               {"dynamic_banner", DynamicBanner}};
  const auto found = types.find(text);
  return found == types.end() ? None : found->second;
}

// "all" passes both IsForLobby and IsForTable below, while an unlisted text gives None and passes
// neither.
VSLBannerLocation LocationOf(const std::string& text) {
  using enum VSLBannerLocation;
  return text == "lobby" ? Lobby : text == "game" ? Game : text == "all" ? All : VSLBannerLocation::None;
}

bool IsForLobby(const VSLBannerInfo& banner) {
  return banner.banner_location == VSLBannerLocation::Lobby || banner.banner_location == VSLBannerLocation::All;
}
bool IsForTable(const VSLBannerInfo& banner) {
  return banner.banner_location == VSLBannerLocation::Game || banner.banner_location == VSLBannerLocation::All;
}

}  // namespace

void VSLBannersService::Describe(Description<VSLBannersService>& d) {
  using T = VSLBannersService;
  d.Base<VSLBaseService>().Implements<IVSLBannersService>();
  d.Injected<&T::_purchaseService, &T::_popupService, &T::_eventsService, &T::_itemsService>();
}

void VSLBannersService::Start() {
  // Emptied before the listeners are in place, so that no download started by one of them can lose
  // its files to this.
  DravikStorageUtils::ClearDirectory(BannerPictures::Folder());
  AddListeners();
  OnInitComplete();
}

void VSLBannersService::AddListeners() {
  // Banners that need the store are passed over until this moment, so the whole list is gone
  // through once more.
  _purchaseService->OnStoreControllerInitialized().AddOnce(this, &VSLBannersService::ShowBanners);
  // OnEnterLobby makes the icon holder and clears _lobbyReady, so it has to run before
  // OnLobbyReady sets the flag. The other way round, the lobby would stay without banners until
  // the next ready event.
  _eventsService->AddEventListener<VSLOnLobbyIconOrderReadyEvent>(this, &VSLBannersService::OnEnterLobby);
  _eventsService->AddEventListener<VSLOnLobbyReadyEvent>(this, &VSLBannersService::OnLobbyReady);
  _eventsService->AddEventListener<VSLOnUserLogOutEvent>(this, &VSLBannersService::Forget);
  _eventsService->AddEventListener(this, &VSLBannersService::OnScreenChanged);
  _eventsService->AddEventListener(this, &VSLBannersService::OnTableUpdate);
}

// ---- The list

IVSLBannersService::Banner VSLBannersService::GetBannerInfo(std::int32_t id) const {
  // Null means that the id is not, or no longer, in the list. Callbacks and downloads rely on this
  // to notice that their banner has gone.
  const auto found = std::ranges::find_if(_banners, [id](const Banner& banner) { return banner->id == id; });
  return found == _banners.end() ? nullptr : *found;
}

bool VSLBannersService::HasActionBannerOfType(std::string_view action) const {
  return std::ranges::any_of(_banners, [action](const Banner& banner) {
    return banner->banner_type == Action && banner->extra && banner->extra->action_type == action;
  });
}

void VSLBannersService::RequestBanners() { AppManager::Instance()->Send(VSLNetworkEnum::GET_BANNERS); }

void VSLBannersService::TryRequestBanners() {
  if (Clock::Time() - _lastTimeBannersUpdated > kFreshForSeconds) RequestBanners();
}

void VSLBannersService::OnGotBannersData(std::vector<Banner> banners) {
  _lastTimeBannersUpdated = Clock::Time();
  std::erase(banners, nullptr);
  // The new list is in place before the old one is wound up, so GetBannerInfo below already
  // answers for the new one.
  const auto old = std::exchange(_banners, std::move(banners));
  // Timers are named after the id, so an old one has to stop before Take starts another under the
  // same name.
  for (const auto& banner : old) VSLTimeManager::Instance()->StopTimer(NameOf(*banner));
  // What has ended leaves the store first, as another sale or coupon may take its place.
  for (const auto& banner : old) {
    // If sales 1 and 2 were listed and now 2 and 3 are, only sale 1 loses its cashier here.
    if (IsOfStore(banner->banner_type) && !GetBannerInfo(banner->id)) {
      StoreManager::Instance()->RemoveCashier(banner->cashier.key, CashierStateOf(banner->banner_type));
    }
  }
  for (const auto& banner : _banners) {
    if (banner->expire > 0) Take(*banner);
  }
  OnBannersUpdateRecieved.SafeInvoke();
  // Pictures already loaded for an id that is still listed are kept, so ShowBanners can show that
  // banner at once. A new banner has to wait for its download.
  CheckBannersAssets();
  ShowBanners();

  // Ids 4 and 7 are logged as "[4,7]", and an empty list as an empty text without brackets.
  const auto ids = Joined(_banners, ",", [](const Banner& banner) { return banner->id; });
  AnalyticsManager::LogTexts(VSLEventNames::banner_client_receipt, {{VSLDataKey::banner_id, ids.empty() ? "" : "[" + ids + "]"}});
}

// Banners whose time was over before they came have no type, and never show.
void VSLBannersService::Take(VSLBannerInfo& banner) {
  banner.banner_location = LocationOf(banner.location);
  banner.banner_type = TypeOf(banner.type);
  if (banner.banner_type == RollingOffer || banner.banner_type == DynamicBanner) {
    // CanBeShown turns a banner down while this is false. For the other types the value stays as
    // it came.
    banner.isCashierValid = banner.FirstCashier() != nullptr;
    if (!banner.isCashierValid) {
      VSLLogger::LogError(Format("cashier not valid banner {0} {1} {2}", banner.type, banner.path, banner.id));
    }
  }
  if (banner.lobby_auto_open) {
    // Banners that open by themselves are ranked by their order; the rest keep the priority they
    // came with.
    banner.priority = banner.order;
    // The popup service learns of the priority now, though the pictures may arrive much later. A
    // banner that has to wait for another lobby is registered by TryShowBannerAndIcon instead,
    // when its turn comes.
    if (!WaitsForAnotherLobby(banner)) _popupService->RegisterAutoOpenPriority(banner.priority);
  }
  if (IsOfStore(banner.banner_type)) {
    StoreManager::Instance()->SetNewCashier(banner.cashier, CashierStateOf(banner.banner_type));
  }
  VSLTimeManager::OnUpdateTimer count;
  // The callbacks hold the id and not the banner, because a new list can bring another object
  // under the same id. Each tick writes the time left into the one that is listed then.
  count.Add(this, [this, id = banner.id](const std::string&, std::int64_t left) {
    if (const auto one = GetBannerInfo(id)) one->expire = left;
  });
  VSLTimeManager::OnExpireTimer end;
  end.Add(this, [this, id = banner.id](const std::string&) {
    // Zeroed before the removal, so that whoever still holds the banner sees that its time is
    // over.
    if (const auto one = GetBannerInfo(id)) one->expire = 0;
    RemoveAndClearBannerInfo(GetBannerInfo(id));
  });
  VSLTimeManager::Instance()->StartTimer(banner.expire, NameOf(banner), count, end);
}

void VSLBannersService::SortByPriority() {
  // The highest priority comes first, which FindTriggered and UpdateTableIcon depend on, as they
  // take the first match. The sort is stable, so banners of equal priority stay in the order they
  // had.
  std::ranges::stable_sort(_banners, std::greater(), [](const Banner& banner) { return banner->priority; });
}

// In the first lobby after the start, only banners with `show_at_launch` open by themselves.
bool VSLBannersService::WaitsForAnotherLobby(const VSLBannerInfo& banner) const {
  const auto lobby = Models().lobbyData;
  // Without lobby data, no banner is held back.
  return lobby && lobby->firstTimeInLobby && !banner.show_at_launch;
}

void VSLBannersService::RemoveAndClearBannerInfo(const Banner& banner) {
  // The expiry callback passes on the result of a lookup, which can be null.
  if (!banner) return;
  CloseLobbyIconRequest.SafeInvoke(banner->id);
  CloseTableIconRequest.SafeInvoke(banner->id);
  VSLTimeManager::Instance()->StopTimer(NameOf(*banner));
  // The argument must not refer to an element of _banners itself, as it is read again after this
  // erase. Callers that go through the list loop over a copy.
  std::erase_if(_banners, [id = banner->id](const Banner& one) { return one->id == id; });
  if (IsOfStore(banner->banner_type)) {
    StoreManager::Instance()->RemoveCashier(banner->cashier.key, CashierStateOf(banner->banner_type));
  }
}

void VSLBannersService::RefreshBannerInfoData(const std::vector<std::int32_t>& ids) {
  const auto before = _banners;
  for (const auto& banner : before) {
    if (std::ranges::find(ids, banner->id) == ids.end()) RemoveAndClearBannerInfo(banner);
  }
  // Asks for a new list if anything was removed or an id is unknown here. With banners 1 and 2,
  // the ids 1, 2, 3 remove nothing, but 2 differs from 3, so a request goes out; the ids 1, 2 send
  // none.
  if (_banners.size() != before.size() || _banners.size() != ids.size()) RequestBanners();
  OnBannersRefreshed.SafeInvoke();
  // The banner at the table may be among those removed, and the next one then takes its place.
  UpdateTableIcon();
}

void VSLBannersService::OnGotBannerViewResponse(const VSLBannerViewResponse& response) {
  if (const auto banner = GetBannerInfo(response.banner_id)) banner->lobby_auto_open = response.auto_open;
}

void VSLBannersService::Forget() {
  const auto all = _banners;
  for (const auto& banner : all) RemoveAndClearBannerInfo(banner);
  // A download still under way finds its entry gone and ends without showing anything.
  _pictures.clear();
  _bannersAutoOpenedThisSession.clear();
  _lastTimeBannersUpdated = -1e9;
}

// ---- Pictures

std::shared_ptr<const VSLBannerAssetsInfo> VSLBannersService::GetBannerAssetsInfoById(std::int32_t id) const {
  const auto found = _pictures.find(id);
  return found == _pictures.end() ? nullptr : found->second;
}

void VSLBannersService::CheckBannersAssets() {
  // A banner that has left the list keeps its pictures while its popup is open.
  std::erase_if(_pictures, [this](const auto& one) { return !GetBannerInfo(one.first) && !_shownBanners.contains(one.first); });
  for (const auto& banner : _banners) {
    // Some banners only change the store.
    const bool isTriggered = banner->extra && !banner->extra->custom_trigger.empty();
    if (banner->banner_location == VSLBannerLocation::None && !banner->lobby_auto_open && !isTriggered) continue;
    auto& pictures = _pictures[banner->id];
    if (!pictures) pictures = std::make_shared<VSLBannerAssetsInfo>();
    // isLoaded stays false after a failed download, so the next list tries again. Downloads still
    // running are sorted out by _downloading.
    if (!pictures->isLoaded && BannerPictures::AreNamed(*banner)) DownloadBannerAssets(banner);
  }
}

Task<> VSLBannersService::DownloadBannerAssets(Banner banner) {
  // The id is already in the set while a download for it runs, and a second one ends here.
  if (!_downloading.insert(banner->id).second) co_return;
  co_await EndWith(this);
  // A shared copy, so the pictures stay alive through the wait even if the entry is erased from
  // the map.
  const auto pictures = _pictures[banner->id];
  co_await BannerPictures::Fetch(banner, pictures);
  // Comes before the early returns below, or the id would stay marked and could not be downloaded
  // again.
  _downloading.erase(banner->id);
  // The list may have changed meanwhile.
  const auto current = GetBannerInfo(banner->id);
  // Comparing the pointers matters as well as the id: after a log-out and a new list, the same id
  // can have a fresh entry, and these pictures don't belong to it.
  if (!current || GetBannerAssetsInfoById(banner->id) != pictures) co_return;
  pictures->isLoaded = BannerPictures::AreEnough(*current, *pictures);
  if (!pictures->isLoaded) {
    VSLLogger::LogError(Format("Banner {0} {1} can not be shown. Missing assets.", current->type, current->path));
    co_return;
  }
  // ShowBanners passed this banner over while its pictures were missing, so it gets its turn here.
  if (_lobbyReady) TryShowBannerAndIcon(current);
  UpdateTableIcon();
  if (current->extra) BannerPictures::FetchBundles(current->extra->next_bundles);
}

// ---- Showing

bool VSLBannersService::CanBeShown(const VSLBannerInfo& banner) const {
  // Tells whether the banner is ready, not whether it may appear here and now: location,
  // auto-opening and blocked popups are left to the callers.
  const auto pictures = GetBannerAssetsInfoById(banner.id);
  return pictures && pictures->isLoaded && banner.isCashierValid && banner.expire > 0 &&
         (!NeedsStore(banner.banner_type) || _purchaseService->IsStoreControllerInitialized());
}

void VSLBannersService::ShowBanners() {
  // Sorting comes first because UpdateTableIcon picks the first banner that fits. The table
  // doesn't depend on the lobby, so its icon is updated before the return below.
  SortByPriority();
  UpdateTableIcon();
  if (!_lobbyReady) return;
  // A copy keeps the loop valid if showing a banner changes the list.
  const auto all = _banners;
  for (const auto& banner : all) TryShowBannerAndIcon(banner);
}

void VSLBannersService::TryShowBannerAndIcon(const Banner& banner) {
  if (!CanBeShown(*banner)) return;
  // Icons are looked up by name, so repeated calls add no second one for the same banner.
  if (IsForLobby(*banner) && _lobbyIconHolder && !_lobbyIconHolder->Find(NameOf(*banner))) {
    CreateIcon(*banner, _lobbyIconHolder.Get(), VSLBannerIconLocation::lobby, ++_iconsCount);
    // The icons keep the list's order, in whatever order their pictures arrive.
    for (const auto& one : _banners) {
      // Moving each icon to the end in list order leaves them all in that order. With the list A,
      // B, C and the icons C, A, moving A gives C, A and moving C then gives A, C.
      if (auto* icon = _lobbyIconHolder->Find(NameOf(*one))) icon->SetAsLastSibling();
    }
  }
  // Checked after the icon is made, since a banner that may not open by itself still gets its
  // icon.
  if (!banner->lobby_auto_open || _popupService->IsBlocked(banner->priority) || WaitsForAnotherLobby(*banner) ||
      _bannersAutoOpenedThisSession.contains(banner->id)) {
    return;
  }
  _popupService->RegisterAutoOpenPriority(banner->priority);
  ShowBannerPopup(banner, {.isAutomatic = true, .isLimited = true});
}

void VSLBannersService::OnIconButtonClick(const Banner& banner) {
  // The popup of an earlier press may still be loading.
  if (const auto before = _askedFor.lock(); before || !banner || _shownBanners.contains(banner->id)) return;
  ShowBannerPopup(banner, {});
}

IVSLBannersService::Banner VSLBannersService::FindTriggered(std::string_view trigger) const {
  const auto found =
      std::ranges::find_if(_banners, [&](const Banner& banner) { return banner->extra && banner->extra->custom_trigger == trigger; });
  // The first banner with the trigger decides: if it isn't ready the result is null, even if a
  // later one with the same trigger is.
  return found == _banners.end() || !CanBeShown(**found) ? nullptr : *found;
}

void VSLBannersService::ShowTriggered(std::string_view trigger) {
  const auto banner = FindTriggered(trigger);
  // Neither the rule of the first lobby nor the record of banners already opened is consulted for
  // triggers.
  if (!banner || !banner->lobby_auto_open || _popupService->IsBlocked(banner->priority)) return;
  ShowBannerPopup(banner, {.isAutomatic = true});
}

// ---- Icons

Ref<Node> VSLBannersService::CreateIcon(const VSLBannerInfo& banner, Node* parent, VSLBannerIconLocation location, std::int32_t index) {
  const auto* original = Assets::Load<Node>(kIcons + "BannerIcon");
  if (!original) return {};
  Node& icon = original->Copy(parent);
  // TryShowBannerAndIcon searches the holder for this name, so it has to come from NameOf.
  icon.name = NameOf(banner);
  icon.Get<VSLBannerIcon>()->Init({.BannerId = banner.id, .Location = location, .IconIndex = index});
  return &icon;
}

void VSLBannersService::RequestElevatroBannerIcon(Node& parent) {
  if (const auto banner = FindTriggered("elevator")) {
    CreateIcon(*banner, &parent, VSLBannerIconLocation::elevator);
  }
}

void VSLBannersService::UpdateTableIcon() {
  if (!_isAtTable) return;
  const auto found = std::ranges::find_if(_banners, [this](const Banner& banner) {
    return IsForTable(*banner) && !banner->activated && (!_isPrivateTable || banner->show_in_private) && CanBeShown(*banner);
  });
  // Runs with every table update, so an icon that is still the right one is left alone instead of
  // being closed and built again.
  if (_tableIcon && found != _banners.end() && (*found)->id == _tableIconId) return;
  // The old icon is closed by its id, so this has to happen before _tableIconId changes.
  if (_tableIcon) CloseTableIconRequest.SafeInvoke(_tableIconId);
  _tableIcon = nullptr;
  if (found == _banners.end()) return;
  _tableIconId = (*found)->id;
  _tableIcon = CreateIcon(**found, nullptr, VSLBannerIconLocation::table);
  if (_tableIcon) ShowTableIcon(*_tableIcon);
}

void VSLBannersService::OnTableUpdate(const VSLOnGameUpdateEvent& event) {
  _isAtTable = true;
  _isPrivateTable = event.IsPrivateTable;
  UpdateTableIcon();
}

// ---- The lobby

void VSLBannersService::OnEnterLobby() {
  _lobbyReady = false;
  // The new holder is empty, so numbering begins again; the first icon gets index 1.
  _iconsCount = 0;
  _lobbyIconHolder = &Assets::Load<Node>(kIcons + "LobbyIcons")->Copy();
  LobbyIconOrderManager::Instance()->AddIcon(*_lobbyIconHolder);
}

void VSLBannersService::OnLobbyReady() {
  _lobbyReady = true;
  // What is ready shows at once. If the list is too old, the answer to the request goes through
  // ShowBanners again.
  ShowBanners();
  TryRequestBanners();
}

void VSLBannersService::OnScreenChanged(const VSLOnScreenChangedEvent& event) {
  if (event.CurrentScreen == VSLScreensEnum::LOBBY) return;
  // Downloads that end on another screen then no longer open popups or add lobby icons.
  _lobbyReady = false;
  _bannersAutoOpenedThisSession.clear();
}

}  // namespace Vostrel
