/*
 * Works on real files in a scratch data folder to check what survives a restart, a damaged file
 * and a failed write. Preferences and secure values are written, then read again or altered on
 * disk behind the engine's back. Settings are layered from a file, environment variables and the
 * command line. Tests that change state of the whole process, such as the report sink, file size
 * limit, environment or package folder, put it back before they end.
 */
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/stat.h>

#include <csignal>
#include <fstream>

#include "Engine/Base/Report.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/SecureStorage.h"
#include "Engine/Data/Settings.h"
#include "Tests/Engine/Data/ScratchData.h"

namespace {

using namespace Engine;
using testing::HasSubstr;

// Collects what the engine complains about.
struct Complaints {
  std::string text;
  Complaints() {
    // Both callbacks keep a pointer to this object, so it must stay where it is until the
    // destructor replaces them.
    SetReportSink({[this](std::string_view line, const std::source_location&) { text += line; },
                   [this](const std::exception& error, const std::source_location&) { text += error.what(); }});
  }
  ~Complaints() { SetReportSink({}); }
};

// What the next start of the program would see.
void StartAgain() {
  const auto folder = Folders::Data();
  Folders::SetData(folder / "elsewhere");
  // Asking for any key while another folder is set makes Preferences drop what it holds in memory.
  // After the switch back it has to read the file again, and changes that weren't saved are gone.
  Preferences::HasKey("");
  Folders::SetData(folder);
}

TEST(JoinBelow, RefusesNamesThatLeaveTheFolder) {
  EXPECT_EQ(JoinBelow("/data", "banners/a..b.png"), "/data/banners/a..b.png");
  // "a/.." stays inside but names the folder itself, which is refused as well. Two dots within a
  // name, as in a..b.png above, are fine.
  for (const auto name : {"", "/etc/passwd", "..", "../x", "a/../../x", "a/.."}) {
    EXPECT_THROW(JoinBelow("/data", name), std::invalid_argument) << name;
  }
}

TEST(WriteFile, ReplacesAsAWholeOrNotAtAll) {
  const ScratchData data;
  WriteFile(data / "a/b.txt", "old");
  WriteFile(data / "a/b.txt", "new");
  EXPECT_EQ(ReadFile(data / "a/b.txt"), "new");
  // A folder can't be replaced by a file. The count after it shows that the failed attempt left no
  // temporary file next to "a".
  EXPECT_THROW(WriteFile(data / "a", "x"), std::system_error);
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(Folders::Data()), {}), 1);
  EXPECT_FALSE(ReadFile(data / "a"));
  EXPECT_FALSE(ReadFile(data / "none"));
}

TEST(RemoveUnfinishedFiles, LeavesTheRestAndWhatIsBeingWritten) {
  const ScratchData data;
  const auto old = std::filesystem::file_time_type::clock::now() - std::chrono::hours(1);
  for (const auto* name : {"bundles/a.bundle", "bundles/a.bundle.x1y2z3.unfinished", "now.x1y2z3.unfinished"}) {
    WriteFile(data / name, "x");
    // The last file keeps its fresh time and so counts as still being written, while the others
    // appear to be an hour old.
    if (std::string_view(name) != "now.x1y2z3.unfinished") last_write_time(data / name, old);
  }
  RemoveUnfinishedFiles();
  EXPECT_TRUE(exists(data / "bundles/a.bundle"));
  EXPECT_FALSE(exists(data / "bundles/a.bundle.x1y2z3.unfinished"));
  EXPECT_TRUE(exists(data / "now.x1y2z3.unfinished"));
}

TEST(Preferences, OutliveTheProgramOnceSaved) {
  const ScratchData data;
  Preferences::SetInt("level", 5);
  Preferences::SetFloat("volume", 1);
  // The last byte is not valid UTF-8 and still has to come back unchanged from a JSON file.
  Preferences::SetString("name", "Zoë\xff");
  Preferences::SetInt("gone", 1);
  Preferences::DeleteKey("gone");
  EXPECT_TRUE(Preferences::Save());
  // Set after saving, so the restart must bring back 5.
  Preferences::SetInt("level", 6);
  StartAgain();
  EXPECT_EQ(Preferences::GetInt("level"), 5);
  EXPECT_EQ(Preferences::GetFloat("volume"), 1);
  // The key holds a float, so asking for an int gives the fallback and not a converted 1.
  EXPECT_EQ(Preferences::GetInt("volume", 7), 7);
  EXPECT_EQ(Preferences::GetString("name"), "Zoë\xff");
  EXPECT_FALSE(Preferences::HasKey("gone"));
  Preferences::DeleteAll();
  EXPECT_EQ(Preferences::GetString("name", "x"), "x");
}

TEST(Preferences, KeepADamagedFileAside) {
  const ScratchData data;
  const Complaints complaints;
  // The temporary stream closes at the end of this statement, so the cut-off JSON is on disk
  // before the first read.
  std::ofstream(data / "preferences.json") << "{\"level\":5";
  EXPECT_FALSE(Preferences::HasKey("level"));
  EXPECT_THAT(complaints.text, HasSubstr("preferences.json is damaged"));
  Preferences::SetInt("level", 1);
  // Saving writes a new file, and the damaged content must still be found under the other name.
  EXPECT_TRUE(Preferences::Save());
  EXPECT_EQ(ReadFile(data / "preferences.json.damaged"), "{\"level\":5");
}

TEST(SecureStorage, HidesValuesAndNoticesChanges) {
  const ScratchData data;
  SecureStorage::Set("password", "hunter2");
  SecureStorage::Set("token", "abc");
  SecureStorage::Delete("token");
  EXPECT_EQ(SecureStorage::Get("password"), "hunter2");
  EXPECT_FALSE(SecureStorage::Get("token"));

  auto stored = *ReadFile(data / "secure.bin");
  EXPECT_THAT(stored, testing::Not(HasSubstr("hunter2")));
  Preferences::SetString("name", "Zoë");
  Preferences::Save();
  for (const auto name : {"secure.bin", "secure.key", "preferences.json"}) {
    struct stat facts{};
    ASSERT_EQ(stat((data / name).c_str(), &facts), 0);
    // Just the owner may read and write these files.
    EXPECT_EQ(facts.st_mode & 0777, 0600u) << name;
  }

  const Complaints complaints;
  // Flipping one bit of the last byte is enough for the whole file to be rejected.
  stored.back() ^= 1;
  WriteFile(data / "secure.bin", stored);
  EXPECT_FALSE(SecureStorage::Get("password"));
  EXPECT_THAT(complaints.text, HasSubstr("was changed from outside"));
  EXPECT_TRUE(std::filesystem::exists(data / "secure.bin.damaged"));
}

TEST(SecureStorage, ForgetsAlsoWhenTheDiskIsFull) {
  const ScratchData data;
  SecureStorage::Set("password", "hunter2");
  rlimit before{};
  getrlimit(RLIMIT_FSIZE, &before);
  // Going over the size limit raises this signal, which ends the process by default. Ignored, it
  // lets the write fail with an error instead.
  const auto handler = std::signal(SIGXFSZ, SIG_IGN);
  // The hard limit stays as it was, since an ordinary process could not raise it again afterwards.
  const rlimit full{0, before.rlim_max};
  setrlimit(RLIMIT_FSIZE, &full);
  EXPECT_ANY_THROW(SecureStorage::Delete("password"));
  setrlimit(RLIMIT_FSIZE, &before);
  std::signal(SIGXFSZ, handler);
  // The deletion failed on disk and threw, but the value must no longer be handed out.
  EXPECT_FALSE(SecureStorage::Get("password"));
}

TEST(Settings, TheCommandLineGoesBeforeTheEnvironmentBeforeTheFile) {
  const ScratchData data;
  const auto package = Folders::Package();
  Folders::SetPackage(data / "package");
  WriteFile(data / "package/Resources/Settings/build.json",
            R"({"servers":{"DEV":{"host":"a","port":1}},"list":[1,2],"help":"http://{servers.DEV.host}:{servers.DEV.port}/{0}"})");
  Settings::Reset();
  EXPECT_EQ(Settings::Get("servers.DEV.host"), "a");
  EXPECT_EQ(Settings::Get<std::vector<std::int32_t>>("list").size(), 2u);
  setenv("DRAVIK_SERVERS_DEV_PORT", "2", 1);
  EXPECT_EQ(Settings::Get("servers.DEV.port", 0), 2);
  char argument[] = "--servers.DEV.port=3", other[] = "--help";
  char* const arguments[] = {argument, other};
  Settings::Take(arguments);
  EXPECT_EQ(Settings::Get("servers.DEV.port", 0), 3);
  // References are filled in from the winning layer, so the port is 3 from the command line. {0}
  // names no setting and stays for a later Format, and the bare --help doesn't replace the text.
  EXPECT_EQ(Settings::Get("help"), "http://a:3/{0}");
  EXPECT_EQ(Settings::Get("servers.PRO.host", "none"), "none");
  // Without a fallback, a missing setting is an error.
  EXPECT_THROW(Settings::Get("servers.PRO.host"), std::out_of_range);
  unsetenv("DRAVIK_SERVERS_DEV_PORT");
  Folders::SetPackage(package);
  Settings::Reset();
}

}  // namespace
