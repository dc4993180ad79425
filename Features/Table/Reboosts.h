#pragma once

#include <optional>
#include <string>

// A reboost fills up the player's chips after the hand, from his balance. Whoever wants one asks here.
namespace Vostrel::Reboosts {

// Asks the server for a reboost. If one is of no use now, returns the reason for the player instead.
std::optional<std::string> Use();
// The automatic reboost: at most once a hand, when it is switched on and the player is short of chips.
void UseByItself();
bool IsUnderWay();  // asked for, or active
// Between two hands an active reboost is over, whether its chips were announced or not.
void EndWithHand();
// Asks how many reboosts the player has, unless they are switched off.
void RequestReboostAmount();

}  // namespace Vostrel::Reboosts
