#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

enum class FriendListDialogAction : std::int32_t {
  REFRESH,
  CLOSE_DIALOG,
  SET_LABELS_AND_SELECTED,
  UPDATE_SCROLL,
  START_COLLECT,
  UPDATE_DIALOG_DATA,
  UPDATE_DIALOG_DATA_FORCE
};

// What other features can ask of the open friends list, which implements it.
class IFriendListDialog {
 public:
  virtual ~IFriendListDialog() = default;
  virtual void Perform(FriendListDialogAction action) = 0;
};

}  // namespace Vostrel
