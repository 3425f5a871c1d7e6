/*
 * These calls do nothing: each takes its arguments, ignores them and returns, so no payment starts
 * here.
 */
#include "game/platform/store_facades.h"

void IABFacade::Init() {}
void IABFacade::Request(const std::string&, const std::string&) {}
void IABFacade::Consume() {}

void NIAPFacade::InitializeInNStore() {}
void NIAPFacade::RequestPayment(const std::string&, int, const std::string&) {}
void NIAPFacade::RemovePaymentInfo() {}
