#include "game/screens/shop/presentations.h"

#include "game/ui/ui_command.h"

void PresentCard(int cardNo, CardGrade grade, bool isNew, UiCommandType closed, UiCommandType curtain) {
  const bool hasCurtain = curtain != UiCommandType::kCloseOnly;
  PostUiCommand(UiCommandType::kShowNewCard, hasCurtain, curtain, isNew, cardNo, grade, closed);
}

void PresentMagicStone(int serverNo, UiCommandType closed, const std::string& sequence) {
  PostUiCommand(UiCommandType::kShowNewMagicStone, serverNo, closed, sequence);
}

void PresentSummonResults(GachaType type, GachaPaymentType payment, const std::vector<Asset>& results) {
  UiCommand command(UiCommandType::kShowSummonResults, true);
  DataStream& payload = command.Payload();
  payload.Write(type);
  payload.Write(payment);
  payload.Write(static_cast<int>(results.size()));
  for (const Asset& result : results) result.WriteToStream(payload);
  PostUiCommand(command);
}
