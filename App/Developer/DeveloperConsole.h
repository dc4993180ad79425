#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Core/Items/IVSLItemsService.h"
#include "Core/Server/VSLServerMessage.h"
#include "Engine/UI/Dropdown.h"
#include "Engine/UI/TextField.h"

namespace Vostrel {

// The panel for testers, in builds with the option DRAVIK_DEVELOPER that get the setting "developer". The template has a button for each
// method.
class DeveloperConsole : public VSLBaseMono {
 public:
  // Opens the testers' panel, if this build has one.
  static void Open();

  void TogglePanel() { panel->SetActive(!panel->IsActive()); }

  // ---- General
  void IncreaseSpeed();
  void DecreaseSpeed();
  void ResetSpeed();

  // ---- Items, for this client alone
  void AddItems();

  // ---- Currencies, by the server
  void CurrencyAdd();
  void CurrencySubtract();
  void CurrencySet();
  // The animation alone.
  void RewardCurrency();

  void OnCreated() override;
  static void Describe(Description<DeveloperConsole>& d);

 private:
  void ChangeCurrency(std::string_view cheatType);
  void OnCurrencyReply(const bool& isSuccess);
  void OnCurrencyFailure(const VSLServerMessageError& error);
  std::int64_t ChosenAmount() const;
  VSLCurrency ChosenCurrency() const;

  Ref<Node> panel, rows;
  Ref<Dropdown> Item, CurrencyType;
  Ref<TextField> ItemsAmount, ExtraDataID, CurrencyAmount;
  Ref<IVSLItemsService> _itemsService;
};

}  // namespace Vostrel
