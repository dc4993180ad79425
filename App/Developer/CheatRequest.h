/*
 * Defines the words of the cheat protocol and the request that carries them. The request sets the
 * cheat's type itself, and the sender adds that cheat's own parameters before handing it on.
 */
#pragma once

#include "Core/Server/VSLServerMessage.h"

namespace Vostrel {

// What development servers do for testers. The answer is whether it worked.
struct CheatTypes {
  // Parameter names and values for "cheat_type" stand side by side. Adding currency, for example,
  // sends "cheat_type" as "currency_add", along with "currency_amount" and "currency_type".
  static constexpr std::string_view CHEAT_TYPE_PARAMETER_KEY = "cheat_type", CURRENCY_CHEAT_AMOUNT = "currency_amount",
                                    CURRENCY_CHEAT_TYPE = "currency_type", CURRENCY_ADD_CHEAT = "currency_add",
                                    CURRENCY_SUBTRACT_CHEAT = "currency_subtract", CURRENCY_SET_CHEAT = "currency_set",
                                    LEVEL_CHEAT_TYPE = "level_set", LEVEL_VALUE_CHEAT_KEY = "level", BUILDER_CHEAT_TYPE = "builder_set",
                                    BUILDER_ARENA_VALUE_CHEAT_KEY = "arena", BUILDER_CHAPTER_VALUE_CHEAT_KEY = "chapter",
                                    PLAYER_ATTRIBUTE_SET_CHEAT = "attribute_set", PLAYER_ATTRIBUTE_NAME_CHEAT = "attribute_name",
                                    PLAYER_ATTRIBUTE_VALUE_CHEAT = "attribute_value", FILL_CHIPMASTER_CHEAT = "fill_chipmaster",
                                    CLEAR_BANNERS = "clear_banners";
};

class CheatRequest : public NewtonSoftServerMessage<bool> {
 public:
  // Both callbacks are moved into the base class, and the answer arrives as a plain bool.
  CheatRequest(std::string_view cheatType, Callback<const bool&> onReply, FailureCallback onFail)
      : NewtonSoftServerMessage("cheats", std::move(onReply), std::move(onFail)) {
    AddParameter(CheatTypes::CHEAT_TYPE_PARAMETER_KEY, cheatType);
  }
};

}  // namespace Vostrel
