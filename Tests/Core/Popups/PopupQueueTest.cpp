/*
 * Plays short scripts against the popup queue and checks which popups open and close, and in what
 * order. Each case is a line of words: Shows logs in with fixed rules, splits the line at its
 * spaces and hands each word to Do, which turns it into a call, an event or passing time. The
 * fixture gathers openings and closings in seen, which is compared as a whole, so a popup that
 * should stay away fails the case as surely as one that is missing.
 */
#include <sstream>

#include "Tests/Core/Popups/Popups.h"

namespace Vostrel {
namespace {

// What happens, in short words:
//   +a:50LP  a request of that id and priority. L limited, U by the player, A by itself, M may repeat, D also over
//            dialogs, P also over popups, @ only in the lobby, ! no longer valid
//   -        the popup in front closes           ~2       so many seconds pass
//   dialog / done   one opens, the last closes   >GAME    another screen
//   new / played    the player has never played a hand, or has
//   hold:150        such a priority is announced lobby, flow, ready, unready, closeall: what the game tells
struct Case {
  // In seen, "a" means that popup a has opened and "-a" that it has closed.
  std::string name, steps, seen;
};
// GoogleTest finds this by its name and prints the steps when a case fails, instead of the bytes
// of the struct.
void PrintTo(const Case& one, std::ostream* out) { *out << one.steps; }

struct PopupQueue : PopupsTest, testing::WithParamInterface<Case> {
  // Splits at the colon, then lets stoi find where the number ends. "+a:50LP" gives id a, priority
  // 50 and flags "LP"; "+a:-1A" gives -1 and "A".
  void Add(const std::string& word) {
    const auto colon = word.find(':');
    const auto request = Request(word.substr(1, colon - 1));
    std::size_t end = 0;
    request->DisplayPriority = std::stoi(word.substr(colon + 1), &end);
    // Keeps its own copy of the flags, so it doesn't depend on the temporary text.
    const auto has = [flags = word.substr(colon + 1 + end)](char flag) { return flags.find(flag) != std::string::npos; };
    request->Limited = has('L');
    request->UserAction = has('U');
    request->AutoShow = has('A');
    request->PermittedMultipleAdding = has('M');
    request->CanBeShownWithOldDialogs = has('D');
    request->CanBeShownWithOtherPopups = has('P');
    if (has('@')) request->SupportingScreens = {VSLScreensEnum::LOBBY};
    if (has('!')) request->IsAutoShowValid = [] { return false; };
    // Comes last, since the queue may open the popup within this call and must find all the
    // settings in place.
    popups->AddPopupToDisplayQueue(request);
  }

  // Time is turned into frames of a tenth, rounded, plus one so that a wait ending just then is
  // surely over: "~0.3" gives 3 + 1 = 4 frames. "done" clears the dialog flag before it sends the
  // event, as listeners look at the flag. A word that isn't known fails the case, so a typing
  // error can't pass unnoticed.
  void Do(const std::string& word) {
    const auto rest = word.substr(1);
    if (word[0] == '+') Add(word);
    else if (word == "-") Front().ClosePopup();
    else if (word[0] == '~') Frames(static_cast<int>(std::stod(rest) * 10 + 0.5) + 1);
    else if (word[0] == '>') GoTo(EnumFrom<VSLScreensEnum>(rest).value());
    else if (word == "dialog") surroundings.isDialogShowing = true;
    else if (word == "done") surroundings.isDialogShowing = false, events->InvokeVSLEvent(VSLOnDialogClosedEvent());
    else if (word.starts_with("hold:")) popups->RegisterAutoOpenPriority(std::stoi(word.substr(5)));
    else if (word == "lobby") popups->OnLobbyStarted();
    else if (word == "flow") popups->OnStartLobyyFlow();
    else if (word == "new" || word == "played") surroundings.isNew = word == "new";
    else if (word == "ready") popups->OnReadyRoomOpen(true);
    else if (word == "unready") popups->OnReadyRoomOpen(false);
    else if (word == "closeall") popups->DestroyAll();
    else FAIL() << word;
  }
};

TEST_P(PopupQueue, Shows) {
  const auto flow = std::make_shared<VSLPopupFlow>();
  // Two limited popups may open, and a hold ends after four seconds; the cases below count on both
  // numbers. The same flow serves both entries, so a change of screen doesn't change the rules.
  flow->rules = std::make_shared<VSLPopupRules>(VSLPopupRules{2, 4});
  const auto flows = std::make_shared<VSLPopupFlows>(VSLPopupFlows{flow, flow});
  popups->OnLogin(flows);
  std::istringstream steps(GetParam().steps);
  for (std::string word; steps >> word;) Do(word);
  EXPECT_EQ(seen, GetParam().seen);
}

// In "OneAtATime" a opens at once because nothing is in front, and then c with 150 goes before b
// with 50. In "LimitTakesTheRest" a and b use up the limit of two, so c is dropped while d, which
// isn't limited, still opens; e is dropped later, but f opens because the player asked for it. In
// "HoldEndsByTime" a waits out three of the four seconds, b joins with the higher priority, and b
// is the one that opens when the hold ends.
INSTANTIATE_TEST_SUITE_P(Rules, PopupQueue,
                         testing::Values(Case{"OneAtATime", "+a:1 +b:50 +c:150 - - -", "a -a c -c b -b"},
                                         Case{"EqualsInOrder", "+a:1 +b:50 +c:50 +d:50 - - -", "a -a b -b c -c d"},
                                         Case{"OverPopups", "+a:1 +b:50 +c:1P - -", "a c -c -a b"},
                                         Case{"DuplicatesAreDropped", "+a:1 +a:1 +b:1 +b:1 - -", "a -a b -b"},
                                         Case{"DuplicatesMayBePermitted", "+a:1 +a:1M - -", "a -a a -a"},
                                         Case{"WaitsForDialogs", "dialog +a:50 +b:1D - done", "b -b a"},
                                         Case{"WaitsForTheReadyRoom", "ready +a:1 unready done", "a"},
                                         Case{"PlayersWishIsNowOrNever", "+a:1 +b:1U +c:1UP - -", "a c -c -a"},
                                         Case{"TwoTapsAreOneWish", "+a:1UP +a:1UP ~1 +a:1UP - -", "a a -a -a"},
                                         Case{"PlayersWishPassesTheHold", "hold:150 +a:50 +b:1U -", "b -b"},
                                         Case{"WhatHeHasSeenDoesNotOpenByItself", "hold:150 flow +a:50A +a:1U - ~5", "a -a"},
                                         Case{"BlockedPriority", "+a:-1A +b:1", "b"},
                                         Case{"InvalidOnesAreSkipped", "+a:1 +b:50! +c:1 -", "a -a c"},
                                         Case{"HoldWaitsForTheAnnounced", "hold:150 +a:50 ~1 +b:150 -", "b -b a"},
                                         Case{"AlertsPassTheHold", "hold:150 +a:50 +b:1DP -", "b -b"},
                                         Case{"HoldEndsByTime", "hold:150 flow +a:50 ~3 +b:60 ~2", "b"},
                                         Case{"HoldOfAnEarlierLobbyIsForgotten", "flow ~3 lobby hold:150 +a:50 ~2", ""},
                                         Case{"LobbyDelay", "lobby +a:1 +b:1U ~0.3 - ~0.4", "b -b a"},
                                         Case{"LimitTakesTheRest", "+a:9L +b:8L +c:7L +d:1 - - - +e:1L +f:1LU -", "a -a b -b d -d f -f"},
                                         Case{"OffersWaitForWhoHasPlayed", "new +a:9A +b:1 +c:1ADP - - played +d:1 -", "b c -c -b a -a d"},
                                         Case{"GameStartsTheCountAgain", "+a:1L - +b:1L - +c:1L >GAME +d:1L", "a -a b -b d"},
                                         Case{"OtherScreensWait", ">LOBBY >LUCKY_WHEEL +a:50@ +b:1 - >LOBBY", "b -b a"},
                                         Case{"AGameClearsAll", ">LOBBY +a:1 +b:1 >GAME +c:1 +d:1 >LOBBY", "a -a c -c"},
                                         Case{"CloseAllOpensNothing", "+a:1 +b:1P +c:1 closeall", "a b -b -a"}),
                         [](const auto& info) { return info.param.name; });

}  // namespace
}  // namespace Vostrel
