#pragma once

#include "Core/Popups/VSLBasePopup.h"
#include "Core/Scrolling/VSLPagerComponent.h"
#include "Features/Album/VSLAlbumRecords.h"

// What the album's service tells its views.
namespace Vostrel {

struct VSLAlbumPopupPages {
  static constexpr std::string_view ALBUM_COMPLETE = "album_complete", SETS_PAGE = "sets_page", INFO_PAGE = "info_page",
                                    DUPLICATE_STORE_PAGE = "duplicate_store", CARD_PAGE = "card_page";
};

struct VSLBaseCardComponentData {
  std::string Id;
  VSLCardArtData CardArt;
  VSLAssetConfigData FrameMaterial, FontMaterial;  // of its set
};

// A card in the album, which may be missing still. The page of its set and the card itself share the record.
struct VSLInAlbumCardComponentData : VSLBaseCardComponentData {
  bool WasWatched = false, IsCollected = false;
  Callback<std::shared_ptr<VSLInAlbumCardComponentData>, Node&> OnCardClicked;
};

// A card out of a pack.
struct VSLUnpackCardComponentData : VSLBaseCardComponentData {
  bool IsNewForUnpack = true;
};
struct VSLUnpackCardsComponentData {
  std::vector<VSLUnpackCardComponentData> Cards;
};

struct VSLAlbumSetIconComponentData {
  std::string Title;
  VSLAssetConfigData IconSprite, FrameMaterial, FontMaterial;
  VSLProgressData ProgressData;
  VSLReactiveObject<bool> HasNewCardsReactive{nullptr};
  Callback<> OnClickedAction;
};

using VSLOnAlbumCardClicked = Callback<std::shared_ptr<VSLInAlbumCardComponentData>, Node&>;

struct VSLAlbumSetCardsPageComponentData {
  VSLCardSetData CardSetData;
  VSLOnAlbumCardClicked OnCardClicked;
};

struct VSLAlbumSetPagerData : VSLBasePagerData, IVSLPopupPageActions {
  std::int32_t InitialPageIndex = 0;
  std::vector<VSLCardSetData> CardSetsData;
  VSLOnAlbumCardClicked OnCardClicked;
  VSLReactiveObject<std::string> CurrentPage;
};

struct VSLAlbumDuplicateViewData : IVSLPopupPageActions {
  std::vector<std::shared_ptr<VSLAlbumDuplicateStoreItemData>>
      DuplicateStoreItems;  // the service's own objects, which change while they are shown
  VSLReactiveObject<std::int32_t> DuplicatePoints;
};

// An exchange of points has ended.
struct VSLOnDuplicateStorePurchaseComplete : IVSLEvent {
  VSLOnDuplicateStorePurchaseComplete(bool isSuccess, std::string id) : IsSuccess(isSuccess), ExchangeID(std::move(id)) {}
  bool IsSuccess;
  std::string ExchangeID;
  std::vector<VSLItemBaseData> Rewards;
  DateTime NextCooldownTime;
};

}  // namespace Vostrel
