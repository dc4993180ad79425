#include "Features/Friends/RewardCard.h"

#include "Core/Data/IVSLPlayerPictures.h"
#include "Core/Helpers/TextHelper.h"

namespace Vostrel {

const Registered<RewardCard> registered;

void RewardCard::Init(InboxData data) {
  rewardData = std::move(data);
  nameText->leftToRight = true;  // the name comes in the order in which it is shown
  nameText->text = TextHelper::GetFirstNameFromName(rewardData.displayName);
  rewardText->text = TextHelper::CurrencyString(rewardData.reward, true, "");
  const auto pictures = IVSLPlayerPictures::Current;
  if (!pictures) return;
  avatar->GetNode().SetActive(true);
  avatar->sprite = pictures->GetDefaultAvatar(rewardData.avatar);
  avatarBG->color = pictures->GetDefaultColor(rewardData.avatar);
  pictures->LoadSocialPicture(rewardData.avatar, {this, &RewardCard::OnAvatarLoaded});
}

void RewardCard::OnAvatarLoaded(const Ref<Sprite>& picture) {
  if (!picture) return;
  avatar->GetNode().SetActive(false);
  avatarBG->sprite = picture;
  avatarBG->color = Color::White();
}

void RewardCard::RevealAnimation() { GetNode().Get<Animator>()->CrossFade("card_flip_animation", 0.25f); }

FIELDS_OF(Component, RewardCard, &T::nameText, &T::rewardText, &T::avatar, &T::avatarBG)

}  // namespace Vostrel
