#pragma once

#include "App/Server/LoginResponse.h"
#include "Core/Economy/VSLCurrency.h"

namespace Vostrel {

// Whether friends or stakes are chosen first for a private table.
ENUMERATION(PrivateTableStrategy, invite_first = 1, invite_last)

// What a player signed in with, as flags. The names travel to analytics.
ENUMERATION(LoginType, ghost = 1, fb_phone = 2, fb = 4, phone = 8, apple = 16, google = 32)

// Levels come as "7.25", level 7 and a quarter of the way to the next one. Absurd ones end here.
inline float SaneLevel(float level) { return std::fmin(std::fmax(level, 0.f), 1e9f); }

// The player who is logged in. Every login makes a new one.
struct PlayerModel {
  std::string playerPhone, playerId, playerDisplay, playerRank, playerBank;
  VSLCurrenciesModel CurrenciesModel;  // changed through VSLCurrenciesService alone
  std::string playerEmail;
  std::int64_t playerLevel = 0;
  float playerLevelPrg = 0;  // to the next level, 0 to 1
  std::int32_t dailyBonus = 0;
  std::string playerAvatar = "1";

  // ---- At the table
  std::int32_t playerIndex = 0;  // his seat; -1: none
  std::int64_t potOnTable = 0;   // chips before him
  std::int64_t lbet = 0;         // his last bet of this round
  std::string playerAction;      // "wait", "kicked", "sb"
  bool hasCards = false;
  std::string card1, card2;

  std::string password;  // for the next login
  std::string language;
  std::int64_t tournamentswon = 0, handsplayed = 0, tournamentsplayed = 0, totalWin = 0;
  std::string handsperc;
  std::string country;
  std::string facebookId, googleId, appleId;  // linked accounts
  std::int64_t biggestWinpot = 0, biggestPot = 0;
  std::string bestHandCards;
  std::int32_t fold_pf = 0, fold_f = 0, fold_t = 0,
               fold_r = 0;       // before the flop, and at flop, turn and river
  bool isContactsBonus = false;  // can still be earned
  std::string client_level;
  VSLVIPData vip;
  std::int32_t dateOfBirth = 0;
  bool reboostActive = false;
  std::int32_t inGameCameraTimeout = 0;  // seconds
  PrivateTableStrategy createPrivateTableStrategy = PrivateTableStrategy::invite_first;

  // ---- By feature, as the server keeps them
  std::map<std::string, std::int32_t> ftueStates, playerAttributes;

  bool HasChipsAtTable() const { return potOnTable != 0 || lbet != 0; }  // before him or bet
  bool HasFacebook() const { return !facebookId.empty() && facebookId != "NULL"; }
  std::string LoginTypes() const;  // "ghost, fb"
  float playerTotalLevel() const { return static_cast<float>(playerLevel) + playerLevelPrg; }
};

}  // namespace Vostrel
