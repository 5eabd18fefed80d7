#pragma once
// A row of a list has two halves: its data, which the screen makes and keeps as long as it likes, and the widget that
// shows it, of which a list has only as many as can be seen.
#include <memory>

#include "engine/objects/component.h"

namespace game {

class AbstractCellController;

class AbstractCellData : public engine::Object {
 public:
  virtual const engine::ClassInfo& CellControllerType() const = 0;  // of the widget that shows it
  void UpdateCellController();  // after its values changed: shows them when it can be seen

  engine::Ref<AbstractCellController> CellControllerRef;  // shows it now, or none
  engine::Delegate<void(AbstractCellData&)> OnSpawn, OnDespawn;
};
using CellDataPtr = std::shared_ptr<AbstractCellData>;

class AbstractCellController : public engine::Component {
 public:
  // Shows that row from now on. Derived ones call this first, then fill their widgets.
  virtual void UpdateCell(const CellDataPtr& item);
  void UpdateCell();                                 // again, with what it has
  const CellDataPtr& Data() const { return data_; }  // the last one, also when it waits for another

 private:
  CellDataPtr data_;
};

}  // namespace game
