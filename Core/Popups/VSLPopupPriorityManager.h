#pragma once

#include <limits>
#include <map>

#include "Core/Popups/IVSLPopupService.h"
#include "Engine/Data/OrderedMap.h"

namespace Vostrel {

struct VSLPopupRules {
  std::int32_t max_popups = std::numeric_limits<std::int32_t>::max();  // negative: no limit
  std::int32_t delay = 4;                                              // seconds
  static void Describe(Description<VSLPopupRules>& d);
};

struct VSLPopupFlow {
  OrderedMap<std::string, std::int32_t> priorities;  // by the categories' names
  std::shared_ptr<VSLPopupRules> rules;              // none: the former rules stay
  static void Describe(Description<VSLPopupFlow>& d);
};

// What the server says about the popups after the login and after a game.
struct VSLPopupFlows {
  std::shared_ptr<VSLPopupFlow> login_flow_data, back_from_game_flow_data;
  static void Describe(Description<VSLPopupFlows>& d);
};

// How urgent each category is and how many popups may open by themselves. The player's first game ends the login flow.
class VSLPopupPriorityManager {
 public:
  void OnLogin(const VSLPopupFlows* configPopupFlowsData);
  void OnEnterGameScene();

  std::int32_t GetCategoryPriority(VSLPopupPriorityCategory category) const;
  std::int32_t RegistrationWaitingTimeoutSec() const { return Active().RegistrationWaitingTimeoutSec; }
  bool BlockedByLimit(const VSLBasePopupData& popupData) const;
  // Counts a limited popup. At the limit, the other limited ones are taken out of the queue.
  void OnOpenPopup(const VSLBasePopupData& popupData, IVSLPopupService::Requests& popupsQueue);

 private:
  struct VSLPopupsFlowData {
    VSLPopupsFlowData();
    std::map<VSLPopupPriorityCategory, std::int32_t> PriorityDic;
    std::int32_t MaxLimitedPopups = std::numeric_limits<std::int32_t>::max();
    std::int32_t RegistrationWaitingTimeoutSec = 4;
  };
  static void ParsePriorityData(const VSLPopupFlow& flow, VSLPopupsFlowData& data);
  const VSLPopupsFlowData& Active() const { return _isBackFromGame ? _backFromGamePiorityData : _loginPriorityData; }

  VSLPopupsFlowData _loginPriorityData, _backFromGamePiorityData;
  bool _isBackFromGame = false;
  std::int32_t _limitedPopupsCounter = 0;
};

}  // namespace Vostrel
