#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Component.h"

namespace Vostrel {

// The table's background. A lobby table may bring its own; all others use the public or the private default.
class TableArt : public Component {
 public:
  static void Describe(Description<TableArt>& d);
  void Show(std::int32_t tableId);

 private:
  Routine Load(std::int32_t tableId);

  RoutineHandle _loading;
  std::string _shown;  // the names of the bundle and the asset that are shown
};

}  // namespace Vostrel
