/*
 * Fills a panel with a cell for each gift and sends the chosen one to a single receiver or to the
 * table. SetData stores the receiver, and ShowGifts builds the cells from the table's gift data. A
 * tap on a cell sets _selected, from which UpdateButtons derives both prices. While the panel is
 * open, OnState keeps it in step with the table. Both send buttons end in Send, which makes one
 * request per receiver and then closes the panel.
 */
#include "Features/Table/Panels/GiftsPanelController.h"

#include "App/Server/Requests.h"
#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/TextHelper.h"
#include "Features/Table/Panels/TableGifts.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<GiftsLocalSettings, GiftItem, GiftsPanelController> registered;

constexpr Color kLocked{0.5f, 0.5f, 0.5f, 1};

}  // namespace

FIELDS(GiftsLocalSettings, &T::SpriteIndecies)

Ref<Sprite> GiftsLocalSettings::SpriteOf(std::int32_t giftId) const {
  const auto found = SpriteIndecies.find(giftId);
  return found == SpriteIndecies.end() ? nullptr : found->second;
}

// ---- GiftItem

FIELDS_OF(Component, GiftItem, &T::actionButton, &T::selectedImage, &T::lockImage, &T::giftImage, &T::priceLabel)

void GiftItem::Initialize(const GiftsModel::GiftData& gift, Ref<Sprite> picture) {
  _gift = gift;
  giftImage->sprite = picture;
  // A gift without a picture only has its image switched off; the price and the button work as
  // usual.
  giftImage->SetEnabled(bool(picture));
  giftImage->tint = gift.locked ? kLocked : Color::White();
  priceLabel->text = gift.locked ? gift.lockedText : TextHelper::CurrencyString(gift.price);
  lockImage->SetActive(gift.locked);
  actionButton->interactable = !gift.locked;
  SetSelected(false);
}

// A locked gift keeps full alpha whatever it costs, because its label shows lockedText and not a
// price.
void GiftItem::SetAffordable(bool isAffordable) { priceLabel->SetAlpha(isAffordable || _gift.locked ? 1 : 0.4f); }

// ---- The shop

void GiftsPanelController::Describe(Description<GiftsPanelController>& d) {
  using T = GiftsPanelController;
  d.Base<TablePanel>()
      .Fields<&T::sendButton, &T::sendAllButton, &T::sendLabel, &T::sendAllLabel, &T::receiverLabel, &T::balanceLabel, &T::giftsListObj,
              &T::giftPrefab>();
  d.Methods<&T::OnSendButtonClick, &T::OnSendAllButtonClick, &T::OnCloseButtonClick>();
}

void GiftsPanelController::SetData(const std::string& playerId, std::int32_t seat) {
  // Id and seat are kept together so that OnState can notice when the seat is empty or somebody
  // else sits there.
  _receiver = {playerId, seat};
  const auto* player = Table().gameData ? Table().gameData->GetPlayerOnTable(seat) : nullptr;
  receiverLabel->text = player ? TextHelper::FirstName(player->display) : "";
  ShowGifts();
  Open();
}

void GiftsPanelController::ShowGifts() {
  // The selected cell is among those destroyed below, so the choice is dropped first.
  _selected = nullptr;
  // Holding the model keeps it alive, so a newer one can't take its address and OnState can tell
  // them apart by pointer.
  _shown = Table().giftsData;
  for (const auto& item : std::exchange(items, {})) Destroy(&item->GetNode());
  const auto pictures = TableGifts::Instance();
  // The conditional yields a copy of the list, which the loop keeps alive; without gift data it is
  // empty and no cells appear.
  for (const auto& gift : _shown ? _shown->gifts : std::vector<GiftsModel::GiftData>{}) {
    auto& item = *giftPrefab->GetNode().Copy(giftsListObj.Get()).Get<GiftItem>();
    item.GetNode().SetActive(true);
    item.Initialize(gift, pictures ? pictures->SpriteOf(gift.id) : nullptr);
    item.actionButton->onClick.Add(this, [this, item = Ref(&item)] { OnItemButtonClick(*item); });
    items.push_back(&item);
  }
  UpdateButtons();
}

void GiftsPanelController::OnState() {
  if (!IsOpen()) return;
  const auto& game = Table().gameData;
  const auto* player = game ? game->GetPlayerOnTable(_receiver.seat) : nullptr;
  if (!player || player->id != _receiver.id) return Close();  // the receiver has left
  // Pointers are compared, not contents: another model object means new cells and a lost choice.
  // Otherwise only the balance, the prices and the buttons are refreshed.
  if (_shown != Table().giftsData) return ShowGifts();
  UpdateButtons();
}

void GiftsPanelController::OnItemButtonClick(GiftItem& item) {
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON);
  if (_selected) _selected->SetSelected(false);
  _selected = &item;
  item.SetSelected(true);
  UpdateButtons();
}

std::vector<GiftsPanelController::Receiver> GiftsPanelController::Everybody() const {
  std::vector<Receiver> all;
  const auto& game = Table().gameData;
  if (!game) return all;
  // Ghosts are left out here, and so from both the price for all and the sending.
  for (const auto& [seat, player] : game->players) {
    if (!player.isGhost) all.push_back({player.id, seat});
  }
  return all;
}

// For a gift of 500, a balance of 1500 and four receivers, "Send" shows 500 and is enabled, while
// "To all" shows 2000 and is not.
void GiftsPanelController::UpdateButtons() {
  const auto chips = VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips);
  balanceLabel->text = TextHelper::CurrencyString(chips);
  for (const auto& item : items) item->SetAffordable(item->Gift().price <= chips);
  const auto show = [&](Button& button, Text& label, const std::string& text, std::size_t receivers) {
    // The count is made signed first, or the product would be computed as unsigned.
    const auto price = _selected ? _selected->Gift().price * static_cast<std::int64_t>(receivers) : 0;
    button.interactable = _selected && price <= chips;
    label.text = _selected ? text + "  " + TextHelper::CurrencyString(price) : text;
  };
  show(*sendButton, *sendLabel, "Send", 1);
  show(*sendAllButton, *sendAllLabel, "To all", Everybody().size());
}

void GiftsPanelController::OnSendButtonClick() { Send({_receiver}); }
void GiftsPanelController::OnSendAllButtonClick() { Send(Everybody()); }

void GiftsPanelController::Send(const std::vector<Receiver>& receivers) {
  const auto& game = Table().gameData;
  const auto& player = Models().playerModel;
  if (!IsOpen() || !_selected || !game || !player) return;  // a second tap comes while the shop closes
  const auto giftId = _selected->Gift().id;
  for (const auto& [id, seat] : receivers) {
    // The receiver's id travels in toName, not his display name.
    TableConnection::Instance()->SendGiftToPlayer(
        {.gameID = game->gameID, .gameNo = game->gameNo, .giftId = giftId, .fromPos = player->playerIndex, .toPos = seat, .toName = id});
  }
  // Going through the button's handler adds the click sound, which the send handlers don't play
  // themselves.
  OnCloseButtonClick();
}

void GiftsPanelController::OnCloseButtonClick() {
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON);
  Close();
}

}  // namespace Vostrel
