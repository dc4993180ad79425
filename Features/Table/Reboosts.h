#pragma once

#include <optional>
#include <string>

// A reboost fills up the player's chips after the hand, from his balance. Whoever wants one asks here.
namespace Vostrel::Reboosts {

// Nothing when the server is asked; else why there is no use in it now, for the player to read.
std::optional<std::string> Use();
// Once in a hand, for who wants it so and is short of chips.
void UseByItself();
bool IsUnderWay();  // asked for, or active

}  // namespace Vostrel::Reboosts
