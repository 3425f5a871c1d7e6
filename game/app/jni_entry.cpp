// Where the phone's Java side enters the library: when it is loaded, and for the surface of the renderer.
#include <jni.h>

#include "engine/base/director.h"
#include "engine/base/notification_center.h"
#include "engine/draw/shader_program.h"
#include "engine/draw/texture.h"
#include "engine/java/java.h"
#include "game/app/app_delegate.h"

using engine::Director;
using engine::NotificationCenter;

namespace {

// The phone took the GL context away while the app was in the background.
void RebuildAfterLostContext() {
  Director::Get().ResetPrimitiveDrawing();
  Director::Get().InvalidateGlState();
  engine::ShaderCache::Get().ReloadDefaults();
  engine::TextureCache::Get().RemoveUnreferenced();
  engine::TextureCache::Get().ReloadAll();
  NotificationCenter::Get().Post(engine::kEventComeToForeground);
  Director::Get().RestoreGlDefaults();
}

}  // namespace

extern "C" {

JNIEXPORT jint JNI_OnLoad(JavaVM* vm, void*) {
  engine::Java::SetVm(vm);
  return JNI_VERSION_1_4;
}

JNIEXPORT void Java_com_morvane_VANTORGL_GameRenderer_nativeSurfaceCreated(JNIEnv*, jclass, jint width,
                                                                           jint height) {
  if (Director::Get().HasView()) {
    RebuildAfterLostContext();
    return;
  }
  Director::Get().SetFrameSize(float(width), float(height));
  Director::Get().Launch(MakeApplication());
}

JNIEXPORT void Java_com_morvane_VANTORGL_GameRenderer_nativeSurfaceChanged(JNIEnv*, jclass) {
  if (Director::Get().HasView()) NotificationCenter::Get().Post(engine::kEventComeToSurfaceChanged);
}

}  // extern "C"
