/*
 * Keeps the player's building progress and moves it forward through the server. A login fills the
 * model and starts loading content, and the book opens only once the loaded chapter is there. A
 * build is one request; its answer, or the balances when the answer was lost, decides whether
 * MoveOn replaces the stats. Logins, balance pushes, dialog requests and taps reach the single
 * manager through the handlers registered near the top. A login can replace or remove the model
 * during a wait, so code that needs the model after one asks Model() again.
 */
#include "Features/Builder/BuilderManager.h"

#include "App/AppManager.h"
#include "App/Boot/GeoManager.h"
#include "App/Content/DownloadManager.h"
#include "App/Dialogs/DialogTemplates.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/DiamondsDialogInput.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Dialogs/InfoToaster.h"
#include "App/Lobby/LobbyActions.h"
#include "App/Screens/Loading.h"
#include "App/Session/LoginPart.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Server/ServerPush.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Core/Tutorials/VSLFtueStateManager.h"
#include "Features/Banners/BannerAction.h"
#include "Features/Lobby/VisualIndicatorService.h"
#include "Features/Table/Panels/TableGifts.h"
#include "Features/Table/TableConnection.h"

namespace Vostrel {
namespace {

constexpr std::int32_t NOT_ENOUGH_DIAMONDS_RESPONSE_ERROR_CODE = 800, kTutorialSeen = 1;
// All three are seconds. The first two are measured on the real clock, and the last is the pause
// before old places are unloaded.
constexpr double kLongestForBook = 10, kLongestForBalances = 15, kFadeAway = 2;
const std::string kBundle = "builder_basic";

// The templates live in the definitions, so this finds nothing until LoadContent has succeeded
// once. ShowArenaBook therefore loads first and shows the dialog afterwards.
Node* FetchDialog(VSLDialogsEnum type, Node& parent) {
  const auto definitions = BuilderManager::Instance()->Definitions();
  const Ref<Node> dialog = definitions && definitions->Dialogs.contains(type) ? definitions->Dialogs.at(type) : nullptr;
  if (!dialog) {
    VSLLogger::LogException(Format("Trying to fetch {0} dialog before main bundle was loaded", EnumName(type)));
    return nullptr;
  }
  dialog->SetActive(false);  // so that the copy wakes only when it is shown
  return &dialog->Copy(&parent);
}

void OpenBook() { BuilderManager::Instance()->ShowArenaBook(); }

// Returns a copy, so that a snapshot taken before a build stays as it was. Zero amounts are
// dropped because a currency may be listed with 0 or not at all: {A: 5, B: 0} and {A: 5} must
// compare equal in FindOutWhetherBuilt.
VSLCurrenciesModel Balances() {
  const auto* all = VSLCurrenciesService::Instance()->TryGetAllCurrenciesAmounts();
  auto balances = all ? *all : VSLCurrenciesModel();
  std::erase_if(balances, [](const auto& one) { return one.second == 0; });
  return balances;
}

// Failed updates aren't counted, since a higher count is what FindOutWhetherBuilt takes as proof
// of fresh balances.
void OnBalanceUpdate(const VSLBaseResponse& response) {
  if (!response.IsError()) BuilderManager::Instance()->OnBalancesTold();
}

// None of these five objects is used by name below. They exist to tie a push, the login record,
// the dialogs, a lobby button and a banner to the functions above.
const ServerPushes pushes{{"balance_update", Push<OnBalanceUpdate>}};
const LoginPart<BuilderResponse> part{"builder", [](const BuilderResponse& response) { BuilderManager::Instance()->OnLogin(response); }};
const DialogSource dialogs{{VSLDialogsEnum::arena_book, &FetchDialog},
                           {VSLDialogsEnum::completed_chapter, &FetchDialog},
                           {VSLDialogsEnum::completed_arena, &FetchDialog}};
const LobbyActions actions{{VSLBottomBarButtonActionType::OpenCitiesBook, &OpenBook}};
const BannerAction banner{VSLBannerActions::OPEN_ARENA_BOOK, [](const VSLBannerInfo&) { OpenBook(); }};

}  // namespace

void BuilderManager::OnLogin(const BuilderResponse& response) {
  // Model and content are cleared first, so that nothing of an earlier login is left when Changed
  // tells the listeners.
  _model.reset();
  _chapter = nullptr;
  _player = Models().PlayerId();
  if (response.is_active) _model.emplace(response);
  // A book whose stats fit no chapter is dropped here, and MoveOn does the same. So whenever
  // Model() isn't null, its GetChapter() isn't null either, and the code below dereferences it
  // without asking.
  if (_model && !_model->GetChapter()) _model.reset();
  Changed.SafeInvoke();
  LoadContent();  // so that the place is there when the lobby opens
}

// The id is compared on each call, so a model left from another player counts as none until
// OnLogin has run for the new one.
const BuilderModel* BuilderManager::Model() const { return _model && _player == Models().PlayerId() ? &*_model : nullptr; }

// ---- Content

Task<bool> BuilderManager::LoadContent() {
  if (!Model()) co_return false;
  const auto downloads = DownloadManager::Instance();
  // A copy, because the model and its chapters may be replaced during the waits below.
  const ChapterModel chapter = *Model()->GetChapter();
  const auto loadingMain = downloads->RequestAssetBundle(kBundle, -1);
  const auto loadingPlace = downloads->RequestAssetBundle(chapter.Data.bundle_name, chapter.Data.bundle_version);
  // Both bundles were requested before this first wait, so the second request doesn't have to wait
  // for the first one's result.
  const auto main = co_await loadingMain, place = co_await loadingPlace;
  if (!main || !place) co_return false;
  const auto definitions = main->LoadAsync<BuilderDefinitions>("BuilderDefinitions");
  const auto pictures = place->LoadAsync<ChapterDefinitions>("ChapterDefinitions");
  const auto loadedDefinitions = co_await definitions;
  const auto loadedPictures = co_await pictures;
  // The player may have moved on meanwhile. If this load began for chapter 4 and he now builds
  // chapter 5, its result is dropped and _chapter stays untouched.
  if (!Model() || Model()->GetChapter()->Number != chapter.Number) co_return false;
  _definitions = loadedDefinitions;
  const bool isNew = _chapter != loadedPictures;
  _chapter = loadedPictures;
  // Erasing before appending keeps each bundle in the list once and puts the current place last,
  // which ForgetFinishedPlaces relies on.
  std::erase(_places, place);
  _places.push_back(place);
  // Fetched ahead, so that the next place is on the device when this one is done.
  if (const auto* next = Model()->GetChapter(1)) {
    downloads->FetchAssetBundle(next->Data.bundle_name, next->Data.bundle_version);
  }
  // The book can't be shown without its definitions, so _chapter is set only if both are there.
  // Others can then ask for _chapter alone.
  if (!_definitions) _chapter = nullptr;
  if (_chapter && isNew) Changed.SafeInvoke();
  co_return bool(_chapter);
}

Task<> BuilderManager::ForgetFinishedPlaces() {
  const Ref self(this);
  co_await Seconds(kFadeAway);
  // Unloads from the front and spares the last entry, the current place: of [1, 2, 3] only 3
  // stays. `self` is asked first because the manager may be gone after the wait.
  while (self && _places.size() > 1) {
    DownloadManager::Instance()->UnloadBundleInNextFrame(_places.front(), true);
    _places.erase(_places.begin());
  }
}

Task<Ref<Sprite>> BuilderManager::LoadPreview(ChapterModel chapter) {
  if (!Model() || chapter.Arena >= Model()->Arenas().size()) co_return nullptr;
  const auto& arena = Model()->Arenas()[chapter.Arena];
  const auto bundle = co_await DownloadManager::Instance()->RequestAssetBundle(arena.arena_book_preview_bundle_name,
                                                                               arena.arena_book_preview_bundle_version);
  const auto* images = bundle ? bundle->Load<ArenaPreviewImages>("ArenaPreviewImages") : nullptr;
  if (!images) co_return nullptr;
  // Only a completed chapter gets its finished picture. One in progress is shown empty, like a
  // locked one.
  const bool isBuilt = chapter.State == ChapterState::completed;
  const auto& pictures = isBuilt ? images->CompletedPreviewImages : images->EmptyPreviewImages;
  const auto found = pictures.find(chapter.Data.name);
  co_return found == pictures.end() ? nullptr : found->second;
}

// ---- Building

Task<> BuilderManager::ShowArenaBook() {
  if (!Model()) co_return;
  if (!_chapter) {
    // The cover lasts until the end of this block, so it is gone before the dialog or the error
    // appears.
    const Loading cover;
    // Polled instead of awaited, so that a slow download holds the player for ten seconds at most.
    const auto loading = LoadContent();
    const double latest = Clock::RealTime() + kLongestForBook;
    while (!loading.IsDone() && Clock::RealTime() < latest) co_await NextFrame();
  }
  if (!Model()) co_return;
  if (_chapter) DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::arena_book);
  else ShowError({"These places can't be reached right now. Please try again in a moment."});
}

Task<std::optional<BuilderManager::Built>> BuilderManager::Build(ItemData item) {
  // Taken before the request goes out, because after a lost answer it is the only record of what
  // he had.
  const auto before = Balances();
  const auto player = Models().playerModel;
  const auto level = std::to_string(player ? player->playerLevel : 0);
  const auto answer = co_await Ask<BuilderBuildResponse>(
      "builder_build", {{"item", Boxed(item.name)}, {"country", Boxed(GeoManager::Instance()->countryCode)}, {"level", Boxed(level)}});
  if (!Model()) co_return std::nullopt;
  // Without a reply the server may or may not have built, so the balances have to tell. Offline is
  // the exception and is handled as a refusal below.
  if (!answer.reply && answer.error.ErrorCode != VSLServerMessageError::Offline) co_return co_await FindOutWhetherBuilt(item, before);
  if (!answer) {
    OnRefused(answer.error);
    co_return std::nullopt;
  }
  if (answer->buildable_items_count == 0) {
    VisualIndicatorService::Instance()->OnNotificationAcknowledged(VisualIndicatorType::buildable_items);
  }
  // The model moves before the caller gets its result, so whoever awaits Build already finds the
  // new state in Model().
  MoveOn(answer->next_state);
  co_return Built{answer->reward};
}

// After a lost answer. Only a login tells how far the player has built, but his balances tell whether he has paid.
Task<std::optional<BuilderManager::Built>> BuilderManager::FindOutWhetherBuilt(ItemData item, VSLCurrenciesModel before) {
  const Ref self(this);
  const auto asker = _player;
  co_await Connected();
  if (!self) co_return std::nullopt;
  // Remembered before the request is sent, so that a push arriving at once still counts as new.
  const auto told = _balancesTold;
  const double latest = Clock::RealTime() + kLongestForBalances;
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  co_await Until([&] { return !self || _balancesTold != told || Clock::RealTime() > latest; });
  // Another player may have logged in during the waits; the balances would then be his and prove
  // nothing about this item.
  if (!self || !Model() || _player != asker) co_return std::nullopt;

  auto now = Balances();
  // Must come before the next statement: reading now[...] adds a zero entry for a currency that is
  // all spent, and the maps would then differ for that reason alone.
  const bool isUnchanged = now == before;
  // A chapter's reward, which the client doesn't know, may hide the price of its last item: then it can't be told.
  const bool isPaid = item.Cost() > 0 && now[item.price.type] == before[item.price.type] - item.Cost();
  // With 500 before, a price of 200 and 300 now, the item was paid, so the model takes the step
  // that the server's answer would have brought.
  if (isPaid) {
    MoveOn(_model->StatsAfter(item.name));
    co_return Built{.isInBalances = true};
  }
  // Needs a fresh push as well as equal balances, since after a timeout they may simply be old. A
  // free item never changes them, so for it nothing can be concluded.
  const bool isUnpaid = _balancesTold != told && isUnchanged && item.Cost() > 0;
  ShowError({isUnpaid ? "Nothing was built, and nothing was paid. Please try again."
                      : "No answer came. If it was built, you will see it with your next item or your next start of the game."});
  co_return std::nullopt;
}

void BuilderManager::MoveOn(BuilderUserStats stats) {
  // Number, arena and completion are read before the update, which rebuilds the chapters.
  const auto number = _model->GetChapter()->Number;
  const auto arena = _model->GetChapter()->Arena;
  const bool wasOver = _model->HasCompletedAllArenas();
  _model->UpdateUserStats(std::move(stats));
  if (!_model->GetChapter()) {  // the server's book has grown since the login
    _model.reset();
    ShowInfo("It is built! The next places come with your next start of the game.");
  }
  if (!_model || _model->GetChapter()->Number != number) _chapter = nullptr;  // the next place's content isn't loaded yet
  // Completing the very last arena leaves the current chapter in that same arena, so the arena
  // index alone would miss it; the change of HasCompletedAllArenas catches it.
  const bool isNewArena = _model && (_model->GetChapter()->Arena != arena || _model->HasCompletedAllArenas() != wasOver);
  if (isNewArena) {  // it may open tables, gifts and spins
    TableConnection::Instance()->UpdateActiveTables();
    TableGifts::RequestGifts();
  }
}

void BuilderManager::OnRefused(const VSLServerMessageError& error) const {
  // A lack of diamonds gets its own dialog; other refusals show the server's message.
  if (error.ErrorCode == NOT_ENOUGH_DIAMONDS_RESPONSE_ERROR_CODE) {
    const std::string header = _definitions ? _definitions->NotEnoughDiamondHeaderText : "";
    DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::diamond_popup, Boxed(DiamondsDialogInput{header, "arena_book"}));
    return;
  }
  VSLLogger::LogWarning(Format("The build was refused: {0} ({1})", error.Message, error.ErrorCode));
  ShowError({error.Message});
}

// ---- The tutorial

bool BuilderManager::ShouldShowFtue() const {
  // Model() comes first because the last condition dereferences its chapter. Once everything is
  // built, no item is purchasable and the tutorial stays away.
  return Model() && !VSLFtueStateManager::HasFlag(std::string(BUILDER_FEATURE_NAME), kTutorialSeen) &&
         Model()->GetChapter()->GetCurrentPurchasableItemsCount() > 0;
}

void BuilderManager::FinishFtue() { VSLFtueStateManager::RequestFTUEStateUpdate(std::string(BUILDER_FEATURE_NAME), kTutorialSeen); }

}  // namespace Vostrel
