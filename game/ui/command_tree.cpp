/*
 * Walks a node and everything below it, parents first, and silences or revives each command
 * handler on the way; other nodes are just passed through.
 */
#include "game/ui/command_tree.h"

#include "engine/scene/node.h"
#include "game/ui/ui_command.h"

void LoseCommandsBelow(engine::Node* node) {
  if (auto* handler = dynamic_cast<UiCommandHandler*>(node)) handler->LoseAllCommands();
  for (const Ref<engine::Node>& child : node->GetChildren()) LoseCommandsBelow(child.get());
}

void RegainCommandsBelow(engine::Node* node) {
  if (auto* handler = dynamic_cast<UiCommandHandler*>(node)) handler->RegainAllCommands();
  for (const Ref<engine::Node>& child : node->GetChildren()) RegainCommandsBelow(child.get());
}
