#pragma once

namespace game {

class Lock;

// A yes or no of the run that somebody can need for a while: no swipes, nothing hurts the hero, he stands, his boosts
// wait. Whoever needs it takes a Lock on it, which gives it back at its end. Clips, triggers and the debug menu simply
// assign it; the value that it has when nobody needs anything, assigned, ends every lock as well.
class Lockable {
 public:
  explicit Lockable(bool free) : free_(free), value_(free) {}
  Lockable(const Lockable&) = delete;
  ~Lockable() { EndLocks(); }
  operator bool() const { return locks_ ? !free_ : value_; }
  Lockable& operator=(bool value) {
    if (value == free_) EndLocks();
    value_ = value;
    return *this;
  }

 private:
  friend class Lock;
  inline void EndLocks();
  const bool free_;
  bool value_;
  Lock* locks_ = nullptr;  // the last one; each knows the one before it
};

// Held by the one that needs it, as a member.
class Lock {
 public:
  Lock() = default;
  Lock(const Lock&) = delete;
  Lock& operator=(const Lock&) = delete;
  ~Lock() { Release(); }
  void Take(Lockable& lockable) {
    Release();
    before_ = lockable.locks_;
    lockable.locks_ = this;
    lockable_ = &lockable;
  }
  void Release() {
    if (!lockable_) return;
    Lock** place = &lockable_->locks_;
    while (*place != this) place = &(*place)->before_;
    *place = before_;
    lockable_ = nullptr;
  }

 private:
  friend class Lockable;
  Lockable* lockable_ = nullptr;  // null while it isn't taken
  Lock* before_ = nullptr;
};

void Lockable::EndLocks() {
  while (locks_) locks_->Release();
}

}  // namespace game
