/*
 * Picks the table for a visit and works out whether the player can pay for it. InitializeModel
 * comes first: it takes the settings, keeps the lobby's tables of the wanted kind and sets _table,
 * which most of the other methods dereference without a check, so they may be used only after it
 * has returned true. The settings come from the last login through readyRoomPart or else from
 * Preferences, and each reading writes them back for a later start.
 */
#include "Features/ReadyRoom/ReadyRoomModel.h"

#include "App/Session/LoginPart.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Engine/Data/Preferences.h"

namespace Vostrel {
namespace {

constexpr auto CACHED_DATA_KEY = "ready_room_cached_data", HASH_KEY = "ready_room_hash";

std::optional<ReadyRoomResponse> TryLoadSettings() {
  const auto text = Preferences::GetString(CACHED_DATA_KEY);
  if (text.empty()) return {};
  try {
    ReadyRoomResponse response;
    if (FieldNameJson().Read(text, response)) return response;
  } catch (const JsonError& error) {
    // The broken text is deleted, so that the next call finds nothing stored instead of failing on
    // it again.
    VSLLogger::LogException(Format("Failed to parse json {0} with exception {1}", text, error.what()));
    Preferences::DeleteKey(CACHED_DATA_KEY);
  }
  return {};
}

void SaveSettings(const ReadyRoomResponse& response) {
  Preferences::SetString(HASH_KEY, response.hash);
  Preferences::SetString(CACHED_DATA_KEY, FieldNameJson().Text(response));
}

bool CanPay(const VSLTableData& table) { return VSLCurrenciesService::Instance()->HasEnoughCurrency(VSLCurrency::chips, table.tablelow); }

const LoginPart<ReadyRoomResponse> readyRoomPart{"ready_room",
                                                 [](const ReadyRoomResponse& response) { ReadyRoomModel::ResponseOfLogin = response; }};

}  // namespace

ReadyRoomResponse ReadyRoomModel::CurrentResponse() {
  auto response = ResponseOfLogin.value_or(ReadyRoomResponse());
  // A login response without a hash is replaced as a whole, not merged field by field. With
  // nothing stored either, the timer starts by itself, although the struct's own default is off.
  if (response.hash.empty()) response = TryLoadSettings().value_or(ReadyRoomResponse{.timer_button_auto_start = true});
  SaveSettings(response);
  return response;
}

bool ReadyRoomModel::InitializeModel(const ReadyRoomInput& input) {
  _response = CurrentResponse();
  _gameType = input.GameType;
  _buyIn = input.BuyIn;
  _table = input.TableData;
  _isTableFixed = _table.has_value();
  _tables.clear();
  if (const auto& lobby = Models().lobbyData) {
    // Only the private flag is compared, so "s" and "y" get the same list.
    const auto fits = [this](const VSLTableData& table) { return table.isPrivateTable == IsPrivate(); };
    std::ranges::copy_if(lobby->tables, std::back_inserter(_tables), fits);
  }
  if (!_table && !_tables.empty()) {
    _table = _tables.front();
    // The dearest table that the player can afford.
    for (const auto& table : _tables) {
      // For "s" with tables at 100, 500 and 2000, all open, and 800 chips, the choice moves from
      // 100 to 500 and stays there. For "y" it stays with the first table.
      if (_gameType != "y" && (IsPrivate() || table.isActive) && CanPay(table) && table.tablelow > _table->tablelow) _table = table;
    }
  }
  // The comma drops the result of UpdateHasEnoughMoney: a player without the chips still gets a
  // visit, and only a missing table makes this false.
  return _table && (UpdateHasEnoughMoney(), true);
}

bool ReadyRoomModel::UpdateHasEnoughMoney() {
  if (_isTableFixed || IsPrivate()) return _hasEnoughMoney = CanPay(*_table);
  for (const auto& table : _tables) {
    _hasEnoughMoney = CanPay(table);
    if (_hasEnoughMoney && table.isActive) return true;
  }
  return false;  // he may have the chips for a closed one; then the server decides
}

// The pointer leads into _tables and is good until the next InitializeModel clears them.
const VSLTableData* ReadyRoomModel::Recommended(Which which) const {
  const VSLTableData* found = nullptr;
  for (const auto& table : _tables) {
    if (table.isRecommended && (!found || which == Which::Last)) found = &table;
  }
  return found;
}

const VSLTableData* ReadyRoomModel::ExpectedTable() const {
  return _gameType == "y" && !_isTableFixed ? Recommended(Which::First) : &*_table;
}

bool ReadyRoomModel::TakeRecommendedTable(Which which) {
  const auto* recommended = Recommended(which);
  // Copied, so _table doesn't depend on the list. Without a recommendation the earlier choice
  // stays.
  if (recommended) _table = *recommended;
  return recommended;
}

std::int64_t ReadyRoomModel::GetBuyIn() const {
  if (!IsPrivate()) return 0;
  // A buy-in of 0 counts as not given, and the table's limit takes its place.
  return _buyIn ? _buyIn : _table->tablelimit;
}

FIELDS(ReadyRoomResponse, &T::hash, &T::timer_button_auto_start, &T::recommended_tables_enabled, &T::ooc_quick_title_text)

}  // namespace Vostrel
