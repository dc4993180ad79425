/*
 * Fills one place of the ranking and fetches the player's name and face for it. Initialize sets at
 * once what the entry data holds, and ShowPlayer adds the profile later, if the row still belongs
 * to the same player. CountRankFrom counts to the rank that Initialize stored, so it must come
 * after it.
 */
#include "Features/ChipMaster/VSLChipmasterLeaderboardEntryComponent.h"

#include "Core/Helpers/Numbers.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Helpers/VSLPlayerUtils.h"
#include "Engine/Sound/Sound.h"
#include "Features/ChipMaster/ChipMasterPeople.h"

namespace Vostrel {
namespace {

const Registered<VSLChipmasterLeaderboardEntryComponent> registered;

}  // namespace

void VSLChipmasterLeaderboardEntryComponent::Describe(Description<VSLChipmasterLeaderboardEntryComponent>& d) {
  using T = VSLChipmasterLeaderboardEntryComponent;
  d.Base<VSLBaseMono>().Injected<&T::_chipmasterService>().Methods<&T::ScrollCellIndex>();
  d.Fields<&T::rankImage, &T::playerProfileImage, &T::playerProfileBgImage, &T::rankLabel, &T::nameLabel, &T::earnedLabel, &T::reward,
           &T::yourPlaceBackground>();
}

void VSLChipmasterLeaderboardEntryComponent::Initialize(const VSLChipmasterLeaderboardEntryData& data) {
  if (!_chipmasterService) Init();
  const auto settings = _chipmasterService->LocalSettings();
  if (!settings) return;
  _rank = data.Rank;
  const bool winsAnything = data.ChipmasterReward && data.ChipmasterReward->ItemAmount > 0;
  // With three sprites, ranks 1 to 3 that win something get the medals at index 0 to 2; rank 4
  // shows its number.
  const bool hasMedal = winsAnything && data.Rank >= 1 && data.Rank <= std::ssize(settings->RankSprites);
  rankImage->GetNode().SetActive(hasMedal);
  if (hasMedal) rankImage->sprite = settings->RankSprites[data.Rank - 1];
  rankLabel->GetNode().SetActive(!hasMedal);
  rankLabel->text = data.Rank > 0 ? std::to_string(data.Rank) : "";
  earnedLabel->text =
      data.Earned > settings->ThresholdToShowEmptyValue ? VSLGeneralUtils::RoundAndAddSuffix(data.Earned) : settings->ZeroRewardText;
  reward->GetNode().SetActive(winsAnything);
  if (winsAnything) reward->Init(*data.ChipmasterReward);
  yourPlaceBackground->SetActive(data.Cid == VSLPlayerUtils::GetCID());
  // The same player again keeps the name and picture he has, without another fetch.
  if (std::exchange(_currentCid, data.Cid) == data.Cid) return;
  nameLabel->text = "";
  // The provisional picture depends on the rank: 1 gives "0", 10 gives "9", and 11 gives "0"
  // again.
  _picture.Show(*this, playerProfileBgImage, playerProfileImage, std::to_string((data.Rank % 10 + 9) % 10), false);
  ShowFace(false);  // a recycled row must not show its former player
  ShowPlayer(data.Cid);
}

void VSLChipmasterLeaderboardEntryComponent::CountRankFrom(std::int32_t rank, float delay, float seconds) {
  rankImage->GetNode().SetActive(false);
  rankLabel->GetNode().SetActive(true);
  rankLabel->text = std::to_string(rank);
  // The tween may deliver the same whole number several times; the click sounds only when the text
  // changes.
  const auto show = [label = rankLabel](std::int32_t now) {
    const auto text = std::to_string(now);
    if (std::exchange(label->text, text) != text) Sound::Play("Spin_click");
  };
  Tween::Value(rank, _rank, seconds, show).Ease(Ease::InOutSine).Delay(delay).Target(*this);
}

void VSLChipmasterLeaderboardEntryComponent::ShowFace(bool isShown) {
  for (const auto& part : {playerProfileBgImage, playerProfileImage}) part->GetNode().SetActive(isShown);
}

// Takes the id by value, since the caller's data may be gone when the profile comes.
Task<> VSLChipmasterLeaderboardEntryComponent::ShowPlayer(std::string cid) {
  co_await EndWith(this);
  const auto profile = co_await FetchProfileData(cid);
  if (cid != _currentCid) co_return;
  // Without a profile the provisional picture is shown, and the name stays empty.
  ShowFace(true);
  if (!profile) co_return;
  nameLabel->text = TextHelper::FirstName(profile->full_name);
  _picture.Show(*this, playerProfileBgImage, playerProfileImage, profile->avatar, HasOwnPicture(*profile));
}

}  // namespace Vostrel
