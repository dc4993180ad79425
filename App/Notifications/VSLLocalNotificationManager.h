#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

enum class VSLLocalNotificationEnum : std::int32_t {
  LUCKY_BONUS = 1,
  BACK_TO_GAME,
  BACK_TO_REGISTER1,
  BACK_TO_REGISTER2,
  MAINTENANCE_OVER,
  BACK_TO_TABLE,
  VAULT1
};

// Reminders that the phone shows while the game is away. A failure of the phone is logged and harms nothing.
class VSLLocalNotificationManager {
 public:
  static void Init();
  // Replaces a waiting reminder of the same id.
  static void SendNotification(VSLLocalNotificationEnum id, std::int64_t delayMs, const std::string& title, const std::string& text);
  static void CancelNotification(VSLLocalNotificationEnum id);
};

}  // namespace Vostrel
