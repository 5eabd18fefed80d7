/*
 * Checks that a Store returns its values exactly and that failures leave a whole state behind.
 * Each test works in its own TempFolder, and a second Store opened on the same path shows what
 * reached the disk. The tests damage the file, block or close its folder, kill a child process
 * between system calls and cut a write short. SetState and StateIn serve the last two by writing
 * and checking a number and a long text that belong together.
 */
#include "engine/storage/store.h"

#include <gmock/gmock.h>
#include <signal.h>
#include <sys/mman.h>
#include <sys/ptrace.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/storage/files.h"
#include "engine/support.h"

using namespace engine;
using namespace std::string_literals;
using testing::HasSubstr;

TEST(Store, KeepsEveryKindExactly) {
  TempFolder folder;
  // The s suffix keeps what follows the zero byte; a plain literal would end there.
  std::string odd = "a=b\n\0text 3 4 小狐狸"s;
  {
    Store store(folder / "store");
    store.SetInt("lowest", INT_MIN);
    store.SetFloat("tenth", 0.1f);
    store.SetText(odd, odd);
    store.SetText("", "");
    ASSERT_TRUE(store.Save());
    // Set after the save, and closing the store doesn't write it.
    store.SetInt("not saved", 1);
  }
  Store store(folder / "store");
  EXPECT_EQ(store.GetInt("lowest"), INT_MIN);
  EXPECT_EQ(store.GetFloat("tenth"), 0.1f);
  EXPECT_EQ(store.GetText(odd), odd);
  EXPECT_TRUE(store.Has(""));
  EXPECT_FALSE(store.Has("not saved"));
  EXPECT_EQ(store.GetInt("tenth", 7), 7) << "another kind reads as the fallback";
  store.SetText("lowest", "now a text");
  EXPECT_EQ(store.GetInt("lowest", 7), 7);
}

TEST(Store, SavesOnlyChanges) {
  TempFolder folder;
  Store store(folder / "store");
  store.SetText("name", "Robin");
  ASSERT_TRUE(store.Save());
  // Removed behind the store's back: whether the file comes back tells if Save wrote anything. An
  // equal value and the deletion of an unknown key are no changes.
  DeleteFile(folder / "store");
  store.SetText("name", "Robin");
  store.Delete("nothing");
  EXPECT_TRUE(store.Save());
  EXPECT_FALSE(FileExists(folder / "store"));
  store.Delete("name");
  EXPECT_TRUE(store.Save());
  EXPECT_TRUE(FileExists(folder / "store"));
}

TEST(Store, SavesInTheBackgroundUntilTheDiskTookIt) {
  TempFolder folder;
  {
    Store store(folder / "in/store");
    for (int i = 0; i <= 20; ++i) {
      store.SetInt("turn", i);
      // Saves may still be under way when the next one is asked for. Closing the store must leave
      // the last value, 20, on disk.
      store.SaveInBackground();
    }
  }
  EXPECT_EQ(Store(folder / "in/store").GetInt("turn"), 20);

  ErrorLines expected;
  // A plain file stands where the store needs a folder, so saving fails until it is removed.
  WriteFileSafely(folder / "blocked", "");
  Store store(folder / "blocked/store");
  store.SetInt("turn", 1);
  store.SaveInBackground();
  EXPECT_FALSE(store.Save());
  DeleteFile(folder / "blocked");
  // Nothing has changed since the failed save, but the change still counts as unsaved and is
  // written now.
  EXPECT_TRUE(store.Save());
  EXPECT_EQ(Store(folder / "blocked/store").GetInt("turn"), 1);
}

TEST(Store, DeleteAllLeavesNoTraceOfThePlayer) {
  TempFolder folder;
  ErrorLines expected;
  WriteFileSafely(folder / "store", "a damaged store of Robin");
  Store store(folder / "store");
  // The damaged file leaves a copy aside and the second save a backup, so the name is in several
  // files before DeleteAll.
  for (int i = 0; i < 2; ++i) {
    store.SetText("name", "Robin" + std::to_string(i));
    store.Save();
  }
  store.DeleteAll();
  store.SetInt("first start", 0);
  ASSERT_TRUE(store.Save());
  for (auto& name : ListFiles(folder.path))
    EXPECT_THAT(*ReadFile(folder / name), testing::Not(HasSubstr("Robin"))) << name;
}

TEST(Store, AStoreInAClosedFolderIsNotWrittenOverOnceTheFolderOpens) {
  TempFolder folder;
  const std::string path = folder / "closed/store";
  Store first(path);
  first.SetInt("coins", 12);
  first.Save();

  constexpr uid_t kNobody = 65534;  // permissions don't stop root
  const uid_t user = geteuid();
  ASSERT_EQ(chmod((folder / "closed").c_str(), 0), 0);
  // As root the test becomes another user for a moment, since mode 0 wouldn't keep root out.
  // Anyone else stays who they are.
  ASSERT_EQ(seteuid(user == 0 ? kNobody : user), 0);
  Store second(path);
  // Switched back before the chmod, which only the folder's owner or root may do.
  ASSERT_EQ(seteuid(user), 0);
  ASSERT_EQ(chmod((folder / "closed").c_str(), 0700), 0);

  second.SetInt("coins", 1);
  // This store never saw the old values, so saving would destroy them. It has to refuse even now
  // that the folder is open.
  EXPECT_FALSE(second.Save());
  EXPECT_EQ(Store(path).GetInt("coins", 0), 12);
}

TEST(Store, AStoreThatCantBeReadIsKeptAside) {
  TempFolder folder;
  {
    Store store(folder / "store");
    store.SetInt("coins", 12);
    store.Save();
  }
  std::string good = *ReadFile(folder / "store");
  std::string swapped = good;
  // Turns 12 into 92. The length stays right, so only a check of the content can notice it.
  swapped[good.find("12")] = '9';
  int n = 0;
  for (const std::string& bad :
       {std::string(), good.substr(0, good.size() - 1), good + "x", swapped, std::string("store 1 ")}) {
    WriteFileSafely(folder / "store", bad);
    // With a backup present the store could recover the coins, and the test would not see it start
    // empty.
    DeleteFile(folder / "store.bak");
    ErrorLines errors;
    Store store(folder / "store");
    EXPECT_FALSE(store.Has("coins")) << bad;
    store.SetInt("coins", 1);
    store.Save();
    // The copies of earlier rounds stay in the folder, so the number goes up by one each time.
    std::string aside = "store.damaged-" + std::to_string(++n);
    EXPECT_THAT(errors.text, HasSubstr(aside));
    EXPECT_EQ(ReadFile(folder / aside), bad);
  }
}

namespace {

// Each state is a number and a long text that belong together, so that half of a state shows.
void SetState(Store& store, int state) {
  store.SetInt("state", state);
  store.SetText("record", std::string(60'000, char('A' + state)));
}
int StateIn(const std::string& path) {
  // Gives the state only if number and text match, and -1 for a mixed or missing one.
  Store store(path);
  int state = store.GetInt("state", -1);
  return store.GetText("record") == std::string(60'000, char('A' + state)) ? state : -1;
}

// Runs `work` in a child process and kills it before its n-th system call. False when it ended before that.
bool KilledAtCall(int n, const std::function<void()>& work) {
  pid_t child = fork();
  if (child == 0) {
    ptrace(PTRACE_TRACEME, 0, 0, 0);
    // Stops the child before its work, so that the parent can take over and count from there.
    raise(SIGSTOP);
    work();
    // Leaves at once, without running the parent's test code or cleanup in the child.
    _exit(0);
  }
  int status = 0;
  waitpid(child, &status, 0);
  // Resuming twice lets one call begin and finish. With n = 0 the child is killed before it does
  // any work.
  for (int i = 0; i < 2 * n && WIFSTOPPED(status); ++i) {  // it stops before and after each call
    ptrace(PTRACE_SYSCALL, child, 0, 0);
    waitpid(child, &status, 0);
  }
  if (!WIFSTOPPED(status)) {
    EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 0) << "the child failed by itself";
    return false;
  }
  kill(child, SIGKILL);
  // Collects the killed child, so that no zombie is left and its files are no longer in use.
  waitpid(child, &status, 0);
  return true;
}

}  // namespace

TEST(Store, KilledAtAnySystemCallTheNextStartHasAWholeState) {
  ErrorLines expected;
  TempFolder before;
  {
    Store store(before / "store");
    for (int i = 0; i < 2; ++i) {  // twice, so that there is a .bak
      SetState(store, 0);
      store.SetInt("turn", i);
      ASSERT_TRUE(store.Save());
    }
  }
  // Memory shared with the child: its count of finished saves is still there after the kill.
  auto* saves =
      static_cast<int*>(mmap(nullptr, sizeof(int), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  for (bool damaged : {false, true}) {
    SCOPED_TRACE(damaged ? "from a damaged file and its .bak" : "from a whole file");
    // The extra byte spoils the main file, so the children of the second round have to start from
    // the backup.
    if (damaged) AppendToFile(before / "store", "x");
    int calls = 0;
    // Kills one call later each time, until a child gets through both saves alive.
    for (bool killed = true; killed; ++calls) {
      TempFolder folder;
      std::string path = folder / "store";
      // Each child starts from the same files, whatever the one before left behind.
      std::filesystem::copy(before.path, folder.path);
      *saves = 0;
      killed = KilledAtCall(calls, [&] {
        Store store(path);
        for (int state : {1, 2}) {
          SetState(store, state);
          if (!store.Save()) _exit(1);
          ++*saves;
        }
      });
      SCOPED_TRACE("call " + std::to_string(calls));
      int saved = *saves, found = StateIn(path);
      // States are numbered like the saves, starting from 0. One more than counted is right too:
      // the kill may fall after the file was replaced but before the count went up.
      ASSERT_TRUE(found == saved || found == saved + 1) << "found " << found << " after " << saved << " saves";
      ASSERT_TRUE(killed || found == 2);

      // Now the main file is spoiled on purpose, so StateIn can only succeed through the backup.
      DeleteFile(path);
      AppendToFile(path, "damaged");
      ASSERT_NE(StateIn(path), -1) << "there was no good .bak";
      Store survivor(path);
      // What the kill left behind must not stop the next program from saving either.
      SetState(survivor, 9);
      ASSERT_TRUE(survivor.Save());
      ASSERT_EQ(StateIn(path), 9);
    }
    EXPECT_GT(calls, 30) << "two saves take more system calls than that";
  }
  munmap(saves, sizeof(int));
}

TEST(Store, AWriteCutOffInTheMiddleLeavesTheOldState) {
  TempFolder folder;
  std::string path = folder / "store";
  {
    Store store(path);
    SetState(store, 0);
    ASSERT_TRUE(store.Save());
  }
  ErrorLines expected;
  for (bool killed :
       {true, false}) {  // at the size limit the system kills the program, or refuses to write when it objects
    pid_t child = fork();
    if (child == 0) {
      // Half the length of the text in SetState, so the write breaks off in the middle.
      rlimit half{30'000, 30'000};
      setrlimit(RLIMIT_FSIZE, &half);
      // By default the signal ends the process. Ignored, it lets the write fail with an error,
      // which Save must report.
      signal(SIGXFSZ, killed ? SIG_DFL : SIG_IGN);
      Store store(path);
      SetState(store, 1);
      // Here a failed save is the success, so it exits with 0.
      _exit(store.Save() ? 1 : 0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    EXPECT_TRUE(killed ? WIFSIGNALED(status) : WIFEXITED(status) && WEXITSTATUS(status) == 0);
    EXPECT_EQ(StateIn(path), 0);
  }
}
