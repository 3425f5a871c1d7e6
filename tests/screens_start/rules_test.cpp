/*
 * Checks a handful of rules behind the start and shop screens by calling them directly, with no
 * screen or lobby around them. Most cases are plain values in and a value out, and times are
 * passed in as numbers, so no clock is involved. Only the text protection touches the disk,
 * through a private folder that the test swaps to play a second device.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/storage/files.h"
#include "game/screens/shop/package_choice.h"
#include "game/screens/start/client_version.h"
#include "game/screens/start/held_gold.h"
#include "game/screens/start/loading_tips.h"
#include "game/screens/start/protected_text.h"
#include "tests/support/temporary_folder.h"

namespace {

// Minor numbers are compared as numbers: 2.10 is above 2.9, though as text it would come first. A
// missing minor number counts as 0, anything after the second number is ignored, and an empty
// server version fits no client.
TEST(ClientVersion, NeedsTheSameMajorAndAnEqualOrHigherMinorNumber) {
  const struct {
    const char *client, *server;
    bool compatible;
  } cases[] = {{"2.10", "2.9", true}, {"3", "3.0", true},    {"2.1.5", "2.1.7", true}, {"3.0", "2.9", false},
               {"2.9", "3.0", false}, {"1.0", "1.1", false}, {"1.0", "", false}};
  for (const auto& each : cases) {
    EXPECT_EQ(IsClientVersionCompatible(each.client, each.server), each.compatible)
        << each.client << " against " << each.server;
  }
}

// The argument is the highest index, not the number of tips, so 3 gives the four tips 0 to 3. A
// tip repeated within a round would leave the set one short. A negative argument still yields tip
// 0.
TEST(LoadingTips, ShowAllBeforeOneComesAgain) {
  LoadingTips tips(3);
  for (int round = 0; round < 3; ++round) {
    std::set<int> shown;
    for (int i = 0; i < 4; ++i) shown.insert(tips.Next());
    EXPECT_EQ(shown, (std::set<int>{0, 1, 2, 3}));
  }
  LoadingTips single(-5);
  EXPECT_EQ(single.Next(), 0);
}

// 500 + 300 + 10 makes 810. A release ignores its amount and frees the whole 800 of its key, which
// leaves 10. An unknown key and a type outside the enum change nothing.
TEST(HeldGold, AddsUpUnderAKeyAndIsFreedAsAWhole) {
  HeldGold held;
  held.Sync(SyncGoldType::kHold, "summon", 500);
  held.Sync(SyncGoldType::kHold, "summon", 300);
  held.Sync(SyncGoldType::kHold, "quest", 10);
  EXPECT_EQ(held.GetSum(), 810);
  held.Sync(SyncGoldType::kRelease, "summon", 0);
  held.Sync(SyncGoldType::kRelease, "unknown", 0);
  held.Sync(static_cast<SyncGoldType>(9), "quest", 99);
  EXPECT_EQ(held.GetSum(), 10);
}

// The same text gives a different result each time it is protected, so stored values can't be
// compared with each other, only what UnprotectText makes of them. Text without the "aes:" mark
// comes back as it is, while marked but damaged text comes back empty.
TEST(ProtectedText, OpensOnItsOwnDeviceOnly) {
  TemporaryFolder device, other;
  engine::SetPrivateFolder(device.GetPath());
  const std::string kept = ProtectText("비밀번호");
  EXPECT_EQ(kept.find("비밀"), std::string::npos);
  EXPECT_NE(ProtectText("비밀번호"), kept);
  EXPECT_EQ(UnprotectText(kept), "비밀번호");
  EXPECT_EQ(UnprotectText("kept in the clear"), "kept in the clear");
  for (const char* damaged : {"aes:", "aes:AAAA", "aes:no base64!"}) EXPECT_EQ(UnprotectText(damaged), "");
  engine::SetPrivateFolder(other.GetPath());
  // With another folder the result may be anything but the original, so the check asks for no
  // particular value.
  EXPECT_NE(UnprotectText(kept), "비밀번호");
}

TEST(PackageOffer, ShowsWhatIsNewAndElseOnceADayTheLast) {
  const auto shop = [](bool soldOut) {
    PackageShopItem item;
    item.soldOut = soldOut;
    return std::vector{item};
  };
  // Shops 2 and 5 are open, 1 and 7 are sold out.
  const PackageShops shops = {{1, shop(true)}, {2, shop(false)}, {5, shop(false)}, {7, shop(true)}};
  constexpr int kNow = 1600000000, kDay = 86400;
  EXPECT_EQ(GetLastOpenPackageShopNo(shops), 5);
  // The arguments after the shops are the numbers already seen, the time of the last offer and the
  // present. The first open shop not yet seen wins regardless of the time. With all of them seen,
  // the last open one, 5, returns once a full day has passed, and exactly 86400 seconds are
  // enough.
  EXPECT_EQ(GetShowPackageShopNo(shops, {}, kNow, kNow), 2);
  EXPECT_EQ(GetShowPackageShopNo(shops, {2}, kNow, kNow), 5);
  EXPECT_EQ(GetShowPackageShopNo(shops, {2, 5}, 0, kNow), 5);
  EXPECT_EQ(GetShowPackageShopNo(shops, {2, 5}, kNow, kNow), kNoPackageShop);
  EXPECT_EQ(GetShowPackageShopNo(shops, {2, 5}, kNow - kDay, kNow), 5);
  EXPECT_EQ(GetShowPackageShopNo({{1, shop(true)}}, {}, 0, kNow), kNoPackageShop);

  EXPECT_EQ(GetStartViewPackageShopNo(shops, 5), 5);
  // The view falls back to the first open shop, and if none is open to the first one there is.
  EXPECT_EQ(GetStartViewPackageShopNo(shops, 7), 2);  // sold out meanwhile
  EXPECT_EQ(GetStartViewPackageShopNo({{3, shop(true)}}, kNoPackageShop), 3);
  EXPECT_EQ(GetStartViewPackageShopNo({}, 3), kNoPackageShop);
  EXPECT_EQ(GetNextViewPackageShopNo(shops, 2), 5);
  // Paging wraps from the last shop to the first and does not leave out sold out ones.
  EXPECT_EQ(GetNextViewPackageShopNo(shops, 7), 1);
}

}  // namespace
