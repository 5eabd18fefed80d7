#pragma once
#include <map>
#include <vector>

#include "foundation/threading/singleton.h"
#include "shell/enums.h"

namespace game {

using OnTreeNodeChangHandler = engine::Delegate<void(bool)>;

// A dot and those that light up with it. Unused in this edition.
struct RedPointTreeNode {
  RedPointType type = RedPointType::NoDefault;
  std::vector<RedPointType> fatherType;  // this dot lights them
  std::vector<RedPointType> otherType;   // all of them must be lit before it does
  std::vector<RedPointType> childType;   // found when the tree is set up
  OnTreeNodeChangHandler onTreeNodeChange;
  bool isRedPointOn = false;

  void SetOnTreeNodeChange(OnTreeNodeChangHandler handler);  // only one; told the present state at once
  void RmoveOnTreenNodeChange() { onTreeNodeChange = {}; }
  void FirTreeChangeHandler() const {
    if (onTreeNodeChange) onTreeNodeChange(isRedPointOn);
  }
};

// Unused in this edition.
struct RedPointTree {
  std::map<RedPointType, RedPointTreeNode> RedPointTreeDic;
  void InitConfig();
};

// Dots that depend on one another: news in a bag also light the button that leads there. A father goes out with the
// last of his children. An id that isn't configured is an error. Unused in this edition.
class RedPointManager : public Singleton<RedPointManager> {
 public:
  static void RegisterRedPointHandler(RedPointType id, OnTreeNodeChangHandler handler);
  static void RemoveRedPointHandler(RedPointType id) { Find(id).RmoveOnTreenNodeChange(); }
  static bool getRedPointIsOn(RedPointType id) { return Find(id).isRedPointOn; }
  static void SetRedPointIsOn(RedPointType id, bool on);
  static void DebugRedPointTree(RedPointType id, int depth);  // writes it and all below it to the log
  void InitRedPointTreeInfo();

  RedPointTree m_RedPointTree;

 protected:
  void Init() override;

 private:
  static RedPointTreeNode& Find(RedPointType id);
};

}  // namespace game
