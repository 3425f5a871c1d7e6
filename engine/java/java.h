#pragma once

#include <jni.h>

#include <functional>
#include <initializer_list>
#include <string>
#include <variant>

namespace engine {

// The Java VM's side of the app. A missing class or method, or a Java exception, gives an empty text, 0 or
// false and a log line; nothing of it reaches the caller.
class Java {
 public:
  using Argument = std::variant<std::string, int, int64_t, bool, float, double>;
  using Arguments = std::initializer_list<Argument>;
  enum class Missing { kLogged, kQuiet };

  static void SetVm(JavaVM* vm);    // from the library's load hook
  static JNIEnv* GetEnvironment();  // attaches the calling thread

  // Static methods by class path, name and signature.
  static std::string CallString(const char* classPath, const char* method, const char* signature,
                                Arguments arguments = {}, Missing missing = Missing::kLogged);
  static int CallInt(const char* classPath, const char* method, const char* signature,
                     Arguments arguments = {}, Missing missing = Missing::kLogged);
  static int64_t CallLong(const char* classPath, const char* method, const char* signature,
                          Arguments arguments = {}, Missing missing = Missing::kLogged);
  static bool CallBool(const char* classPath, const char* method, const char* signature,
                       Arguments arguments = {}, Missing missing = Missing::kLogged);
  static void CallVoid(const char* classPath, const char* method, const char* signature,
                       Arguments arguments = {}, Missing missing = Missing::kLogged);

  // A text from a static method of the game's class, without arguments.
  static constexpr const char* kGameClass = "com/morvane/common/Game";
  static std::string AskGame(const char* method) {
    return CallString(kGameClass, method, "()Ljava/lang/String;");
  }

  // Instance methods of the object that the game's static `getJavaActivity` returns.
  static std::string CallActivityString(const char* method, const char* signature, Arguments arguments = {},
                                        Missing missing = Missing::kLogged);
  static bool CallActivityBool(const char* method, const char* signature, Arguments arguments = {},
                               Missing missing = Missing::kLogged);
  static void CallActivityVoid(const char* method, const char* signature, Arguments arguments = {},
                               Missing missing = Missing::kLogged);

  // Through UTF-16, so that every character survives; a null text is "".
  static std::string ToText(JNIEnv* environment, jstring text);
  static jstring ToJava(JNIEnv* environment, const std::string& utf8);  // a local reference

  // For exported callbacks: at once on the main thread, from any other one in the next frame.
  static void RunOnMainThread(std::function<void()> work);
};

enum class TargetPlatform { kAndroid, kDesktop, kApple };
TargetPlatform GetTargetPlatform();  // Android unless told otherwise
void SetTargetPlatform(TargetPlatform platform);

}  // namespace engine
