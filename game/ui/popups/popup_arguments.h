// How a dialog gets its arguments. The record stands in a state room, so that the caller needs no header of
// the dialog:
//
//   struct WingChoice { int wingIndex = 0; };      DESCRIBE(WingChoice, wingIndex);
//   CanvasPopup::instance()->Show("ShowWingDetailPopUp", WingChoice{2});
//
//   class WingDetailPopUp : public BasePopupUI, public Takes<WingChoice> {
//     void SetUp(const WingChoice& choice) override;
//   };
#pragma once

#include "engine/object/class_info.h"

namespace game {

// A dialog whose record can also be read from a popup table.
class TakesArguments {
 public:
  virtual void SetUpFrom(const engine::Json& arguments) = 0;  // null: the record's defaults

 protected:
  ~TakesArguments() = default;
};

template <class Record>
class Takes : public TakesArguments {
 public:
  // Called on every show, when the dialog's object is active. The registry then opens the dialog, unless it
  // is open by then or this throws.
  virtual void SetUp(const Record& arguments) = 0;

  void SetUpFrom(const engine::Json& arguments) final {
    Record record{};
    engine::Reading strictly;
    if (!arguments.IsNull()) engine::Value<Record>::Read(record, arguments, strictly);
    SetUp(record);
  }

 protected:
  ~Takes() = default;
};

}  // namespace game
