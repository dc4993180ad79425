#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Component.h"

namespace Vostrel {

// The place where one plays: each table of the lobby has its own, others share two.
class TableArt : public Component {
 public:
  static void Describe(Description<TableArt>& d);
  void Show(std::int32_t tableId);

 private:
  Routine Load(std::int32_t tableId);

  RoutineHandle _loading;
  std::string _shown;  // bundle and asset
};

}  // namespace Vostrel
