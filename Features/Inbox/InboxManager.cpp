/*
 * Holds the player's inbox rewards and his claims that the server hasn't settled yet. The pushes
 * at the end feed it: an inbox goes to SetInboxData, the answer to a claim to OnClaimed or, when
 * it failed, to AskWhatWasPaid. Claimed items stay in m_currentData until OnClaimed removes them
 * and adds up their rewards. While claims are open, each new inbox passes through SettleClaims
 * first, so a lost answer is made good by comparing ids.
 */
#include "Features/Inbox/InboxManager.h"

#include "App/AppManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ContactData.h"
#include "App/Session/ModelsManager.h"
#include "Core/Helpers/Joined.h"
#include "Core/Helpers/Sum.h"
#include "Core/Server/ServerPush.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Features/Friends/ContactsManager.h"

namespace Vostrel {
namespace {

constexpr double kLongestForClaim = 10;  // seconds

}  // namespace

void InboxManager::Describe(Description<InboxManager>& d) { d.Base<VSLSingleton<InboxManager>>(); }

void InboxManager::Init() {
  World::SurviveScenes(GetNode());
  // Open claims and their wait go too, or they would be settled against the inbox of the next
  // login.
  Models().LoggedOut.Add(this, [this] {
    m_currentData.clear();
    _claimed.clear();
    _awaiting.Stop();
  });
}

// ---- What there is

const InboxData* InboxManager::GetInboxDataBySenderId(const std::string& senderId) const {
  const auto found = std::ranges::find(m_currentData, senderId, &InboxData::sender);
  // Points into m_currentData, so it is good only until the inbox changes.
  return found == m_currentData.end() ? nullptr : &*found;
}

InboxManager::Items InboxManager::GetPendingContactReward() const {
  Items pending;
  std::ranges::copy_if(m_currentData, std::back_inserter(pending), [](const InboxData& item) {
    return item.type == ContactData::kContactReward || item.type == ContactData::kInviteReward;
  });
  return pending;
}

std::int32_t InboxManager::GetFriendsRewardsCount() const {
  const auto contacts = ContactsManager::Instance();
  return static_cast<std::int32_t>(std::ranges::count_if(m_currentData, [&](const InboxData& item) {
    const auto row = contacts->GetContact(item.sender);
    return row && row->type == ContactDataType::FRIEND;
  }));
}

void InboxManager::TellLobby() const {
  if (GetFriendsRewardsCount() > 0) Hud().UpdateScreen(VSLScreensEnum::LOBBY, "rewards");
}

void InboxManager::SetInboxData(Items items) {
  // The server may send a longer type that contains "contact_reward".
  for (auto& item : items) {
    // GetPendingContactReward compares whole types, so the longer one is replaced before it is
    // stored.
    if (item.type.find(ContactData::kContactReward) != std::string::npos) item.type = ContactData::kContactReward;
  }
  // Must come before the new items are stored: OnClaimed looks up the rewards in the old list, and
  // the paid ones are missing from the new one.
  if (!_claimed.empty()) SettleClaims(items);
  const auto ids = [](const Items& all) {
    std::set<std::int32_t> set;
    for (const auto& item : all) set.insert(item.id);
    return set;
  };
  // Compared as sets of ids, so a mere change of order calls no listener. Other changes to known
  // items are stored without a call.
  const bool isNew = ids(items) != ids(m_currentData);
  m_currentData = std::move(items);
  if (isNew) OnInboxDataUpdated.SafeInvoke(m_currentData);
  TellLobby();
}

// ---- Collecting

void InboxManager::ClaimInboxData(const std::vector<std::int32_t>& ids) {
  if (ids.empty()) return;
  AppManager::Instance()->Send(VSLNetworkEnum::INBOX_MESSAGE_CLAIM, Boxed(Joined(ids, ",")));
  _claimed.insert(ids.begin(), ids.end());
  // An inbox asked for earlier may still list the new ids. With the flag left on, it would end
  // this claim as unpaid.
  _isInDoubt = false;
  _awaiting.Stop();
  _awaiting = StartRoutine(AwaitAnswer());
}

// Waits up to 10 seconds, or less when the socket is lost, and asks for the inbox once there is a
// connection. OnClaimed stops this routine when no claim is open any more.
Routine InboxManager::AwaitAnswer() {
  const double end = Clock::RealTime() + kLongestForClaim;
  while (VSLSocketIOHandler::IsSocketConnected && Clock::RealTime() < end) co_await NextFrame();
  co_await Connected();
  AskWhatWasPaid();
}

void InboxManager::AskWhatWasPaid() {
  _isInDoubt = true;
  AppManager::Instance()->Send(VSLNetworkEnum::GET_INBOX);
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
}

void InboxManager::SettleClaims(const Items& items) {
  std::vector<std::int32_t> paid;
  // A claimed id that the inbox no longer lists counts as paid: with claims 4 and 7 and an inbox
  // of 7 and 9, 4 is paid and 7 stays open.
  std::ranges::copy_if(_claimed, std::back_inserter(paid), [&](auto id) { return std::ranges::count(items, id, &InboxData::id) == 0; });
  OnClaimed(paid);
  // Without doubt, 7 goes on waiting for its answer. In doubt this inbox is final: the claim on 7
  // is dropped, but the item stays in the inbox and can be claimed again.
  if (!std::exchange(_isInDoubt, false) || _claimed.empty()) return;
  _claimed.clear();
  _awaiting.Stop();
  const auto& claimed = AppManager::Instance()->onClaimedInboxReward;
  if (claimed) claimed.SafeInvoke(0);
  else ShowError({"Your chips couldn’t be collected. They wait for you in the lobby."});
}

void InboxManager::ClaimInboxDataBySender(const std::string& playerId) {
  const auto found = std::ranges::find_if(m_currentData, [&](const InboxData& item) { return item.sender == playerId && item.reward > 0; });
  if (found != m_currentData.end()) ClaimInboxData({found->id});
}

void InboxManager::ClaimInboxDataBySenders(const std::vector<std::pair<std::string, std::string>>& sendersAndTypes) {
  std::vector<std::int32_t> claimed;  // several may be from one friend
  for (const auto& [sender, type] : sendersAndTypes) {
    // Items already picked are passed over, so two equal pairs pick two different rewards of that
    // sender.
    const auto found = std::ranges::find_if(m_currentData, [&](const InboxData& item) {
      return item.sender == sender && item.type == type && std::ranges::count(claimed, item.id) == 0;
    });
    if (found != m_currentData.end()) claimed.push_back(found->id);
  }
  ClaimInboxData(claimed);
}

void InboxManager::OnClaimed(const std::vector<std::int32_t>& ids) {
  std::int64_t sum = 0;
  bool isNews = false;
  for (const auto id : ids) {
    _claimed.erase(id);
    const auto item = std::ranges::find(m_currentData, id, &InboxData::id);
    // An id settled before has no item left, so a claim confirmed both by an inbox and by its own
    // answer adds its reward once.
    if (item == m_currentData.end()) continue;
    isNews = true;
    sum = Sum(sum, item->reward);
    // Copied, as the erase on the next line destroys the item.
    const auto sender = item->sender;
    m_currentData.erase(item);
    ContactsManager::Instance()->RemoveReward(sender);
  }
  if (_claimed.empty()) _awaiting.Stop();
  if (!isNews) return;
  OnInboxDataUpdated.SafeInvoke(m_currentData);
  if (m_currentData.empty()) Hud().UpdateScreen(VSLScreensEnum::LOBBY, "no_rewards");
  // A listener shows the reward itself; without one it is shown here.
  const auto& claimed = AppManager::Instance()->onClaimedInboxReward;
  if (claimed) claimed.SafeInvoke(sum);
  else if (sum > 0) Hud().CheckAndSetReward(sum);
}

// ---- From the server

namespace {

void OnGotInbox(const Json& message) {
  InboxResponse response;
  const auto* members = message.if_object();
  // A message without "inbox_data" must not pass for an empty inbox, in which every open claim
  // would count as paid.
  if (!members || !members->contains("inbox_data") || !FieldNameJson().ReadJson(message, response)) return;
  if (!response.IsError()) InboxManager::Instance()->SetInboxData(std::move(response.inbox_data));
}

void OnGotInboxClaimReward(const InboxClaimRewardResponse& response) {
  if (response.success) InboxManager::Instance()->OnClaimed(response.id);
  else InboxManager::Instance()->AskWhatWasPaid();
}

const ServerPushes pushes{
    {"gotInbox", Push<OnGotInbox>},
    {"gotInboxClaimReward", Push<OnGotInboxClaimReward>},
};

}  // namespace
}  // namespace Vostrel
