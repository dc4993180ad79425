/*
 * Checks what the logger writes and where it goes. Lines carry the file, method and line they were
 * logged from, so part of the test is about cutting a bare method name out of a full function
 * signature. The rest tells apart the two lists that a call can end up in, the logged lines and
 * the reports, for exceptions and for formats that don't fit their arguments.
 */
#include "Core/Base/DRKException.h"
#include "Tests/Core/Program.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Logger : ProgramTest {};

// The expected places are distances from this line: the call in Plain is 2 below, those in Typed,
// Lambda and Coroutine 5, 9 and 12. A line added or removed from here to the end of Speaker shifts
// them, so the numbers in the test must change with it.
constexpr auto kHere = __LINE__;
struct Speaker {
  static void Plain() { VSLLogger::Log("a"); }
  template <class T>
  std::vector<T> Typed(const std::vector<T>& list) {
    VSLLogger::Log(list.size());
    return list;
  }
  void Lambda() {
    [] { VSLLogger::LogError(true); }();
  }
  Task<> Coroutine(std::string text) {
    VSLLogger::LogWarning(text);
    co_return;
  }
};

// The lambda goes by the name of the method around it. Only the error has a prefix, and the
// coroutine's line is there although nobody awaits it.
TEST_F(Logger, LinesNameFileMethodAndLine) {
  Speaker speaker;
  speaker.Plain();
  speaker.Typed(std::vector<int>{1, 2});
  speaker.Lambda();
  speaker.Coroutine("b");
  const auto place = [](const char* method, int below) {
    return "[LoggerTest." + std::string(method) + ":" + std::to_string(kHere + below) + "] ";
  };
  EXPECT_THAT(VSLCrashReports::Lines(), ElementsAre(place("Plain", 2) + "a", place("Typed", 5) + "2",
                                                    "Error: " + place("Lambda", 9) + "True", place("Coroutine", 12) + "b"));
}

// Template arguments, return types and trailing brackets must not be taken for the name. A
// lambda's operator() yields the enclosing method, but a class's own operator() keeps its name.
TEST_F(Logger, FindsTheBareMethodName) {
  const std::pair<const char*, const char*> cases[] = {
      {"int main()", "main"},
      {"", ""},
      {"Vostrel::Box<T>::Box() [T = int]", "Box"},
      {"Vostrel::Box<T>::~Box() [T = std::pair<int, int>]", "~Box"},
      {"auto Vostrel::Box<int>::Get<std::map<int, int> >(const std::map<int, int>&)::(anonymous class)::operator()(auto) const [x:auto = "
       "int]",
       "Get"},
      {"bool Vostrel::Box<T>::operator<(int) const [T = int]", "operator<"},
      {"void Vostrel::Box<T>::operator()(int) const [T = int]", "operator()"},
      {"void (*Vostrel::S::Choose(int))(int)", "Choose"},
      {"void Vostrel::(anonymous namespace)::Local()", "Local"},
      {"auto Vostrel::S::Co()::(anonymous class)::operator()() const", "Co"},
  };
  for (const auto& [function, method] : cases) EXPECT_EQ(MethodName(function), method) << function;
}

// Each exception becomes a report, while only a message that isn't null becomes a line as well.
TEST_F(Logger, ExceptionsAreReportsAndTheirMessagesLines) {
  const char* none = nullptr;
  VSLLogger::LogException(DRKException("no cards"), none);
  EXPECT_THAT(Logged(), IsEmpty());
  VSLLogger::LogException(DRKException("no chips"), "while buying in");
  EXPECT_THAT(Logged(), ElementsAre("while buying in"));
  // Holds only as long as the logging call is on the very next line.
  const auto line = std::to_string(__LINE__ + 1);
  VSLLogger::LogException("no table");
  EXPECT_THAT(Reported(), ElementsAre("no cards", "no chips", "[LoggerTest.TestBody:" + line + "] no table"));
}

// With an argument missing there is one report and no line at all, not even the raw format.
TEST_F(Logger, ABadFormatIsReportedAndNotThrown) {
  VSLLogger::LogWarningFormat("{0} of {1}", 1);
  EXPECT_THAT(Logged(), IsEmpty());
  EXPECT_EQ(Reported().size(), 1u);
  VSLLogger::LogWarningFormat("{0} of {1}", 1, 2);
  EXPECT_THAT(Logged(), ElementsAre("1 of 2"));
}

}  // namespace
}  // namespace Vostrel
