// Where the phone's Java side enters the library: when it is loaded, and for the surface of the renderer.
#include <jni.h>

#include "engine/base/director.h"
#include "engine/base/notification_center.h"
#include "engine/java/java.h"
#include "game/app/app_delegate.h"

using engine::Director;
using engine::NotificationCenter;

extern "C" {

JNIEXPORT jint JNI_OnLoad(JavaVM* vm, void*) {
  engine::Java::SetVm(vm);
  return JNI_VERSION_1_4;
}

JNIEXPORT void Java_com_morvane_VANTORGL_GameRenderer_nativeSurfaceCreated(JNIEnv*, jclass, jint width,
                                                                           jint height) {
  if (Director::Get().HasView()) {
    Director::Get().RebuildAfterLostContext();
    return;
  }
  Director::Get().SetFrameSize(float(width), float(height));
  Director::Get().Launch(MakeApplication());
}

JNIEXPORT void Java_com_morvane_VANTORGL_GameRenderer_nativeSurfaceChanged(JNIEnv*, jclass) {
  if (Director::Get().HasView()) NotificationCenter::Get().Post(engine::kEventComeToSurfaceChanged);
}

}  // extern "C"
