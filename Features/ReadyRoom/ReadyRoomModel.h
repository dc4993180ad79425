#pragma once

#include "Core/Economy/IVSLCurrencies.h"
#include "Features/ReadyRoom/ReadyRoomTypes.h"
#include "Features/SignIn/ModuleControllerBase.h"

namespace Vostrel {

// What the server decides about the room.
struct ReadyRoomResponse {
  std::string hash;  // its version
  bool timer_button_auto_start = false;
  bool recommended_tables_enabled = false;  // the room has no play button for game type "s"
  std::string ooc_quick_title_text;         // the title of the offer of chips after a quick join
  static void Describe(Description<ReadyRoomResponse>& d);
};

struct ReadyRoomInput : ReadyRoomInputParameters {
  bool IsInitialState = false;  // a new player's first visit
};

// Back: the player left. Success: he is ready, or wants to be but lacks the chips.
struct ReadyRoomOutput : ModuleResponseBase {
  VSLTableData Table;
  std::int64_t BuyIn = 0;
  bool HasEnoughMoney = false;
  bool IsQuickSelect = false;  // the server chooses the table
};

// Which table a visit leads to, and whether the player can pay for it.
class ReadyRoomModel {
 public:
  // The last login's settings; if they have no hash, those stored on the device.
  static ReadyRoomResponse CurrentResponse();
  static inline std::optional<ReadyRoomResponse> ResponseOfLogin;

  // Begins a visit. False when there is no table to go to.
  bool InitializeModel(const ReadyRoomInput& input);

  const VSLTableData& Table() const { return *_table; }
  // The table where the player will most likely sit down. Null when only the server knows.
  const VSLTableData* ExpectedTable() const;
  // Whether the player can afford the visit's fixed table or, without one, any open table.
  bool UpdateHasEnoughMoney();
  bool HasEnoughMoney() const { return _hasEnoughMoney; }
  // Makes the first or the last of the recommended tables the visit's table. False when none is recommended.
  enum class Which { First, Last };
  bool TakeRecommendedTable(Which which);
  // The chips to bring; 0 leaves that to the server.
  std::int64_t GetBuyIn() const;

  const ReadyRoomResponse& Response() const { return _response; }

 private:
  const VSLTableData* Recommended(Which which) const;
  bool IsPrivate() const { return _gameType == "f"; }

  ReadyRoomResponse _response;
  std::string _gameType;
  std::vector<VSLTableData> _tables;  // the lobby's tables of that game type
  std::optional<VSLTableData> _table;
  std::int64_t _buyIn = 0;
  bool _isTableFixed = false, _hasEnoughMoney = true;
};

}  // namespace Vostrel
