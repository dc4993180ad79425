#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Data/Format.h"

// How the placeholders of label texts write their arguments; see Engine/Data/Format.h.
namespace Vostrel {

// Amounts: "12.3K", or "12,345" when not short. Unlike the texts of TextHelper, below 10,000 it shortens nothing.
class VSLCurrencyFormatProvider : public CustomFormatter {
 public:
  VSLCurrencyFormatProvider() = default;
  VSLCurrencyFormatProvider(std::string prefix, bool isShort, int maxDecimals)
      : _prefix(std::move(prefix)), _isShort(isShort), _maxDecimals(maxDecimals) {}
  std::string Format(std::string_view format, const Boxed& argument) const override;

 private:
  std::string _prefix;
  bool _isShort = true;
  int _maxDecimals = 1;
};

// {0:kilo} is a number in short form. Texts that are numbers count as such.
class VSLCustomFormatter : public CustomFormatter {
 public:
  static constexpr std::string_view FORMAT_KILO = "kilo";
  std::string Format(std::string_view format, const Boxed& argument) const override;
};

// Time spans: "1d 5h", "2h 5m" ({0:showSeconds}: "2h 5m 9s"), "45s".
class VSLTimeFormatProvider : public CustomFormatter {
 public:
  std::string Format(std::string_view format, const Boxed& argument) const override;
};

// A text from the server with its arguments.
class VSLTextFormatData {
 public:
  // The formatter must outlive it.
  explicit VSLTextFormatData(const CustomFormatter& formatter) : _customFormatter(&formatter) {}
  std::string ToString() const;
  static void Describe(Description<VSLTextFormatData>& d);

  std::string text;
  std::vector<std::string> args;

 private:
  const CustomFormatter* _customFormatter;
};

}  // namespace Vostrel
