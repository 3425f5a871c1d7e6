#pragma once

#include <gmock/gmock.h>

#include <string>
#include <vector>

#include "engine/layout/layout_reader.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "tests/support/stage.h"
#include "tests/support/temporary_folder.h"

// Notes every command of some types with its values' bytes.
class CommandDiary : public UiCommandHandler {
 public:
  explicit CommandDiary(std::initializer_list<UiCommandType> types) {
    for (UiCommandType type : types) RegisterHandleCommandType(type);
  }
  void HandleUiCommand(const UiCommand& command) override { commands.push_back(command); }

  std::vector<UiCommandType> TakeTypes();
  std::vector<UiCommand> commands;
};

// The sample game's widgets over its real tables and pictures, with the player "me" logged in.
class WidgetStage : public tests::StageTest {
 protected:
  WidgetStage();
  ~WidgetStage() override;

  // A widget from its own layout, shown in the middle of the window.
  template <class T>
  Ref<T> Open(const std::string& layout, engine::Vec2 position = {320, 480}) {
    return dynamic_cast<T*>(Place("Graphics/Lobby/UI/CCB/" + layout, position).get());
  }
  Ref<engine::Node> Place(const std::string& layout, engine::Vec2 position);

  // The node below `root` that the layout calls so.
  template <class T = engine::Node>
  static T* Find(engine::Node* root, const std::string& name) {
    return dynamic_cast<T*>(FindNode(root, name));
  }
  static engine::Node* FindNode(engine::Node* root, const std::string& name);
  static bool IsShown(engine::Node* root, const std::string& name);
  static std::string GetPicture(engine::Node* root, const std::string& name);  // its file's name
  static std::string GetText(engine::Node* root, const std::string& name);

  // A reply's operations for the player; quotation marks may be single ones.
  void Sync(std::string operations);
  // For whoever wants to see it.
  void Save(const std::string& name);

 private:
  TemporaryFolder private_;
};
