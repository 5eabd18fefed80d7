#include "shell/overlays/red_point_manager.h"

#include <algorithm>

#include "engine/platform/log.h"
#include "engine/text/format.h"
#include "foundation/logging/assert.h"

namespace game {

using engine::NameOf;

void RedPointTreeNode::SetOnTreeNodeChange(OnTreeNodeChangHandler handler) {
  Assert::State(!onTreeNodeChange, "警告！！！一个红点只能注册一个事件请检查{0}", NameOf(type));
  onTreeNodeChange = std::move(handler);
  FirTreeChangeHandler();
}

void RedPointTree::InitConfig() {
  RedPointTreeDic[RedPointType::BagRedPoint].fatherType = {RedPointType::EquipBagRedPoint};
  RedPointTreeDic[RedPointType::EquipBagRedPoint];
}

void RedPointManager::Init() {
  m_RedPointTree.InitConfig();
  InitRedPointTreeInfo();
}

void RedPointManager::InitRedPointTreeInfo() {
  auto& nodes = m_RedPointTree.RedPointTreeDic;
  for (auto& [id, node] : nodes) {
    node.type = id;
    for (RedPointType father : node.fatherType) {
      auto found = nodes.find(father);
      Assert::State(found != nodes.end(), "警告！！！字典规则配置出错，请查找红点{0}是否在配置中", NameOf(father));
      auto& children = found->second.childType;
      if (std::find(children.begin(), children.end(), id) == children.end()) children.push_back(id);
    }
  }
}

RedPointTreeNode& RedPointManager::Find(RedPointType id) {
  auto& nodes = Instance().m_RedPointTree.RedPointTreeDic;
  auto found = nodes.find(id);
  Assert::State(found != nodes.end(), "警告！！！未找到红点{0},请检查配置配置中", NameOf(id));
  return found->second;
}

void RedPointManager::RegisterRedPointHandler(RedPointType id, OnTreeNodeChangHandler handler) {
  Find(id).SetOnTreeNodeChange(std::move(handler));
}

void RedPointManager::DebugRedPointTree(RedPointType id, int depth) {
  const RedPointTreeNode& node = Find(id);
  engine::LogError(engine::Format("{0}>>>>>>>>>{1}>>>>>>>>>{2}", NameOf(id), node.isRedPointOn, depth));
  for (RedPointType child : node.childType) DebugRedPointTree(child, depth - 1);
}

void RedPointManager::SetRedPointIsOn(RedPointType id, bool on) {
  RedPointTreeNode& node = Find(id);
  node.isRedPointOn = on;
  node.FirTreeChangeHandler();
  auto& nodes = Instance().m_RedPointTree.RedPointTreeDic;
  auto lit = [&](RedPointType other) { return nodes.at(other).isRedPointOn; };
  if (on) {
    for (RedPointType other : node.otherType) {
      if (nodes.contains(other) && !lit(other)) return;
    }
    for (RedPointType father : node.fatherType) SetRedPointIsOn(father, true);
    return;
  }
  for (RedPointType father : node.fatherType) {
    const auto& children = Find(father).childType;
    if (lit(father) && std::none_of(children.begin(), children.end(), lit)) SetRedPointIsOn(father, false);
  }
}

}  // namespace game
