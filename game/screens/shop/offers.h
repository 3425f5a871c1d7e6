#pragma once

// Whether a table has what a shop's place is to show. If not, the log says so and the place stays empty.
bool HasOffer(const char* table, int no);
