/*
 * Measures the frames of a friends dialog while its long list is kept scrolling. The events
 * service is loaded first, then made-up contacts go to ContactsManager, and only then is the
 * dialog copied and initialized. Sixty frames pass before bench.Run starts.
 */
#include "Bench/FrameBench.h"
#include "Core/Events/VSLEventsService.h"
#include "Core/Services/VSLServicesLoader.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/Friends/FriendListDialog.h"

namespace {

using namespace Vostrel;

constexpr double kLimit = 0.002;  // seconds that a frame may take

// A list of 2,000 friends is flung past.
void FriendsList(benchmark::State& state) {
  FrameBench bench;
  auto& loader = Node::New("boot").Add<VSLServicesLoader>();
  loader.services = {{ServiceType<VSLEventsService>()}, {}};
  loader.InitialServicesLoad([] {});
  for (int i = 0; i < 5; ++i) RunFrame(1.0 / 60);

  ContactsResponse response;
  for (int i = 0; i < 2000; ++i) {
    // Friends share ten avatar names, so friends 3 and 13 both get "3", and every second one is
    // online, beginning with friend 1.
    response.contacts.push_back({.friendId = std::to_string(i),
                                 .online = i % 2,
                                 .displayName = "Friend Number " + std::to_string(i),
                                 .avatar = std::to_string(i % 10),
                                 .status = 1});
  }
  ContactsManager::Instance()->CreateContactsData(response);
  Node& dialog = Assets::Load<Node>("Prefabs/dialogs/tall/friends")->Copy();
  dialog.SetActive(true);
  dialog.Get<FriendListDialog>()->Initialize();
  for (int i = 0; i < 60; ++i) RunFrame(1.0 / 60);

  auto& list = *dialog.GetInChildren<VSLLoopVerticalScrollRect>();
  bench.Run(state, kLimit, [&] {
    // Near the end the list is filled anew, as it would run out of friends to scroll to. The
    // velocity is set on each call, so the fling never dies down.
    if (list.itemTypeEnd >= 1990) list.RefillCells();
    list.velocity = {0, 6000};
  });
}
BENCHMARK(FriendsList)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
