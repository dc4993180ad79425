/*
 * Keeps the gifts that lie beside the seats and redraws them from a map of player id to gift. The
 * server's answers and notices fill that map, and ShowGifts matches it with whoever sits at each
 * place now, on every new table state. RequestGifts fetches the catalogue and the pictures, at
 * login, after a link or when the table starts, and then asks for the gifts on the table. The push
 * handlers at the end find the component through Instance() and leave gifts alone when there is
 * none.
 */
#include "Features/Table/Panels/TableGifts.h"

#include "App/AppManager.h"
#include "App/AtStart.h"
#include "App/Content/DownloadManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/Places.h"

namespace Vostrel {
namespace {

const Registered<GiftSpot, TableGifts> registered;

constexpr float kFlight = 0.5f, kLarge = 2.2f;

}  // namespace

void GiftSpot::Describe(Description<GiftSpot>& d) { d.Base<Component>().Fields<&GiftSpot::button, &GiftSpot::picture, &GiftSpot::wish>(); }

// Exactly one of picture and wish is active: a null sprite brings back the wish.
void GiftSpot::Show(const Ref<Sprite>& gift) {
  picture->sprite = gift;
  picture->GetNode().SetActive(bool(gift));
  wish->SetActive(!gift);
}

// ---- At the seats

void TableGifts::Describe(Description<TableGifts>& d) { d.Base<Component>().Fields<&TableGifts::spots, &TableGifts::shop>(); }

void TableGifts::OnStart() {
  // Set before RequestGifts, which looks at it to decide whether to wait for the pictures.
  _instance = this;
  for (std::size_t place = 0; place < spots.size(); ++place) {
    // The place is captured, not the player, so a press finds whoever sits there at that moment.
    spots[place]->button->onClick.Add(this, [this, place] { OnSpotPressed(place); });
  }
  Table().GotState.Add(this, &TableGifts::ShowGifts);
  GetService<IVSLEventsService>()->AddEventListener<VSLOnJoinTableEvent>(this, &TableGifts::OnJoined);
  ShowGifts();
  RequestGifts();
}

void TableGifts::OnJoined() {
  // A rebuy keeps the gifts that are already known; any other join starts from an empty map.
  if (Table().joinType == GameEnum::JOIN_GAME_TYPE_REBUY) return;
  _gifts.clear();
  ShowGifts();
  AppManager::Instance()->Send(VSLNetworkEnum::GIFTS);
}

// Null when the player has no place or is a ghost, which PlayerAtPlace leaves out.
GiftSpot* TableGifts::SpotOf(const std::string& playerId) const {
  for (std::size_t place = 0; place < spots.size(); ++place) {
    if (const auto* player = PlayerAtPlace(place); player && player->id == playerId) return spots[place].Get();
  }
  return nullptr;
}

void TableGifts::ShowGifts() {
  const auto& game = Table().gameData;
  // The expiry game still counts: a gift with expireGameNo 120 lies there in game 120 and goes in
  // game 121.
  if (game) std::erase_if(_gifts, [&](const auto& gift) { return gift.second.expireGameNo < game->gameNo; });
  for (std::size_t place = 0; place < spots.size(); ++place) {
    const auto* player = PlayerAtPlace(place);
    spots[place]->GetNode().SetActive(player);
    // end() stands both for an empty place and for a player without a gift. A gift whose picture
    // isn't loaded also yields null, so its spot shows the wish until a later redraw.
    const auto gift = player ? _gifts.find(player->id) : _gifts.end();
    spots[place]->Show(gift == _gifts.end() ? nullptr : SpriteOf(gift->second.id));
  }
}

void TableGifts::OnSpotPressed(std::size_t place) {
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON);
  if (const auto* player = PlayerAtPlace(place)) shop->SetData(player->id, player->index);
}

void TableGifts::UpdatePlayerGift(const std::string& playerId, std::int32_t giftId, std::int64_t expireGameNo) {
  // A player has one gift at a time; a new one replaces the old.
  _gifts[playerId] = {giftId, expireGameNo};
  ShowGifts();
}

void TableGifts::UpdatePlayerGiftFromOtherPlayer(const TableGiftData& gift) {
  // Stored and drawn first, so the picture already has its sprite and is active when it starts to
  // fly.
  UpdatePlayerGift(gift.toName, gift.giftId, gift.expireGameNo);
  const auto* from = SpotOf(gift.fromName);
  const auto* to = SpotOf(gift.toName);
  // Unless both are seated, the gift simply appears, with no flight and no sound.
  if (!from || !to) return;
  Node& picture = to->picture->GetNode();
  // A flight still under way would otherwise pull at the same position and scale.
  Tween::KillAll(picture);
  picture.SetPosition(from->GetNode().Position());
  picture.SetScale({1, 1, 1});
  Tween::Move(picture, {}, kFlight).Ease(Ease::InOutQuad);
  // Grows to 2.2 in the first 0.25 s and shrinks back to 1 in the next 0.25 s, so it lands
  // together with the move of 0.5 s.
  Sequence::New().Append(Tween::Scale(picture, kLarge, kFlight / 2)).Append(Tween::Scale(picture, 1, kFlight / 2));
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::GIFT);
}

// ---- From the server

// The gifts' pictures are fetched first, so that no gift is shown without one.
Task<> TableGifts::RequestGifts() {
  const auto answer = co_await Ask<GiftsResponse>("get_gifts_data", {}, FieldNameJson());
  if (!answer && answer.reply) VSLLogger::LogException("Error in get_gifts_data response.  " + answer.error.Message);
  if (!answer || answer->gifts.empty() || !answer->gifts_data) co_return;
  const auto [name, version] = *answer->gifts_data;
  Ref<Bundle> bundle;
  // The instance is read anew after each wait, because a table may have come or gone in the
  // meantime.
  if (_instance) bundle = co_await DownloadManager::Instance()->RequestAssetBundle(name, version);
  else DownloadManager::Instance()->FetchAssetBundle(name, version);  // for the next table
  Table().CreateGiftsData(*answer);
  if (!_instance) co_return;
  if (bundle) _instance->_pictures = bundle->Load<GiftsLocalSettings>("GiftsLocalSettings");
  // Sent after the pictures are stored, so that the redraw caused by the answer can find its
  // sprites. Without a bundle the request still goes out.
  AppManager::Instance()->Send(VSLNetworkEnum::GIFTS);
}

namespace {

void OnGotTableGifts(const TableGiftInfoRespnose& response) {
  if (response.IsError()) {
    VSLLogger::Log("GIFTS ERROR!!! " + response.error->error);
    return ShowError({response.error->message});
  }
  const auto gifts = TableGifts::Instance();
  if (!gifts) return;
  for (const auto& gift : response.table_gifts) gifts->UpdatePlayerGift(gift.playerName, gift.giftId, gift.giftExpire);
}

void OnGift(const TableGiftInfo& notice) {
  if (const auto gifts = TableGifts::Instance()) gifts->UpdatePlayerGiftFromOtherPlayer(notice.notice_data.response);
}

void OnLinked(const Json& answer) {
  // The type is checked before get_object, which fails on anything but an object. Only an answer
  // that carries login_data as an object leads to a new request.
  const auto* login = answer.is_object() ? answer.get_object().if_contains("login_data") : nullptr;
  if (login && login->is_object()) TableGifts::RequestGifts();
}

const AtStart giftsStart{[] {
  GetService<IVSLEventsService>()->AddEventListener<VSLOnUserLoggedInEvent>(
      [](const VSLOnUserLoggedInEvent&) { TableGifts::RequestGifts(); });
}};
const ServerPushes linkPushes{{"link_v2", Push<OnLinked>}};
const TableNotices giftNotices{{"tableGiftAnimation", Push<OnGift>}};
const TablePushes giftPushes{{"gotTableGifts", Push<OnGotTableGifts>}};

}  // namespace
}  // namespace Vostrel
