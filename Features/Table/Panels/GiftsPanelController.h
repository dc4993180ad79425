#pragma once

#include "Core/Data/SerializableDictionary.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Features/Table/GiftsModel.h"
#include "Features/Table/Panels/TablePanel.h"
#include "Features/Table/TableResponses.h"

namespace Vostrel {

// The pictures of the gifts. It comes with their bundle.
class GiftsLocalSettings : public Asset {
 public:
  SerializableDictionary<std::int32_t, Ref<Sprite>> SpriteIndecies;
  static void Describe(Description<GiftsLocalSettings>& d);

  // The picture of a gift; none for an unknown id.
  Ref<Sprite> SpriteOf(std::int32_t giftId) const;
};

class GiftItem : public Component {
 public:
  static void Describe(Description<GiftItem>& d);

  void Initialize(const GiftsModel::GiftData& gift, Ref<Sprite> picture);
  void SetSelected(bool isSelected) { selectedImage->SetActive(isSelected); }
  void SetAffordable(bool isAffordable);
  const GiftsModel::GiftData& Gift() const { return _gift; }
  Ref<Button> actionButton;

 private:
  Ref<Node> selectedImage, lockImage;
  Ref<Image> giftImage;
  Ref<Text> priceLabel;
  GiftsModel::GiftData _gift;
};

// The shop for gifts: for one player at the table, or for all of them.
class GiftsPanelController : public TablePanel {
 public:
  static void Describe(Description<GiftsPanelController>& d);

  // Opens the shop for a receiver at his seat.
  void SetData(const std::string& playerId, std::int32_t seat);

  void OnSendButtonClick();
  void OnSendAllButtonClick();
  void OnCloseButtonClick();

 private:
  struct Receiver {
    std::string id;
    std::int32_t seat = -1;
  };

  void OnState() override;
  void ShowGifts();
  void OnItemButtonClick(GiftItem& item);
  void UpdateButtons();
  void Send(const std::vector<Receiver>& receivers);
  std::vector<Receiver> Everybody() const;

  Ref<Button> sendButton, sendAllButton;
  Ref<Text> sendLabel, sendAllLabel, receiverLabel, balanceLabel;
  Ref<Node> giftsListObj;
  Ref<GiftItem> giftPrefab;
  std::vector<Ref<GiftItem>> items;
  Ref<GiftItem> _selected;
  Receiver _receiver;
  std::shared_ptr<GiftsModel> _shown;
};

}  // namespace Vostrel
