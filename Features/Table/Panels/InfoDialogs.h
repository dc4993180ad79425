#pragma once

#include "Engine/UI/Text.h"
#include "Features/Table/Panels/TableDialog.h"

namespace Vostrel {

// The ranking of poker hands.
class HandRankDialog : public TableDialog {
 public:
  static void Describe(Description<HandRankDialog>& d);
};

class RulesDialog : public TableDialog {
 public:
  static void Describe(Description<RulesDialog>& d);
};

// Tells when tables are open, and what to do until then.
class NextOpenDialog : public TableDialog {
 public:
  static void Describe(Description<NextOpenDialog>& d);
  void Initialize(const Boxed& data = {}) override;

  static std::string HourToAmPm(std::int32_t hour);  // 0 to 24

 private:
  void OnInviteClick();

  Ref<Text> hoursLabel, closeLabel;
};

}  // namespace Vostrel
