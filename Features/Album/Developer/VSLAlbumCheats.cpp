/*
 * Sends testers' requests to the server and then has the album fetch its state anew. AddPacks,
 * AddCards, AlbumComplete and ResetCheats each give a path, and a body where one is needed, to
 * Cheat, which does the rest. AddPacks also claims the packs afterwards, so that the album offers
 * them. FakeAlbumPushPack leaves the server out and hands a made-up push to the items service.
 */
#include "Features/Album/Developer/VSLAlbumCheats.h"

#include "App/Developer/ConsoleSection.h"
#include "Core/Items/VSLItemsPushData.h"
#include "Core/Items/VSLItemsService.h"
#include "Features/Album/AlbumRequests.h"
#include "Features/Album/IVSLAlbumCollectionService.h"

namespace Vostrel {
namespace {

const Registered<VSLAlbumCheats> registered;
const ConsoleSection section{"Prefabs/developer/album"};

struct VSLAlbumPackAmountCheat {
  std::int32_t pack_id = 0, amount = 0;
  static void Describe(Description<VSLAlbumPackAmountCheat>& d);
};
struct VSLAlbumPackAddCheatsBody {
  std::vector<VSLAlbumPackAmountCheat> packs;
  static void Describe(Description<VSLAlbumPackAddCheatsBody>& d);
};
struct VSLAlbumAddCardsCheatsBody {
  std::vector<std::string> cards_ids;
  static void Describe(Description<VSLAlbumAddCardsCheatsBody>& d);
};
FIELDS(VSLAlbumPackAmountCheat, &T::pack_id, &T::amount)
FIELDS(VSLAlbumPackAddCheatsBody, &T::packs)
FIELDS(VSLAlbumAddCardsCheatsBody, &T::cards_ids)

Task<> Cheat(std::vector<std::string> path, Boxed body = {}) {
  // AskAlbum puts "album" in front of this, so {"packs", "add"} goes to album/cheats/packs/add.
  path.insert(path.begin(), "cheats");
  co_await AskAlbum<VSLHttpResponseBody>({.Path = std::move(path), .HttpMethod = "POST", .Body = std::move(body)});
  // Also done after a failed request, which AskAlbum has only logged.
  co_await GetService<IVSLAlbumCollectionService>()->LearnHowThingsStand();
}

}  // namespace

Task<> VSLAlbumCheats::AddPacks(std::vector<std::string> packIds) {
  VSLAlbumPackAddCheatsBody body;
  std::vector<VSLItemBaseData> won;
  for (const auto& text : packIds) {
    const auto id = ParseNumber<std::int32_t>(text);
    if (!id) throw std::invalid_argument("\"" + text + "\" is no pack");
    // Repeated ids share one entry: {"3", "3", "5"} is sent as 3 with an amount of 2 and 5 with an
    // amount of 1.
    const auto known = std::ranges::find(body.packs, *id, &VSLAlbumPackAmountCheat::pack_id);
    if (known != body.packs.end()) {
      ++known->amount;
      continue;
    }
    body.packs.push_back({*id, 1});
    won.push_back({.ItemType = VSLItemType::AlbumPack, .ItemAmount = 1, .ExtraData = VSLItemIdExtraData{text}});
  }
  co_await Cheat({"packs", "add"}, body);
  // Claimed only after the request, so that the server can already list the packs when the album
  // asks for them.
  GetService<IVSLItemsService>()->RewardsClaimed(won);
}

Task<> VSLAlbumCheats::AddCards(std::vector<std::string> cardIds) {
  return Cheat({"cards", "add"}, VSLAlbumAddCardsCheatsBody{std::move(cardIds)});
}
Task<> VSLAlbumCheats::AlbumComplete() { return Cheat({"complete"}); }
Task<> VSLAlbumCheats::ResetCheats() { return Cheat({"reset"}); }

void VSLAlbumCheats::FakeAlbumPushPack() {
  const VSLItemBaseData pack{.ItemType = VSLItemType::AlbumPack, .ItemAmount = 1, .ExtraData = VSLItemIdExtraData{"12"}};
  // The cast to a reference throws std::bad_cast if another class serves the interface.
  dynamic_cast<VSLItemsService&>(*GetService<IVSLItemsService>())
      .OnCurrencyRewards(
          {.source = "album_adapter_worker", .title = "Earned Pack!", .subtitle = "Because I wanted you to have it!", .items = {pack}});
}

void VSLAlbumCheats::Describe(Description<VSLAlbumCheats>& d) {
  using T = VSLAlbumCheats;
  d.Base<Component>().Methods<&T::OnAddPack, &T::OnFakePush, &T::OnComplete, &T::OnReset>();
}

}  // namespace Vostrel
