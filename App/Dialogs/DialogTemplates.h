#pragma once

#include "Core/Dialogs/VSLDialogsEnum.h"
#include "Engine/Scene/Node.h"

// Where dialogs come from. Those named after their type in Prefabs/dialogs/tall, and toasters in
// Prefabs/dialogs/toaster, need nothing more. A feature whose dialogs come with its own content lists them:
//
//   const DialogSource dialogs{{VSLDialogsEnum::store, &Store::FetchDialog}};
namespace Vostrel {

class DialogSource {
 public:
  // Makes a new, still inactive dialog below `parent`, or none.
  using Fetch = Node* (*)(VSLDialogsEnum type, Node& parent);

  DialogSource(std::initializer_list<std::pair<const VSLDialogsEnum, Fetch>> dialogs);
};

class DialogTemplates {
 public:
  // A new, still inactive dialog below `parent`; none, with a report, when there is none to be had.
  static Node* Make(VSLDialogsEnum type, Node& parent);
  static bool IsToaster(VSLDialogsEnum type);
  // Whether there is a template or a source for the dialog.
  static bool Has(VSLDialogsEnum type);
};

}  // namespace Vostrel
