/*
 * Keeps the last won hands and shows them in a sheet that slides up from the bottom. Each table
 * state offers its winners to GameActionsLog; when a hand is new, Refresh sets the mark and the
 * number of rows. The scroller then asks each GameActionItem to fill itself by index, and the item
 * finds the log through its parent panel. Swipes, the button and pulling the list change the
 * sheet's size, and Slide moves it there.
 */
#include "Features/Table/Panels/GameActionsDisplay.h"

#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Format.h"
#include "Features/Friends/Names.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<GameActionItemEntry, GameActionItem, GameActionsDisplay> registered;

constexpr float kSlide = 0.3f, kPulledDown = 30, kLongSwipe = 100;
constexpr float kTitleHeight = 96, kCardsHeight = 140, kRowMargin = 44, kInfoHeight = 308;

std::string LowerCased(std::string text) {
  std::ranges::transform(text, text.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
  return text;
}

// "Ann", "Ann and Ben", "Ann, Ben and Cleo"
std::string Joined(const std::vector<std::string>& names) {
  std::string all;
  for (std::size_t i = 0; i < names.size(); ++i) {
    if (i > 0) all += i + 1 == names.size() ? " and " : ", ";
    all += names[i];
  }
  return all;
}

}  // namespace

// ---- The log

bool GameActionsLog::Add(const Hand& hand) {
  // Works on a copy, without the winners who have nothing to display. What is left isn't empty, so
  // front() is valid here and for each stored hand.
  Hand won = hand;
  std::erase_if(won, [](const auto& winner) { return winner.winDisplay.empty(); });
  if (won.empty()) return false;
  const auto isSame = [&](const Hand& other) { return other.front().gameNumber == won.front().gameNumber; };
  // The same winners can come with several states; the game number keeps the hand from being
  // listed twice.
  if (std::ranges::any_of(m_gamesData, isSame)) return false;
  m_gamesData.insert(m_gamesData.begin(), std::move(won));
  // On reaching 30 hands the oldest goes, which leaves 29, and with the welcome row the list has
  // 30 rows.
  if (m_gamesData.size() >= k_maxGameActionItems) m_gamesData.pop_back();
  return true;
}

std::vector<GameActionsLog::Line> GameActionsLog::LinesOf(const Hand& hand) {
  std::vector<Line> lines;
  std::vector<std::pair<GameModel::WinnerData, std::vector<std::string>>> splits;  // each split pot, and the names of those who share it
  std::optional<Line> beforeShowdown;
  for (const auto& one : hand) {
    const auto name = NameInText(one.displayName);
    if (one.winType == "split") {
      // Winners with the same winning cards share one line. Its amount and hand name come from the
      // last of them, as each overwrites the data of the one before.
      const auto same = std::ranges::find(splits, one.winCards, [](const auto& split) { return split.first.winCards; });
      auto& split = same == splits.end() ? splits.emplace_back() : *same;
      split.first = one;
      split.second.push_back(name);
    } else if (!one.winType.empty() && one.winType != "win" && one.winType != "side" && one.winType != "fold") {
      // Other types make no line, while an empty type is treated as a win.
      continue;
    } else if (one.winCards.empty()) {
      // Kept aside to become the last line; if there are several, the last one stays.
      beforeShowdown = {Format("{0} wins {1} before showdown", name, one.winDisplay), ""};
    } else {
      lines.push_back({Format("{0} wins {1} with a {2}", name, one.winDisplay, LowerCased(one.winName)), one.winCards});
    }
  }
  for (const auto& [last, names] : splits) {
    lines.push_back({Format("{0} win {1} with a {2}", Joined(names), last.winDisplay, LowerCased(last.winName)), last.winCards});
  }
  if (beforeShowdown) lines.push_back(*beforeShowdown);
  return lines;
}

// ---- Its rows

FIELDS_OF(Component, GameActionItemEntry, &T::m_title, &T::m_cardsRoot, &T::m_hand)

float GameActionItemEntry::Populate(const GameActionsLog::Line& line) {
  m_title->text = line.title;
  const auto cards = CardBuilderBase::CardsIn(line.cards);
  // Cards are shown only if there is one for each place; otherwise the whole row of cards is
  // hidden, so no place keeps the cards of a reused row.
  const bool areShown = cards.size() >= m_hand.size();
  for (std::size_t i = 0; areShown && i < m_hand.size(); ++i) m_hand[i]->BuildCard(cards[i]);
  m_cardsRoot->SetActive(areShown);
  return kTitleHeight + (areShown ? kCardsHeight : 0);
}

void GameActionItem::Describe(Description<GameActionItem>& d) {
  using T = GameActionItem;
  d.Base<VSLLoopScrollRectItem>().Fields<&T::m_info, &T::text_title, &T::m_entries, &T::m_layout>();
  d.Methods<&T::ScrollCellIndex>();
}

void GameActionItem::ScrollCellIndex(int index) {
  const auto* log = GetNode().GetInParents<GameActionsDisplay>();
  if (!log) return;
  const auto& hands = log->Log().Hands();
  std::vector<GameActionsLog::Line> lines;
  // Row 0 is the greeting, so row 1 shows hands[0], the latest. An index beyond the log gives no
  // lines.
  if (index > 0 && index <= static_cast<int>(hands.size())) {
    lines = GameActionsLog::LinesOf(hands[static_cast<std::size_t>(index) - 1]);
  }
  m_info->SetActive(index == 0);
  if (index == 0) text_title->text = GameActionsDisplay::Welcome();
  float height = kRowMargin / 2;
  for (std::size_t i = 0; i < m_entries.size(); ++i) {
    Node& entry = m_entries[i]->GetNode();
    entry.SetActive(i < lines.size());
    if (i >= lines.size()) continue;
    // Lines are stacked downwards from half the margin. A line with cards and then one without lie
    // at -22 and -258, since the first takes 96 + 140 = 236; the row is 22 + 236 + 96 + 22 = 376
    // high.
    entry.SetAnchoredPosition({0, -height});
    height += m_entries[i]->Populate(lines[i]);
  }
  SetSize({0, index == 0 ? kInfoHeight : height + kRowMargin / 2});
}

// ---- The panel

void GameActionsDisplay::Describe(Description<GameActionsDisplay>& d) {
  using T = GameActionsDisplay;
  d.Base<TablePanel>().Fields<&T::m_scroller, &T::m_gestureRecognizer, &T::newMark, &T::partialHeight>();
  d.Methods<&T::OnButtonPressed>();
}

void GameActionsDisplay::OnStart() {
  // Remembered before any slide, because Slide and OnSwipe move this edge and reckon from its
  // first value.
  _listFoot = m_scroller->GetNode().OffsetMin().y;
  m_gestureRecognizer->Swipe.Add(this, &GameActionsDisplay::OnSwipe);
  m_gestureRecognizer->SwipeEnd.Add(this, &GameActionsDisplay::OnSwipeEnd);
  m_scroller->OnDragBoundOffset.Add(this, &GameActionsDisplay::OnDragReachBounds);
  if (auto* table = GetNode().GetInParents<MiniGestureRecognizer>()) {
    table->SwipeEnd.Add(this, [this, table](MiniGestureRecognizer::SwipeDirection direction) {
      // The table's own recognizer opens the sheet too, but only for an upward swipe longer than
      // 100, so that short ones don't.
      const bool isUp = direction == MiniGestureRecognizer::SwipeDirection::Up && table->Length() > kLongSwipe;
      if (isUp && !Table().IsTableEmpty()) Open();
    });
  }
  TablePanel::OnStart();
}

std::string GameActionsDisplay::Welcome() {
  const auto& player = Models().playerModel;
  const auto& joined = Table().joinedGameData;
  const auto name = player ? TextHelper::FirstName(player->playerDisplay) : "";
  const bool hasStakes = joined && joined->sb > 0 && joined->bb > 0;
  const auto stakes = hasStakes ? TextHelper::CurrencyString(joined->sb) + "/" + TextHelper::CurrencyString(joined->bb) : "$250K/$500K";
  return Format("<b>Welcome {0}</b>, the stakes are {1}", name.empty() ? "Player" : NameInText(name), stakes);
}

void GameActionsDisplay::OnState() {
  // True when the game id has changed since the last state; the hands of the former table are then
  // dropped before new ones are added.
  if (std::exchange(_gameId, Models().curGameId) != Models().curGameId) {
    _log.Clear();
    Refresh();
  }
  const auto& game = Table().gameData;
  if (game && _log.Add(game->winnersData)) Refresh();
}

void GameActionsDisplay::Refresh() {
  newMark->SetActive(!IsOpen() && !_log.Hands().empty());
  // One more than the hands, for the greeting, so an empty log still has a row.
  m_scroller->totalCount = static_cast<int>(_log.Hands().size()) + 1;
  // A hidden list isn't refilled; OnOpen calls Refresh when it is needed.
  if (m_scroller->GetNode().IsActiveInHierarchy()) m_scroller->RefillCells();
}

void GameActionsDisplay::OnButtonPressed() {
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON);
  IsOpen() ? Close() : Open();
}

void GameActionsDisplay::OnOpen() {
  // Puts the sheet below the edge first, so that it slides in from there wherever it was left.
  content->SetAnchoredPosition({content->AnchoredPosition().x, Place(DisplaySize::Hidden)});
  Refresh();
}

Tween GameActionsDisplay::Move(bool isOpening) {
  _size = isOpening ? DisplaySize::Partial : DisplaySize::Hidden;
  return Slide();
}

void GameActionsDisplay::SetDisplaySize(DisplaySize size) {
  if (size == DisplaySize::Hidden) return Close();
  if (!IsOpen()) return Open();
  _size = size;
  Slide();
}

float GameActionsDisplay::Place(DisplaySize size) const {
  const float height = content->Size().y;
  // With a height of 1500 and a partial height of 800, the sheet rests at 0 when full, at -700
  // when partial and at -1500 when hidden.
  return size == DisplaySize::Full ? 0 : size == DisplaySize::Partial ? partialHeight - height : -height;
}

Tween GameActionsDisplay::Slide() {
  // An earlier slide still running would pull the sheet to its old goal at the same time.
  _slide.Kill();
  const float place = Place(_size);
  // The list ends at the sheet's visible edge, however far the sheet is out.
  Node& list = m_scroller->GetNode();
  // At a place of -700 the list's lower edge is raised by 700, so its last rows can be scrolled
  // into view. When hiding, it stays as it is.
  if (_size != DisplaySize::Hidden) list.SetOffsets({list.OffsetMin().x, _listFoot - place}, list.OffsetMax());
  _slide = Tween::MoveY(*content, place, kSlide).Ease(Ease::OutCubic);
  return _slide;
}

void GameActionsDisplay::OnSwipe(Vector2 movement) {
  if (!IsOpen()) return;
  _slide.Kill();
  Node& list = m_scroller->GetNode();
  list.SetOffsets({list.OffsetMin().x, _listFoot}, list.OffsetMax());  // more of it comes with the finger
  // The movement is added to the place where the sheet rests, not to where it is now, so it counts
  // from the start of the swipe. The sheet can't leave the range from hidden to full.
  const float y = std::clamp(Place(_size) + movement.y, Place(DisplaySize::Hidden), 0.f);
  content->SetAnchoredPosition({content->AnchoredPosition().x, y});
}

void GameActionsDisplay::OnSwipeEnd(MiniGestureRecognizer::SwipeDirection direction) {
  if (!IsOpen()) return;
  // Down closes from either size. A swipe that is neither down nor up slides the sheet back to its
  // present size, which undoes the drag.
  if (direction == MiniGestureRecognizer::SwipeDirection::Down) Close();
  else SetDisplaySize(direction == MiniGestureRecognizer::SwipeDirection::Up ? DisplaySize::Full : _size);
}

void GameActionsDisplay::OnDragReachBounds(VSLLoopScrollRect*, Vector2 offset) {
  // Only the full sheet shrinks this way, when its list is pulled more than 30 past its bound.
  if (_size == DisplaySize::Full && offset.y > kPulledDown) SetDisplaySize(DisplaySize::Partial);
}

}  // namespace Vostrel
