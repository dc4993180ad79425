/*
 * Number entry for text fields, by buttons on the screen or through a validator. KeyPad::OnCreated
 * wires the buttons to the virtual InsertText, so a derived pad gets the same texts and applies
 * its own rules. The date pad and the validator take digits only, and pull the number into its
 * range once the text has its full length.
 */
#include "Core/Helpers/KeyPads.h"

#include "Engine/Data/Format.h"
#include "Engine/UI/Button.h"

namespace Vostrel {
namespace {

const Registered<KeyPad, TMPKeyPad, TMPDateInputValidator> registered;

bool IsDigit(char32_t c) { return c >= '0' && c <= '9'; }

void EraseLast(TextField& field) {
  std::string text = field.GetText();
  while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();  // the trailing bytes of a UTF-8 character
  // What is left at the end is the character's first byte, so a two-byte é goes as a whole.
  if (!text.empty()) text.pop_back();
  field.SetText(std::move(text));
}

// Text that is no number counts as 0. With 1 to 31 and the format "00", "45" becomes "31" and "00"
// becomes "01", while "07" is kept as typed.
std::string WithinLimits(const std::string& text, std::int64_t least, std::int64_t most, const std::string& format) {
  const auto value = ParseNumber<std::int64_t>(text).value_or(0);
  if (value > most) return std::to_string(most);
  return value < least ? Boxed(least).ToString(format) : text;
}

std::string Lowered(std::string text) {
  std::ranges::transform(text, text.begin(), [](unsigned char c) { return static_cast<char>(std::tolower(c)); });
  return text;
}

}  // namespace

void KeyPad::OnCreated() {
  const auto wire = [this](const std::string& button, const std::string& text) {
    // A pad may lack some of the buttons; those that aren't found are skipped.
    if (const auto* node = GetNode().FindDescendant(button)) {
      node->Get<Button>()->onClick.Add(this, [this, text] { InsertText(text); });
    }
  };
  for (char digit = '0'; digit <= '9'; ++digit) wire(std::string("pad") + digit, std::string(1, digit));
  wire("back", "-");
}

void KeyPad::InsertText(const std::string& text) {
  if (text == "-") EraseLast(*input);
  else input->SetText(input->GetText() + text);
}

void KeyPad::Describe(Description<KeyPad>& d) { d.Base<Component>().Fields<&KeyPad::input>().Methods<&KeyPad::InsertText>(); }

void TMPKeyPad::InsertText(const std::string& text) {
  if (text == "-" || text == "backspace") return EraseLast(*input);
  if (text.empty() || !IsDigit(static_cast<unsigned char>(text[0]))) return;
  const auto limit = static_cast<std::size_t>(input->characterLimit);
  const bool isFull = input->GetText().size() == limit;
  if (isFull && _hardCharacterLimit) return;
  // A full field begins again with the new digit: at a limit of 2, "31" and then 4 gives "4".
  std::string typed = isFull ? text : input->GetText() + text;
  // An unfinished text isn't checked, since a lone 0 may still become 07.
  if (typed.size() == limit) {
    const auto field = Lowered(input->Name());
    const auto isFor = [&](std::string_view part) { return field.find(part) != std::string::npos; };
    // The field's name decides, whatever its case. One with neither part in it, such as a year,
    // has only the lower bound of 1.
    const std::int64_t most = isFor("day") ? 31 : isFor("month") ? 12 : std::numeric_limits<std::int64_t>::max();
    typed = WithinLimits(typed, 1, most, limit == 2 ? "00" : "0000");
  }
  input->SetText(std::move(typed));
}

void TMPKeyPad::Describe(Description<TMPKeyPad>& d) { d.Base<KeyPad>().Fields<&TMPKeyPad::_hardCharacterLimit>(); }

char32_t TMPDateInputValidator::Validate(std::string& text, int& caret, char32_t typed) {
  if (!IsDigit(typed)) return 0;
  const auto limit = static_cast<std::size_t>(_characterLimit);
  if (text.size() >= limit) {
    text.clear();
    caret = 0;
  }
  // The caret must lie within the text, as insert throws beyond its end; that is why clearing the
  // text also sets it to 0.
  text.insert(static_cast<std::size_t>(caret++), 1, static_cast<char>(typed));
  if (text.size() == limit) text = WithinLimits(text, _minimumValue, _maximumValue, _minimumPaddingFormat);
  return typed;
}

FIELDS(TMPDateInputValidator, &T::_characterLimit, &T::_minimumValue, &T::_maximumValue, &T::_minimumPaddingFormat)

}  // namespace Vostrel
