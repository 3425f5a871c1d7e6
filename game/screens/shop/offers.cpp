/*
 * Checks that a table has a shop's row before it is shown, and logs the ones that are missing.
 */
#include "game/screens/shop/offers.h"

#include "engine/base/log.h"
#include "game/data/client_db.h"

bool HasOffer(const char* table, int no) {
  const bool hasRow = ClientDb::VerifyNo(table, no);
  if (!hasRow) engine::LogProblem("The shop has no row %d of the table \"%s\"", no, table);
  return hasRow;
}
