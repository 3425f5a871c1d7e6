#include "game/screens/social/advice_button_ui.h"
#include "game/screens/social/attendance_icon_ui.h"
#include "game/screens/social/kakao_change_ranking_button_ui.h"
#include "game/screens/social/kakao_ranking_button_ui.h"
#include "game/screens/social/platform_game_service_button_ui.h"
#include "game/screens/social/popup_attendance_check_ui.h"
#include "game/screens/social/promotion_league_animation.h"
#include "game/screens/social/user_record_card_button_ui.h"
#include "game/ui/ui_registry.h"

void RegisterSocialScreens() {
  UiRegistry& registry = UiRegistry::Get();
  registry.AddWidget<AdviceButtonUi>("AdviceButtonUi");
  registry.AddWidget<AttendanceIconUi>("AttendanceIconUi");
  registry.AddWidget<KakaoChangeRankingButtonUi>("KakaoChangeRankingButtonUi");
  registry.AddWidget<KakaoRankingButtonUi>("KakaoRankingButtonUi");
  registry.AddWidget<PlatformGameServiceButtonUi>("PlatformGameServiceUi");
  registry.AddWidget<PromotionLeagueAnimation>("PromotionLeagueAnimation");
  registry.AddWidget<UserRecordCardButtonUi>("UserRecordCardButtonUi");

  registry.AddScreen<PopupAttendanceCheckUi>("PopupAttendanceCheckUi", UiId::kPopupAttendanceCheckUi);
  registry.AddProxy(UiId::kPopupAttendanceCheckUi, {UiCommandType::kShowAttendanceBoard},
                    {UiCommandType::kHideAttendanceBoard});
}
