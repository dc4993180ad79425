/*
 * Holds the album's cards, copies, points and offers, and turns them into values and records for
 * display. The constructor takes the economy first and the state second. After that TakeState,
 * AddCards, SetWatched and BeginAnew change the copies or the watched record and go through
 * CountAll, which works out progress and news from scratch. Points and offers belong together: a
 * change of either sets the offers' state again. SetIcon, CardsOfSet and CardsOfPack only read.
 */
#include "Features/Album/AlbumCollection.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLLocalSaver.h"

namespace Vostrel {

AlbumCollection::AlbumCollection(VSLAlbumClientData content, VSLAlbumEconomyState economy, const VSLCardAlbumCollectionState& state)
    : _content(std::move(content)) {
  // Set falls back on the first set and CardsOfPack on the first card, so neither list may be
  // empty.
  if (_content.Sets.empty() || _content.CardsData.empty()) throw std::invalid_argument("The album has no cards");
  try {
    _saved = VSLLocalSaver::LoadOrNew<VSLAlbumLocalSavedData>();
  } catch (const JsonError& error) {
    VSLLogger::LogException(error);  // without the record all cards count as new
  }
  for (auto& set : _content.Sets) {
    set.SetProgress.MaxAmount = static_cast<float>(std::ranges::count(_content.CardsData, set.SetId, &VSLCardArtData::SetId));
    // CountAll and SetIcon read this map with at(), which throws for a set without an entry.
    _newsOfSets.try_emplace(set.SetId, false);
  }
  _progress.MaxAmount = static_cast<float>(_content.CardsData.size());
  _economy.AlbumConfigData = economy.AlbumConfigData;
  // The points are still 0 here; TakeState then sets the offers' state again with the real ones.
  TakeEconomy(std::move(economy));
  TakeState(state);
}

// ---- Cards

void AlbumCollection::TakeState(const VSLCardAlbumCollectionState& state) {
  _copies.clear();
  for (const auto& [card, amount] : state.CurrentCards) _copies[card] += amount;
  _points = state.DuplicatePoints;
  RefreshStore();
  CountAll();
}

void AlbumCollection::AddCards(const std::vector<std::string>& cardIds) {
  for (const auto& card : cardIds) {
    // Only the first copy makes a card new; a further one leaves its mark as it was.
    if (++_copies[card] == 1) _saved.WatchedCardsIDs[card] = false;
  }
  CountAll();
}

bool AlbumCollection::IsCollected(const std::string& cardId) const {
  const auto copies = _copies.find(cardId);
  return copies != _copies.end() && copies->second > 0;
}

void AlbumCollection::CountAll() {
  int all = 0;
  for (const auto& set : _content.Sets) {
    int collected = 0;
    bool hasNews = false;
    for (const auto& card : _content.CardsData) {
      if (card.SetId != set.SetId || !IsCollected(card.CardId)) continue;
      ++collected;
      // A missing entry reads as false, so such a card is news.
      hasNews = hasNews || !_saved.WatchedCardsIDs[card.CardId];
    }
    all += collected;
    // Written only on a change, so views aren't told of a count that stayed the same.
    if (set.SetProgress.CurrentAmount != static_cast<float>(collected)) {
      set.SetProgress.CurrentAmount.SetValueAndInvoke(static_cast<float>(collected));
    }
    _newsOfSets.at(set.SetId) = hasNews;
  }
  if (_progress.CurrentAmount != static_cast<float>(all)) _progress.CurrentAmount = static_cast<float>(all);
  _hasNews = std::ranges::any_of(_newsOfSets, [](const auto& set) { return set.second == true; });
}

void AlbumCollection::SetWatched(const std::string& setId) {
  for (const auto& card : _content.CardsData) {
    if (card.SetId == setId && IsCollected(card.CardId)) _saved.WatchedCardsIDs[card.CardId] = true;
  }
  Save();
  CountAll();
}

void AlbumCollection::BeginAnew(const VSLAlbumEconomyState& economy) {
  _copies.clear();
  // Without this, a card that is collected again and arrives through TakeState would still count
  // as looked at.
  _saved = {};
  Save();
  CountAll();
  TakeEconomy(economy);
}

void AlbumCollection::Save() const { VSLLocalSaver::Save(_saved); }

// ---- Duplicates

void AlbumCollection::TakeEconomy(VSLAlbumEconomyState economy) {
  std::erase(economy.DuplicateStore, nullptr);
  // An offer stays the same object, as an open store and a running exchange hold it.
  for (auto& offer : economy.DuplicateStore) {
    // _economy still has the old offers here. A known one takes over the new values and then
    // replaces the new object in the incoming list.
    const auto known = std::ranges::find(_economy.DuplicateStore, offer->ItemID, &VSLAlbumDuplicateStoreItemData::ItemID);
    if (known == _economy.DuplicateStore.end()) continue;
    **known = *offer;
    offer = *known;
  }
  _economy.OverrideData(economy);
  RefreshStore();
}

void AlbumCollection::ChangePoints(std::int64_t amount) {
  constexpr std::int64_t most = std::numeric_limits<std::int32_t>::max();
  // The sum is made in 64 bits and then clamped: 30 points and a change of -50 give 0, and a sum
  // too large for 32 bits gives the highest value that fits.
  const auto points = static_cast<std::int32_t>(std::clamp<std::int64_t>(_points.ReactiveValue() + amount, 0, most));
  // The offers go first, so whoever reads them after the points have changed finds them up to
  // date.
  for (const auto& item : _economy.DuplicateStore) item->SetItemState(points);
  _points = points;
}

void AlbumCollection::RefreshStore() {
  for (const auto& item : _economy.DuplicateStore) item->SetItemState(_points.ReactiveValue());
}

// ---- Records

const VSLAlbumSetClientData& AlbumCollection::Set(const std::string& setId) const {
  const auto set = std::ranges::find(_content.Sets, setId, &VSLAlbumSetClientData::SetId);
  if (set != _content.Sets.end()) return *set;
  VSLLogger::LogError("CreateCardComponentData set (" + setId + ") not found");
  return _content.Sets.front();
}

VSLAlbumSetIconComponentData AlbumCollection::SetIcon(const std::string& setId) const {
  // For an unknown id this is the first set, so the news below is looked up by set.SetId and not
  // by setId.
  const auto& set = Set(setId);
  return {.Title = set.SetName,
          .IconSprite = set.IconSpriteName,
          .FrameMaterial = set.SetFrameMaterialName,
          .FontMaterial = set.SetFontMaterialName,
          .ProgressData = set.SetProgress,
          .HasNewCardsReactive = _newsOfSets.at(set.SetId)};
}

void AlbumCollection::FillCard(VSLBaseCardComponentData& record, const VSLCardArtData& card) const {
  const auto& set = Set(card.SetId);
  record.Id = card.CardId;
  record.CardArt = card;
  record.FrameMaterial = set.SetFrameMaterialName;
  record.FontMaterial = set.SetFontMaterialName;
}

std::vector<std::shared_ptr<VSLInAlbumCardComponentData>> AlbumCollection::CardsOfSet(const std::string& setId) const {
  std::vector<std::shared_ptr<VSLInAlbumCardComponentData>> cards;
  for (const auto& card : _content.CardsData) {
    if (card.SetId != setId) continue;
    const auto record = std::make_shared<VSLInAlbumCardComponentData>();
    FillCard(*record, card);
    record->IsCollected = IsCollected(card.CardId);
    const auto watched = _saved.WatchedCardsIDs.find(card.CardId);
    record->WasWatched = watched != _saved.WatchedCardsIDs.end() && watched->second;
    cards.push_back(record);
  }
  return cards;
}

VSLUnpackCardsComponentData AlbumCollection::CardsOfPack(const VSLPacksResponse& pack) const {
  VSLUnpackCardsComponentData cards;
  for (const auto& id : pack.CardsIds) {
    auto card = std::ranges::find(_content.CardsData, id, &VSLCardArtData::CardId);
    const bool isKnown = card != _content.CardsData.end();
    if (!isKnown) {
      VSLLogger::LogError("CreateCardComponentData card (" + id + ") not found");
      card = _content.CardsData.begin();
    }
    auto& record = cards.Cards.emplace_back();
    FillCard(record, *card);
    // Puts the requested id in place of the fallback card's, so the count below works for unknown
    // cards too.
    record.Id = id;
    if (!isKnown) record.CardArt.CardName = "Unknown";
    // Of two copies in one pack only the first is new.
    const auto earlier = std::ranges::count(cards.Cards, id, &VSLUnpackCardComponentData::Id) - 1;
    // The count above includes this record, hence the 1 taken off: for a new card 7 in {7, 7}
    // earlier is 0 and then 1, so just the first is marked.
    record.IsNewForUnpack = earlier == 0 && std::ranges::find(pack.NewCardsIds, id) != pack.NewCardsIds.end();
  }
  return cards;
}

}  // namespace Vostrel
