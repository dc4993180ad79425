/*
 * Fills a card from one inbox item and keeps that item, so that GetCollectData can later tell
 * which reward to collect.
 */
#include "Features/Friends/RewardCard.h"

#include "Core/Helpers/Strings.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Animation/Animator.h"

namespace Vostrel {

const Registered<RewardCard> registered;

void RewardCard::Init(InboxData data) {
  // The argument is moved from here on, so the lines below read rewardData.
  rewardData = std::move(data);
  nameText->text = TextHelper::FirstName(rewardData.displayName);
  rewardText->text = TextHelper::CurrencyString(rewardData.reward, true, "");
  _picture.Show(*this, avatarBG, avatar, rewardData.avatar, VSLGeneralUtils::IsValidFacebookID(rewardData.avatar));
}

void RewardCard::RevealAnimation() { GetNode().Get<Animator>()->CrossFade("card_flip_animation", 0.25f); }

FIELDS_OF(Component, RewardCard, &T::nameText, &T::rewardText, &T::avatar, &T::avatarBG)

}  // namespace Vostrel
