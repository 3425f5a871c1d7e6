#include "host/java_machine.h"

#include <jni.h>

#include <clocale>
#include <cstdio>
#include <vector>

#include "engine/storage/files.h"

namespace host {
namespace {

constexpr const char* kRenderer = "com/morvane/VANTORGL/GameRenderer";
JNIEnv* java = nullptr;
jclass renderer = nullptr;

bool HasFailed() {
  if (!java->ExceptionCheck()) return false;
  java->ExceptionDescribe();
  java->ExceptionClear();
  return true;
}

bool CallRenderer(const char* method, const char* signature, std::vector<jvalue> arguments = {}) {
  jmethodID id = java->GetStaticMethodID(renderer, method, signature);
  if (id) java->CallStaticVoidMethodA(renderer, id, arguments.data());
  return !HasFailed();
}

}  // namespace

bool JavaMachine::Start(const Options& options) {
  std::vector<std::string> texts = {
      "-Djava.class.path=" + GetProgramFolder() + "vantor.jar",
      "-Djava.library.path=" + GetProgramFolder(),
      "-Dvantor.server=" + options.serverUrl,
      "-Dvantor.folder=" + engine::GetPrivateFolder(),
      "-Xrs",  // Ctrl-C belongs to the window
      "-XX:+UseSerialGC",
      "-XX:TieredStopAtLevel=1",  // it has little to do
      "-Xms8m",
      "-Xmx128m",
  };
  if (!options.language.empty()) texts.push_back("-Dvantor.language=" + options.language);
  std::vector<JavaVMOption> vmOptions;
  for (std::string& text : texts) vmOptions.push_back({text.data(), nullptr});
  JavaVMInitArgs arguments{JNI_VERSION_1_4, jint(vmOptions.size()), vmOptions.data(), JNI_FALSE};
  JavaVM* vm = nullptr;
  if (JNI_CreateJavaVM(&vm, reinterpret_cast<void**>(&java), &arguments) != JNI_OK) {
    std::fprintf(stderr, "Can't start the Java VM\n");
    return false;
  }
  std::setlocale(LC_ALL, "C");  // the VM took the system's, but the game's numbers have points, not commas
  renderer = java->FindClass(kRenderer);  // this loads the game library
  return !HasFailed();
}

bool JavaMachine::TellSurfaceCreated(int width, int height) {
  return CallRenderer("onSurfaceCreated", "(II)V", {{.i = width}, {.i = height}});
}

bool JavaMachine::TellSurfaceChanged() {
  return CallRenderer("onSurfaceChanged", "()V");
}

}  // namespace host

#ifdef __SANITIZE_ADDRESS__
// The Java VM reads its guard pages on purpose. Neither it nor the GL driver gives all its memory back, and a
// library that was closed could not be told by its name any more.
extern "C" const char* __asan_default_options() {
  return "handle_segv=0";
}
extern "C" const char* __lsan_default_suppressions() {
  return "leak:/jvm/\nleak:_dri.so\n";
}
extern "C" int dlclose(void*) {
  return 0;
}
#endif
