// Ends with 0 if the compiler destroys each temporary of a co_await once, as the game relies on.
#include <coroutine>

int alive = 0;

struct Counted {
  Counted() { ++alive; }
  Counted(const Counted&) { ++alive; }
  ~Counted() { --alive; }
};

struct Record {
  Counted member;
};

struct Task {
  struct promise_type {
    Task get_return_object() { return {}; }
    std::suspend_never initial_suspend() { return {}; }
    std::suspend_never final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() {}
  };
};

std::suspend_never Take(Record) { return {}; }

Task Await(bool isFirst) {
  const Record named;
  co_await Take({Counted()});
  co_await Take(isFirst ? named : Record());
}

int main() {
  Await(true);
  Await(false);
  return alive != 0;
}
