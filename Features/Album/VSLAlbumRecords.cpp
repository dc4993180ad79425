/*
 * Ties the fields of the album's records to the keys they have in the server's answers and in the
 * bundle's data. Each Describe lists pairs of field and key, and the names on the two sides often
 * differ, so a field may be renamed freely while its key must stay as the data has it. Two methods
 * do more: SetItemState works out whether an offer can be bought, and OverrideData takes over the
 * economy of another record.
 */
#include "Features/Album/VSLAlbumRecords.h"

#include "Core/Services/ServerTimeService.h"

namespace Vostrel {

void VSLCardAlbumCollectionState::Describe(Description<VSLCardAlbumCollectionState>& d) {
  using T = VSLCardAlbumCollectionState;
  d.Base<VSLHttpResponseBody>().Wire<&T::TimeToEndUtc>("time_to_end_utc").Wire<&T::CurrentCards>("current_cards");
  d.Wire<&T::DuplicatePoints>("duplicate_points");
}

void VSLPendingPacksData::Describe(Description<VSLPendingPacksData>& d) {
  d.Base<VSLHttpResponseBody>().Wire<&VSLPendingPacksData::PendingPacks>("pending_packs");
}

void VSLCardSetData::Describe(Description<VSLCardSetData>& d) {
  d.Wire<&VSLCardSetData::SetId>("set_id").Wire<&VSLCardSetData::SetCompleteReward>("rewards");
}

void VSLAlbumDuplicateStoreItemData::Describe(Description<VSLAlbumDuplicateStoreItemData>& d) {
  using T = VSLAlbumDuplicateStoreItemData;
  // State has no key, as it isn't sent. It stays Purchasable until SetItemState works it out.
  d.Wire<&T::ItemID>("item_id").Wire<&T::Price>("price").Wire<&T::RewardsData>("rewards");
  d.Wire<&T::CooldownTimeToEndUtc>("cooldown_end_utc");
}

// Has to run again when the points change or a cooldown ends, since State is a stored result and
// doesn't follow either by itself.
void VSLAlbumDuplicateStoreItemData::SetItemState(std::int32_t totalDuplicatePoints) {
  using enum VSLPurchasableItemState;
  // Less than a second left counts as over: with 1.5 s to go the offer is cooling, with 0.9 s it
  // isn't. An end time in the past gives a negative span, which is over too.
  const bool isCooling = CooldownTimeToEndUtc - ServerTimeService::CurrentServerDateTime() >= TimeSpan::FromSeconds(1);
  // The cooldown goes before the price, so an offer that is cooling shows that even if the player
  // is short of points. Otherwise a price of 100 is Purchasable with 100 points and
  // InsufficientFunds with 99.
  State = isCooling ? Cooldown : Price > totalDuplicatePoints ? InsufficientFunds : Purchasable;
}

void VSLAlbumConfigData::Describe(Description<VSLAlbumConfigData>& d) {
  d.Wire<&VSLAlbumConfigData::AlbumArtAssetData>("album_client_data");
  d.Wire<&VSLAlbumConfigData::InfoPagesData>("info_pages_data");
}

void VSLAlbumEconomyState::Describe(Description<VSLAlbumEconomyState>& d) {
  using T = VSLAlbumEconomyState;
  d.Base<VSLHttpResponseBody>().Wire<&T::DuplicateStore>("duplicate_store").Wire<&T::CompleteRewards>("complete_rewards");
  // The album's configuration travels under "metadata", in the same answer as the economy.
  d.Wire<&T::CardSets>("card_sets").Wire<&T::AlbumConfigData>("metadata");
}

// Copies the list of shared pointers, not the offers behind them. Both records then hold the same
// offers, and a SetItemState through one is seen through the other. The fields of the base class
// stay as they were.
void VSLAlbumEconomyState::OverrideData(const VSLAlbumEconomyState& other) {
  DuplicateStore = other.DuplicateStore;
  CompleteRewards = other.CompleteRewards;
  CardSets = other.CardSets;
}

void VSLPacksResponse::Describe(Description<VSLPacksResponse>& d) {
  using T = VSLPacksResponse;
  d.Wire<&T::PackId>("pack_id").Wire<&T::CardsIds>("cards_received").Wire<&T::NewCardsIds>("new_cards");
}

void VSLUnpackResponseBody::Describe(Description<VSLUnpackResponseBody>& d) {
  using T = VSLUnpackResponseBody;
  d.Base<VSLHttpResponseBody>().Wire<&T::Packs>("results").Wire<&T::FinishedSets>("sets_finished");
  d.Wire<&T::IsAlbumComplete>("album_finished").Wire<&T::PointsReceived>("points_received");
}

void VSLStarterPackResponseBody::Describe(Description<VSLStarterPackResponseBody>& d) {
  // An empty list is a proper answer here: the tutorial then goes to its next step without waiting
  // for a popup.
  d.Base<VSLHttpResponseBody>().Wire<&VSLStarterPackResponseBody::Packs>("packs");
}

void VSLAlbumDuplicateStoreResponse::Describe(Description<VSLAlbumDuplicateStoreResponse>& d) {
  using T = VSLAlbumDuplicateStoreResponse;
  // The end of the cooldown has the same key as in an offer of the store.
  d.Base<VSLHttpResponseBody>().Wire<&T::Rewards>("rewards").Wire<&T::CooldownEndUtc>("cooldown_end_utc");
}

void VSLCardArtData::Describe(Description<VSLCardArtData>& d) {
  using T = VSLCardArtData;
  d.Wire<&T::CardId>("card_id").Wire<&T::CardName>("card_name").Wire<&T::SetId>("set_id");
  d.Wire<&T::StarsAmount>("stars_amount").Wire<&T::CardConfigData>("card_art_name");
}

void VSLAlbumSetClientData::Describe(Description<VSLAlbumSetClientData>& d) {
  using T = VSLAlbumSetClientData;
  // SetProgress has no key, so it doesn't come from the bundle and has to be filled in by code.
  d.Wire<&T::SetId>("set_id").Wire<&T::SetName>("set_name").Wire<&T::IconSpriteName>("set_icon_sprite_name");
  d.Wire<&T::SetFrameMaterialName>("set_frame_material").Wire<&T::SetFontMaterialName>("set_font_material");
}

void VSLAlbumPrefabsData::Describe(Description<VSLAlbumPrefabsData>& d) {
  using T = VSLAlbumPrefabsData;
  d.Wire<&T::UnpackCardPrefabData>("unpack_card_prefab").Wire<&T::CardPrefabDataForSetPage>("card_prefab_for_set_page");
  // The first prefab makes the icons of the popup's main page, the second those of the bar that
  // moves between the sets. Both must carry a VSLAlbumSetIconComponent.
  d.Wire<&T::SetIconPrefabData>("set_icon_prefab").Wire<&T::SetIconNavigationPrefabData>("set_icon_navigation_prefab");
  d.Wire<&T::AlbumSetPageAssetData>("album_set_page_asset_data").Wire<&T::CardPoolAmount>("card_pool_amount");
  d.Wire<&T::CardsSetPageAmount>("cards_set_page_amount").Wire<&T::SetIconPoolAmount>("set_icon_pool_amount");
}

void VSLAlbumUnpackPopupData::Describe(Description<VSLAlbumUnpackPopupData>& d) {
  d.Base<VSLBasePopupData>().Wire<&VSLAlbumUnpackPopupData::PacksData>("packs");
}

// SetId isn't described, so the data doesn't fill it and code has to set it before the popup needs
// it.
void VSLAlbumSetCompletePopupData::Describe(Description<VSLAlbumSetCompletePopupData>& d) { d.Base<VSLBasePopupData>(); }

void VSLAlbumClientData::Describe(Description<VSLAlbumClientData>& d) {
  using T = VSLAlbumClientData;
  d.Wire<&T::PreDownloadBundles>("pre_download_bundles").Wire<&T::AlbumPopupData>("album_popup_data");
  d.Wire<&T::UnpackPopupData>("unpack_popup_data").Wire<&T::SetCompletePopupData>("set_complete_popup_data");
  d.Wire<&T::CardsData>("cards_data").Wire<&T::Sets>("album_sets").Wire<&T::AlbumPrefabsData>("album_prefabs_data");
  d.Wire<&T::FtuesStepsConfigs>("ftue_steps_data");
}

void VSLAlbumLocalSavedData::Describe(Description<VSLAlbumLocalSavedData>& d) {
  d.Wire<&VSLAlbumLocalSavedData::WatchedCardsIDs>("watched_cards_ids");
}

}  // namespace Vostrel
