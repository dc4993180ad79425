#pragma once

#include "Engine/UI/Button.h"
#include "Engine/UI/Image.h"
#include "Features/Table/GameModel.h"
#include "Features/Table/Panels/GiftsPanelController.h"
#include "Features/Table/TableNotices.h"
#include "Features/Table/TableResponses.h"

namespace Vostrel {

// A seat's place for a gift: empty, it is the button that opens the shop.
class GiftSpot : public Component {
 public:
  static void Describe(Description<GiftSpot>& d);
  void Show(const Ref<Sprite>& gift);

  Ref<Button> button;
  Ref<Image> picture;

 private:
  Ref<Node> wish;
};

// Gifts lie beside their owner's seat for some hands. One that is given now flies there from the giver.
class TableGifts : public Component {
 public:
  static void Describe(Description<TableGifts>& d);
  static Ref<TableGifts> Instance() { return _instance; }

  // Asks the server for what there is to give, and at a table then for what lies on it.
  static Task<> RequestGifts();

  void UpdatePlayerGift(const std::string& playerId, std::int32_t giftId, std::int64_t expireGameNo);
  void UpdatePlayerGiftFromOtherPlayer(const TableGiftData& gift);
  Ref<Sprite> SpriteOf(std::int32_t giftId) const { return _pictures ? _pictures->SpriteOf(giftId) : nullptr; }

  void OnStart() override;

 private:
  struct Given {
    std::int32_t id = 0;
    std::int64_t expireGameNo = 0;
  };

  void OnJoined();  // another table, or this one anew
  void ShowGifts();
  GiftSpot* SpotOf(const std::string& playerId) const;
  void OnSpotPressed(std::size_t place);

  static inline Ref<TableGifts> _instance;

  std::vector<Ref<GiftSpot>> spots;  // by place
  Ref<GiftsPanelController> shop;
  Ref<GiftsLocalSettings> _pictures;
  std::map<std::string, Given> _gifts;  // by player id; a gift may come before its owner sits down
};

}  // namespace Vostrel
