#pragma once

#include "Dravik/Scripts/BaseScreen.h"
#include "Dravik/Scripts/Models/GameModel.h"
#include "Dravik/Scripts/Network/TableNotices.h"
#include "Dravik/Scripts/Network/TableResponses.h"

namespace Vostrel {

// What others use of the table's screen.
class GameManager : public BaseScreen {
 public:
  static void Describe(Description<GameManager>& d) { d.Base<BaseScreen>(); }
  // None away from a table.
  static Ref<GameManager> Instance() { return _instance; }

  // Where the player sits, in the world.
  virtual Vector3 LocalPlayerPosition() const { return {}; }
  // Shows the table's top bar, or hides it; calls back when that is done.
  virtual void SetTopBarVisible(bool isVisible, Callback<> done) { done(); }

  virtual void ShowGameExit() {}  // asks whether to leave the table
  virtual void ShowReconnection(bool isShown) {}
  virtual void ShowBuyInDialog() {}
  // The player was away for so long in his turn.
  virtual void UpdatePlayerTurnTimer(std::int32_t seconds) {}
  virtual void ShowPlayerCards(const ShowCardsData& cards) {}
  // The hand has winners.
  virtual void AddGameAction(const std::vector<GameModel::WinnerData>& winners) {}
  virtual void UpdateGifts() {}
  virtual void UpdatePlayerGift(const TableGiftInfoRespnose::TableGiftData& gift) {}
  virtual void UpdatePlayerGiftFromOtherPlayer(const TableGiftData& gift) {}

  void OnCreated() override { _instance = this; }

 private:
  static inline Ref<GameManager> _instance;
};

}  // namespace Vostrel
