/*
 * Calls Java methods from C++ by class path, name and JNI signature. The public functions build a
 * temporary Call, which opens a frame for local references, looks the method up, converts the
 * arguments, runs it and keeps the result until the statement ends. Numbers and texts are copied
 * out before that, so no Java reference leaves a call. SetVm has to come first: without a VM there
 * is no environment, and a call ends like one whose method is missing.
 */
#include "engine/java/java.h"

#include <cstring>
#include <vector>

#include "engine/base/director.h"
#include "engine/base/log.h"

namespace engine {
namespace {

// The room asked for in each frame; the class, the activity, text arguments and the result all
// take references from it.
constexpr int kLocalReferences = 32;

// The VM may be shared by threads but a JNIEnv belongs to one thread, so only the VM is kept and
// each Call asks for its environment anew.
JavaVM* vm = nullptr;
TargetPlatform targetPlatform = TargetPlatform::kAndroid;

// The main thread never returns to Java, so the references of each call are freed with this.
class LocalFrame {
 public:
  // A failed push leaves a Java exception pending. It is cleared and the environment dropped, so
  // that the destructor pops nothing and the frame tests false, which makes Call skip its lookup.
  explicit LocalFrame(JNIEnv* environment) : environment_(environment) {
    if (environment_ && environment_->PushLocalFrame(kLocalReferences) != 0) {
      environment_->ExceptionClear();
      environment_ = nullptr;
    }
  }
  ~LocalFrame() {
    if (environment_) environment_->PopLocalFrame(nullptr);
  }
  // A copy would pop the same frame a second time.
  LocalFrame(const LocalFrame&) = delete;
  explicit operator bool() const { return environment_; }

 private:
  JNIEnv* environment_;
};

// Picks the jvalue member that fits the type held by an Argument. The signature has to name the
// same types in the same order, since a jvalue carries no type of its own. Texts become local
// references that die with the frame.
struct ToJavaValue {
  JNIEnv* environment;
  jvalue operator()(const std::string& text) const { return {.l = Java::ToJava(environment, text)}; }
  jvalue operator()(int number) const { return {.i = number}; }
  jvalue operator()(int64_t number) const { return {.j = number}; }
  jvalue operator()(bool flag) const { return {.z = flag}; }
  jvalue operator()(float number) const { return {.f = number}; }
  jvalue operator()(double number) const { return {.d = number}; }
};

// One call of a static method, or of the activity's when no class is named. The result lives as long as this.
class Call {
 public:
  Call(const char* classPath, const char* method, const char* signature, Java::Arguments arguments,
       Java::Missing missing)
      : java_(Java::GetEnvironment()), frame_(java_), method_(method), signature_(signature) {
    // Without a frame nothing is looked up and id_ stays null, which is treated as a missing
    // method below.
    if (frame_) classPath ? FindStatic(classPath) : FindInActivity();
    if (id_)
      Run(arguments);
    else if (missing == Java::Missing::kLogged)
      LogProblem("%s - %s is not exist func in java", method, signature);
  }

  const jvalue& GetResult() const { return result_; }
  // Only right for signatures that return a String, because the cast is not checked. A null result
  // gives "".
  std::string GetText() const { return Java::ToText(java_, static_cast<jstring>(result_.l)); }

 private:
  // A failed FindClass or GetStaticMethodID leaves an exception pending, and few JNI calls are
  // allowed until it is cleared.
  void FindStatic(const char* classPath) {
    class_ = java_->FindClass(classPath);
    if (class_) id_ = java_->GetStaticMethodID(class_, method_, signature_);
    java_->ExceptionClear();
  }

  // Asks the game class for its activity, then looks the method up in that object's own class, so
  // methods declared by a subclass are found too. Exceptions are cleared in between because the
  // second lookup must not start with one pending.
  void FindInActivity() {
    jclass game = java_->FindClass(Java::kGameClass);
    jmethodID getter =
        game ? java_->GetStaticMethodID(game, "getJavaActivity", "()Ljava/lang/Object;") : nullptr;
    if (getter) activity_ = java_->CallStaticObjectMethod(game, getter);
    java_->ExceptionClear();
    if (activity_) id_ = java_->GetMethodID(java_->GetObjectClass(activity_), method_, signature_);
    java_->ExceptionClear();
  }

  void Run(Java::Arguments arguments) {
    std::vector<jvalue> values;
    for (const Java::Argument& argument : arguments)
      values.push_back(std::visit(ToJavaValue{java_}, argument));
    // Only FindInActivity sets activity_, so it also tells which kind of method id_ stands for.
    activity_ ? RunInActivity(values.data()) : RunStatic(values.data());
    if (!java_->ExceptionCheck()) return;
    java_->ExceptionDescribe();
    java_->ExceptionClear();
    // After an exception the returned value means nothing, so the caller gets 0, false or an empty
    // text.
    result_ = {};
    LogProblem("%s - %s threw an exception in java", method_, signature_);
  }

  // The character after the bracket: "(I)Z" gives 'Z', "()Ljava/lang/String;" gives 'L'. Run comes
  // after a successful lookup, so the signature has its bracket.
  char GetResultKind() const { return std::strchr(signature_, ')')[1]; }

  void RunStatic(const jvalue* values) {
    switch (GetResultKind()) {
      case 'V': java_->CallStaticVoidMethodA(class_, id_, values); break;
      case 'Z': result_.z = java_->CallStaticBooleanMethodA(class_, id_, values); break;
      case 'I': result_.i = java_->CallStaticIntMethodA(class_, id_, values); break;
      case 'J': result_.j = java_->CallStaticLongMethodA(class_, id_, values); break;
      default: result_.l = java_->CallStaticObjectMethodA(class_, id_, values); break;
    }
  }

  void RunInActivity(const jvalue* values) {
    switch (GetResultKind()) {
      case 'V': java_->CallVoidMethodA(activity_, id_, values); break;
      case 'Z': result_.z = java_->CallBooleanMethodA(activity_, id_, values); break;
      case 'I': result_.i = java_->CallIntMethodA(activity_, id_, values); break;
      case 'J': result_.j = java_->CallLongMethodA(activity_, id_, values); break;
      default: result_.l = java_->CallObjectMethodA(activity_, id_, values); break;
    }
  }

  // Declared before frame_, as members are set up in this order and the frame is opened with it.
  JNIEnv* java_;
  LocalFrame frame_;
  const char *method_, *signature_;
  jclass class_ = nullptr;
  jobject activity_ = nullptr;
  jmethodID id_ = nullptr;
  jvalue result_ = {};
};

}  // namespace

void Java::SetVm(JavaVM* javaVm) {
  vm = javaVm;
}

// Gives the environment of the calling thread and attaches the thread if Java does not know it
// yet. It is attached as a daemon so that the VM does not wait for it when shutting down. Null
// without a VM or when attaching fails.
JNIEnv* Java::GetEnvironment() {
  if (!vm) return nullptr;
  void* environment = nullptr;
  if (vm->GetEnv(&environment, JNI_VERSION_1_4) == JNI_OK) return static_cast<JNIEnv*>(environment);
  return vm->AttachCurrentThreadAsDaemon(&environment, nullptr) == JNI_OK ? static_cast<JNIEnv*>(environment)
                                                                          : nullptr;
}

std::string Java::CallString(const char* classPath, const char* method, const char* signature,
                             Arguments arguments, Missing missing) {
  // The temporary lives to the end of the statement, so the text is copied before its frame is
  // popped.
  return Call(classPath, method, signature, arguments, missing).GetText();
}

int Java::CallInt(const char* classPath, const char* method, const char* signature, Arguments arguments,
                  Missing missing) {
  return Call(classPath, method, signature, arguments, missing).GetResult().i;
}

int64_t Java::CallLong(const char* classPath, const char* method, const char* signature, Arguments arguments,
                       Missing missing) {
  return Call(classPath, method, signature, arguments, missing).GetResult().j;
}

bool Java::CallBool(const char* classPath, const char* method, const char* signature, Arguments arguments,
                    Missing missing) {
  return Call(classPath, method, signature, arguments, missing).GetResult().z;
}

void Java::CallVoid(const char* classPath, const char* method, const char* signature, Arguments arguments,
                    Missing missing) {
  Call(classPath, method, signature, arguments, missing);
}

std::string Java::CallActivityString(const char* method, const char* signature, Arguments arguments,
                                     Missing missing) {
  return Call(nullptr, method, signature, arguments, missing).GetText();
}

bool Java::CallActivityBool(const char* method, const char* signature, Arguments arguments, Missing missing) {
  return Call(nullptr, method, signature, arguments, missing).GetResult().z;
}

void Java::CallActivityVoid(const char* method, const char* signature, Arguments arguments, Missing missing) {
  Call(nullptr, method, signature, arguments, missing);
}

// On another thread this returns before the work has run, so the work must own what it captures.
// JNI local references are valid only in their own thread and call; turn them into C++ values
// first.
void Java::RunOnMainThread(std::function<void()> work) {
  if (Director::Get().IsMainThread())
    work();
  else
    Director::Get().PostToMainThread(std::move(work));
}

TargetPlatform GetTargetPlatform() {
  return targetPlatform;
}

void SetTargetPlatform(TargetPlatform platform) {
  targetPlatform = platform;
}

}  // namespace engine
