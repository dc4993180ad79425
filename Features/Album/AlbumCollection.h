#pragma once

#include "Features/Album/VSLAlbumViewData.h"

namespace Vostrel {

// The album as it stands on this phone: what there is to collect, what the player has of it, and which of his cards he
// hasn't looked at yet. Its views follow the values that it hands out.
class AlbumCollection {
 public:
  AlbumCollection(VSLAlbumClientData content, VSLAlbumEconomyState economy, const VSLCardAlbumCollectionState& state);

  // ---- What changes it
  void TakeState(const VSLCardAlbumCollectionState& state);
  void TakeEconomy(VSLAlbumEconomyState economy);
  void AddCards(const std::vector<std::string>& cardIds);
  void ChangePoints(std::int64_t amount);
  void RefreshStore();  // works out which offers can be bought now
  void BeginAnew(const VSLAlbumEconomyState& economy);
  void SetWatched(const std::string& setId);

  // ---- What it holds
  const VSLAlbumClientData& Content() const { return _content; }
  const VSLAlbumEconomyState& Economy() const { return _economy; }
  const VSLReactiveObject<std::int32_t>& Points() const { return _points; }
  const VSLReactiveObject<bool>& HasNews() const { return _hasNews; }  // there are cards that the player hasn't looked at
  VSLProgressData Progress() const { return _progress; }
  bool IsCollected(const std::string& cardId) const;
  bool IsComplete() const { return _progress.CurrentAmount.ReactiveValue() >= _progress.MaxAmount; }

  // ---- Records for its views
  VSLAlbumSetIconComponentData SetIcon(const std::string& setId) const;
  std::vector<std::shared_ptr<VSLInAlbumCardComponentData>> CardsOfSet(const std::string& setId) const;
  VSLUnpackCardsComponentData CardsOfPack(const VSLPacksResponse& pack) const;

 private:
  const VSLAlbumSetClientData& Set(const std::string& setId) const;  // an unknown id is reported and gives the first set
  void FillCard(VSLBaseCardComponentData& record, const VSLCardArtData& card) const;
  void CountAll();
  void Save() const;

  VSLAlbumClientData _content;
  VSLAlbumEconomyState _economy;
  std::map<std::string, std::int64_t> _copies;  // by card
  VSLAlbumLocalSavedData _saved;
  std::map<std::string, VSLReactiveObject<bool>> _newsOfSets;
  VSLReactiveObject<bool> _hasNews{false};
  VSLReactiveObject<std::int32_t> _points{0};
  VSLProgressData _progress;
};

}  // namespace Vostrel
