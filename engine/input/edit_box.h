#pragma once

#include <memory>
#include <string>

#include "engine/draw/label.h"
#include "engine/draw/nine_slice.h"
#include "engine/input/control_button.h"

namespace engine {

class EditBox;

class EditBoxDelegate {
 public:
  virtual ~EditBoxDelegate() = default;
  virtual void OnEditingBegan(EditBox*) {}
  virtual void OnTextChanged(EditBox*, const std::string&) {}
  virtual void OnReturn(EditBox*) {}  // exactly once an editing
};

enum class EditBoxMode { kAny = 0, kSingleLine = 6 };
// Sensitive: a phone's keyboard suggests and learns nothing. A password is shown as stars.
enum class EditBoxFlag { kNone = -1, kPassword = 0, kSensitive = 1 };

// A field into which the player types.
class EditBox : public ControlButton {
 public:
  static Ref<EditBox> create(Size size, NineSliceSprite* background);
  EditBox();
  ~EditBox() override;

  std::string GetCaption() const;
  void SetCaption(const std::string& utf8);  // reports nothing
  void SetFont(const std::string& path, float size);
  void SetFontColor(Color color);
  void SetPlaceHolder(const std::string& text);
  void SetMaximumLength(int characters);
  void SetInputMode(EditBoxMode mode);
  void SetInputFlag(EditBoxFlag flag);
  void SetZoomOnTouch(bool zoom);
  void SetEditDelegate(EditBoxDelegate* delegate);  // none removes it
  TextLabel* GetLabel() const;
  bool IsEditing() const;

  void SetContentSize(Size size) override;
  void SetHighlighted(bool highlighted) override;
  void SendControlEvent(unsigned event) override;  // a tap starts the editing
  void OnExit() override;                          // ends the editing silently
  void Draw(Renderer& renderer) override;

  // The field being edited, if any; window events go to it.
  static EditBox* GetEdited();
  void InsertText(const std::string& utf8);
  void ComposeText(const std::string& utf8);
  void DeleteBackward();
  void EndEditing();

 private:
  struct State;
  void BeginEditing();
  bool StopEditing();
  void CheckStillThere(float dt);
  void RefreshText();

  std::unique_ptr<State> state_;
};

}  // namespace engine
