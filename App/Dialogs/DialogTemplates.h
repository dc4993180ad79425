#pragma once

#include "Core/Dialogs/VSLDialogsEnum.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// Where dialogs come from: built-in templates named after their type, or the feature that a dialog belongs to.
class DialogTemplates {
 public:
  // A new, still inactive dialog below `parent`; none, with a report, when there is none to be had.
  static Node* Make(VSLDialogsEnum type, Node& parent);
  static bool IsToaster(VSLDialogsEnum type);
};

}  // namespace Vostrel
