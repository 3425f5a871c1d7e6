/*
 * Receives the platform SDK's callbacks from Java, copies their arguments into plain event structs
 * and passes these to MorvaneWrapper on the main thread. It keeps no state.
 */
#include <jni.h>

#include "engine/java/java.h"
#include "game/platform/morvane_wrapper.h"

// What the platform SDK's Java side calls. It may call from any thread; the game hears of it on its own.

namespace {
std::string Text(JNIEnv* environment, jstring text) {
  return engine::Java::ToText(environment, text);
}
}  // namespace

extern "C" {

// JNI finds the function by its name, made of package, class and method. A rename on one side
// still builds and fails at run time.
JNIEXPORT void JNICALL Java_com_morvane_zafton_ZaftonManager_handleSessionCallBack(
    JNIEnv* environment, jclass, jint state, jstring text1, jstring text2, jint errorCode, jstring text3,
    jstring errorMessage) {
  // The braces fill the fields by position, and swapped neighbours of one type would still
  // compile. The texts are copied now, since the jstrings end with this call.
  MorvaneType::MorvaneSessionCallBackEvent event{
      state,     Text(environment, text1), Text(environment, text2),
      errorCode, Text(environment, text3), Text(environment, errorMessage)};
  // The lambda owns a copy of the event, as this function may have returned before it runs.
  engine::Java::RunOnMainThread(
      [event] { MorvaneWrapper::sharedMorvaneWrapper()->HandleSessionCallBack(event); });
}

JNIEXPORT void JNICALL Java_com_morvane_zafton_ZaftonManager_handleResponseFromBranch(
    JNIEnv* environment, jclass, jint requestCode, jstring text1, jstring responseJson, jint errorCode,
    jstring errorMessage) {
  MorvaneType::MorvaneEventFromBranch event{requestCode, Text(environment, text1),
                                            Text(environment, responseJson), errorCode,
                                            Text(environment, errorMessage)};
  engine::Java::RunOnMainThread(
      [event] { MorvaneWrapper::sharedMorvaneWrapper()->HandleResponseFromBranch(event); });
}

JNIEXPORT void JNICALL Java_com_morvane_zafton_ZaftonManager_handleResponseFromZafton(
    JNIEnv* environment, jclass, jint requestCode, jstring text1, jstring responseJson, jint errorCode,
    jstring text2, jint number, jstring text3) {
  // Matches the branch event up to errorCode; then come a text, a number and another text.
  MorvaneType::MorvaneEventFromZafton event{requestCode,
                                            Text(environment, text1),
                                            Text(environment, responseJson),
                                            errorCode,
                                            Text(environment, text2),
                                            number,
                                            Text(environment, text3)};
  engine::Java::RunOnMainThread(
      [event] { MorvaneWrapper::sharedMorvaneWrapper()->HandleResponseFromZafton(event); });
}

}  // extern "C"
