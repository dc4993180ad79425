#pragma once

#include "Core/Economy/IVSLCurrencies.h"
#include "Features/ReadyRoom/ReadyRoomTypes.h"
#include "Features/SignIn/ModuleControllerBase.h"

namespace Vostrel {

// What the server decides about the room.
struct ReadyRoomResponse {
  std::string hash;  // its version
  bool timer_button_auto_start = false;
  bool recommended_tables_enabled = false;  // who chooses a table does so elsewhere
  std::string ooc_quick_title_text;         // over the offer of chips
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
  // The last login's. One that came without a version stands for the version before.
  static ReadyRoomResponse CurrentResponse();
  static inline std::optional<ReadyRoomResponse> ResponseOfLogin;

  // Begins a visit. False when there is no table to go to.
  bool InitializeModel(const ReadyRoomInput& input);

  const VSLTableData& Table() const { return *_table; }
  // Where he will most likely sit down. Null when only the server knows.
  const VSLTableData* ExpectedTable() const;
  // Whether the player can afford the table where he must sit down, else any.
  bool UpdateHasEnoughMoney();
  bool HasEnoughMoney() const { return _hasEnoughMoney; }
  // Takes the recommended table for who can afford none. False when none is recommended.
  bool TakeRecommendedTable();
  // 0: the server's choice.
  std::int64_t GetBuyIn() const;

  const ReadyRoomResponse& Response() const { return _response; }

 private:
  const VSLTableData* Recommended() const;
  bool IsPrivate() const { return _gameType == "f"; }

  ReadyRoomResponse _response;
  std::string _gameType;
  std::vector<VSLTableData> _tables;  // of that type
  std::optional<VSLTableData> _table;
  std::int64_t _buyIn = 0;
  bool _isTableFixed = false, _hasEnoughMoney = true;
};

}  // namespace Vostrel
