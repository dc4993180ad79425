#pragma once

#include "Core/Data/VSLItemIDAmountPair.h"
#include "Core/Items/VSLItemBaseData.h"
#include "Core/Items/VSLPacksDataResponse.h"
#include "Core/Motion/VSLFillTweenBase.h"
#include "Core/Popups/VSLBasePopupData.h"
#include "Core/Tutorials/VSLFtueSequencerComponent.h"
#include "Core/Views/VSLGeneralPanelInfoData.h"
#include "Engine/Data/DateTime.h"

namespace Vostrel {

// ---- What the server tells of the player's album

struct VSLCardAlbumCollectionState : VSLHttpResponseBody {
  DateTime TimeToEndUtc;
  std::vector<VSLItemIDAmountPair> CurrentCards;  // how many copies the player has of each card
  std::int32_t DuplicatePoints = 0;
  static void Describe(Description<VSLCardAlbumCollectionState>& d);
};

struct VSLPendingPacksData : VSLHttpResponseBody {
  std::vector<VSLItemIDAmountPair> PendingPacks;  // won and not opened yet
  static void Describe(Description<VSLPendingPacksData>& d);
};

struct VSLCardSetData {
  std::string SetId;
  std::vector<VSLItemBaseData> SetCompleteReward;
  static void Describe(Description<VSLCardSetData>& d);
};

ENUMERATION(VSLPurchasableItemState, Purchasable, Cooldown, InsufficientFunds)

// An offer of the store that takes the points of duplicates.
struct VSLAlbumDuplicateStoreItemData {
  std::string ItemID;
  std::int32_t Price = 0;
  std::vector<VSLItemBaseData> RewardsData;
  DateTime CooldownTimeToEndUtc;  // until then the offer can't be bought again
  VSLPurchasableItemState State = VSLPurchasableItemState::Purchasable;

  void SetItemState(std::int32_t totalDuplicatePoints);
  static void Describe(Description<VSLAlbumDuplicateStoreItemData>& d);
};

struct VSLAlbumConfigData {
  VSLAssetConfigData AlbumArtAssetData;  // names the asset that holds the VSLAlbumClientData
  std::vector<VSLGeneralPanelInfoData> InfoPagesData;
  static void Describe(Description<VSLAlbumConfigData>& d);
};

struct VSLAlbumEconomyState : VSLHttpResponseBody {
  std::vector<std::shared_ptr<VSLAlbumDuplicateStoreItemData>> DuplicateStore;
  std::vector<VSLItemBaseData> CompleteRewards;
  std::vector<VSLCardSetData> CardSets;
  VSLAlbumConfigData AlbumConfigData;

  void OverrideData(const VSLAlbumEconomyState& other);  // takes everything but AlbumConfigData
  static void Describe(Description<VSLAlbumEconomyState>& d);
};

// ---- Answers to what the player does

struct VSLPacksResponse {
  std::int32_t PackId = 0;
  std::vector<std::string> CardsIds, NewCardsIds;
  static void Describe(Description<VSLPacksResponse>& d);
};

struct VSLUnpackResponseBody : VSLHttpResponseBody {
  std::vector<VSLPacksResponse> Packs;
  std::vector<std::string> FinishedSets;
  bool IsAlbumComplete = false;
  std::int32_t PointsReceived = 0;  // for duplicates
  static void Describe(Description<VSLUnpackResponseBody>& d);
};

struct VSLStarterPackResponseBody : VSLHttpResponseBody {
  std::optional<std::vector<VSLItemBaseData>> Packs;
  static void Describe(Description<VSLStarterPackResponseBody>& d);
};

struct VSLAlbumDuplicateStoreResponse : VSLHttpResponseBody {
  std::vector<VSLItemBaseData> Rewards;
  DateTime CooldownEndUtc;
  static void Describe(Description<VSLAlbumDuplicateStoreResponse>& d);
};

// ---- What the album looks like, from its bundle

struct VSLCardArtData {
  std::string CardId, CardName, SetId;
  std::int32_t StarsAmount = 1;  // how rare it is
  VSLAssetConfigData CardConfigData;
  static void Describe(Description<VSLCardArtData>& d);
};

struct VSLAlbumSetClientData {
  std::string SetId, SetName;
  VSLAssetConfigData IconSpriteName, SetFrameMaterialName, SetFontMaterialName;
  VSLProgressData SetProgress;  // the cards that the player has
  static void Describe(Description<VSLAlbumSetClientData>& d);
};

// The album's pooled views, and how many of each.
struct VSLAlbumPrefabsData {
  VSLAssetConfigData UnpackCardPrefabData, CardPrefabDataForSetPage, SetIconPrefabData, SetIconNavigationPrefabData, AlbumSetPageAssetData;
  std::int32_t CardPoolAmount = 20, CardsSetPageAmount = 50, SetIconPoolAmount = 20;
  static void Describe(Description<VSLAlbumPrefabsData>& d);
};

struct VSLAlbumUnpackPopupData : VSLBasePopupData {
  std::vector<std::string> PacksData;  // the ids of the packs to open, one entry for each pack
  static void Describe(Description<VSLAlbumUnpackPopupData>& d);
};

struct VSLAlbumSetCompletePopupData : VSLBasePopupData {
  std::string SetId;
  static void Describe(Description<VSLAlbumSetCompletePopupData>& d);
};

struct VSLAlbumClientData {
  std::vector<VSLBundleConfigData> PreDownloadBundles;
  VSLBasePopupData AlbumPopupData;
  VSLAlbumUnpackPopupData UnpackPopupData;
  VSLAlbumSetCompletePopupData SetCompletePopupData;
  std::vector<VSLCardArtData> CardsData;
  std::vector<VSLAlbumSetClientData> Sets;
  VSLAlbumPrefabsData AlbumPrefabsData;
  std::map<std::string, VSLFtueStepsConfig> FtuesStepsConfigs;
  static void Describe(Description<VSLAlbumClientData>& d);
};

// Kept on the phone: the cards that the player has looked at since he got them.
struct VSLAlbumLocalSavedData {
  std::map<std::string, bool> WatchedCardsIDs;
  static void Describe(Description<VSLAlbumLocalSavedData>& d);
};

}  // namespace Vostrel
