/*
 * Fills three dialogs about bringing friends to the game and acts on their buttons. Each takes its
 * data when it opens, writes it into its labels or cards and animates in; closing goes through
 * OnCloseClick, which animates out and ends in CloseNow. The reward dialog holds its cards in
 * activeCards from Show until it closes, and the claim is made from those cards, not from the
 * items it was given.
 */
#include "Features/Friends/InviteDialogs.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Helpers/Sum.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Format.h"
#include "Features/Inbox/InboxManager.h"

namespace Vostrel {
namespace {

const Registered<ConnectFecebookDialog, InvitePushNotificationsDisabledDialog, CollectInviteRewardDialog> registeredInviteDialogs;

constexpr std::size_t kCardsInRow = 3;
constexpr float kRowHeight = 410, kAroundCards = 556;
constexpr std::size_t kFilledRows = 6;  // more cards than these can be scrolled

// Names as many friends as the server allows and counts the rest. With a maximum of 2 and five
// people the names are "Ann, Bob" and the suffix is formatted with 3. A negative maximum counts as
// 0, since the cast to an unsigned size would make it huge.
std::string PrepareTitleText(const InvitePushDisabledModel& model) {
  const auto& people = model.selectedNotificationsDisabledList;
  const auto most = static_cast<std::size_t>(std::max(0, model.disabled_push_popup_max_names));
  std::string names;
  for (std::size_t i = 0; i < std::min(most, people.size()); ++i) {
    names += (i == 0 ? "" : ", ") + TextHelper::FirstName(people[i]->displayName);
  }
  // The sizes are unsigned, so the subtraction needs this check.
  if (people.size() > most) names += Format(model.disabled_push_popup_suffix, people.size() - most);
  return Format(model.disabled_push_popup_title, names);
}

}  // namespace

// ---- Facebook

void ConnectFecebookDialog::Describe(Description<ConnectFecebookDialog>& d) {
  using T = ConnectFecebookDialog;
  d.Base<VSLBaseDialog>().Fields<&T::amountLabel>().Methods<&T::OnDoneButtonClick>();
}

void ConnectFecebookDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  amountLabel->text = TextHelper::CurrencyString(Models().configData.facebookBonus, true, "");
  Animate(true);
}

// Only the button invokes OnDone; going back closes the dialog without it.
void ConnectFecebookDialog::OnDoneButtonClick() {
  OnDone.SafeInvoke();
  OnCloseClick();
}

void ConnectFecebookDialog::OnCloseClick() { Animate(false, {this, &ConnectFecebookDialog::CloseNow}); }

// ---- Friends whom no notification reaches

void InvitePushNotificationsDisabledDialog::Describe(Description<InvitePushNotificationsDisabledDialog>& d) {
  using T = InvitePushNotificationsDisabledDialog;
  d.Base<VSLBaseDialog>();
  d.Fields<&T::titleLabel, &T::messageLabel, &T::sendMessageButtonLabel, &T::shareLinkButtonLabel>();
  d.Methods<&T::OnSendMessageButtonClicked, &T::OnShareLinkButtonClicked>();
}

void InvitePushNotificationsDisabledDialog::Show(const InvitePushDisabledModel& model) {
  _model = model;
  const bool isWanted = !Trimmed(model.disabled_push_popup_title).empty() && !Trimmed(model.disabled_push_popup_suffix).empty();
  // Without a title or a suffix there is nothing to show: the dialog closes at once, and neither
  // of the model's button callbacks is called.
  if (!isWanted) return CloseDialogInstant();
  // A blank text from the server leaves the label with the text it already has.
  const auto show = [](Text& label, const std::string& text) {
    if (!Trimmed(text).empty()) label.text = text;
  };
  show(*titleLabel, PrepareTitleText(model));
  show(*messageLabel, model.disabled_push_popup_message);
  show(*sendMessageButtonLabel, model.disabled_push_popup_button_message);
  show(*shareLinkButtonLabel, model.disabled_push_popup_button_share_link);
  Animate(true);
}

void InvitePushNotificationsDisabledDialog::OnSendMessageButtonClicked() {
  _model.generateMessageCallback.SafeInvoke(_model.selectedNotificationsDisabledList);
  OnCloseClick();
}

void InvitePushNotificationsDisabledDialog::OnShareLinkButtonClicked() {
  _model.generateLinkCallback.SafeInvoke();
  OnCloseClick();
}

void InvitePushNotificationsDisabledDialog::OnCloseClick() { Animate(false, {this, &InvitePushNotificationsDisabledDialog::CloseNow}); }

// ---- Rewards

FIELDS_OF(VSLBaseDialog, CollectInviteRewardDialog, &T::cardsContainer, &T::titleText, &T::prizeText)

void CollectInviteRewardDialog::Show(const std::vector<InboxData>& items) {
  while (cardsContainer->ChildCount() > 0) DestroyNow(&cardsContainer->Child(0));
  activeCards.clear();
  const auto* card = Assets::Load<RewardCard>("Prefabs/UI/CollectRewardCard");
  std::int64_t sum = 0, inviteAmount = 0, friendAmount = 0;
  std::int32_t invited = 0, befriended = 0;
  for (const auto& item : items) {
    const bool isInvite = item.type == ContactData::kInviteReward;
    // Items of other types get no card, so they are neither summed nor claimed here.
    if (!isInvite && item.type != ContactData::kContactReward) continue;
    ++(isInvite ? invited : befriended);
    (isInvite ? inviteAmount : friendAmount) = item.reward;
    sum = Sum(sum, item.reward);
    Node& made = card->GetNode().Copy(cardsContainer.Get());
    made.SetActive(true);
    activeCards.emplace_back(made.Get<RewardCard>())->Init(item);
  }
  // These extra copies get no data and stay out of activeCards: they are not counted in the title,
  // revealed or claimed.
  if (activeCards.size() > kFilledRows) {
    for (int i = 0; i < 3; ++i) card->GetNode().Copy(cardsContainer.Get()).SetActive(true);
  }
  // The height fits one row or two: 3 cards give 556 + 410 = 966, 4 cards give 556 + 820 = 1376.
  // It grows no further, however many cards there are.
  const float shown = activeCards.size() > kCardsInRow ? 2 : 1;
  animContent->SetSize({animContent->Size().x, kAroundCards + shown * kRowHeight});
  titleText->text = std::to_string(activeCards.size()) + (activeCards.size() > 1 ? " NEW FRIENDS!" : " NEW FRIEND!");
  StartRoutine(TextHelper::AnimateNumberCountCo(prizeText, 0, sum, 4));
  StartRoutine(Reveal());
  Animate(true);
  using enum VSLDataKey;
  AnalyticsManager::LogEvent(
      VSLEventNames::new_friends_popup_opened,
      {{count, invited}, {reward, inviteAmount}, {new_friends_count, befriended}, {friend_reward, friendAmount}, {chips, sum}});
}

// Turns the cards over one after another, half a second apart: the first after 0.6 seconds, the
// third after 1.6.
Routine CollectInviteRewardDialog::Reveal() {
  co_await Seconds(0.6f);  // until the dialog has opened
  // Goes through a copy, because OnCloseClick empties activeCards and may do so while this routine
  // waits. A card may also be gone by its turn, hence the check.
  for (const auto& card : std::vector(activeCards)) {
    if (card) card->RevealAnimation();
    co_await Seconds(0.5f);
  }
}

void CollectInviteRewardDialog::OnCloseClick() {
  std::vector<std::pair<std::string, std::string>> rewards;
  // Taking the cards out of the list makes the claim happen once: a second close, by the back
  // action for instance, finds no rewards and neither claims nor logs again.
  for (const auto& card : std::exchange(activeCards, {})) rewards.push_back(card->GetCollectData());
  if (!rewards.empty()) {
    InboxManager::Instance()->ClaimInboxDataBySenders(rewards);
    // The second part of each pair is the reward's type, which tells invited players from new
    // friends.
    const auto countOf = [&](std::string_view type) {
      return static_cast<std::int32_t>(std::ranges::count_if(rewards, [&](const auto& one) { return one.second == type; }));
    };
    AnalyticsManager::LogEvent(
        VSLEventNames::friends_popup_reward_collected,
        {{VSLDataKey::count, countOf(ContactData::kInviteReward)}, {VSLDataKey::new_friends_count, countOf(ContactData::kContactReward)}});
  }
  Animate(false, {this, &CollectInviteRewardDialog::CloseNow});
}

}  // namespace Vostrel
