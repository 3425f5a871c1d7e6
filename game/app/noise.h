#pragma once

// A short burst of jitter that fades out (or in): screen shake, wobbling lasers.
class Noise1DGenerator {
 public:
  enum Mode : int { kFadeOut = 0, kFadeIn = 1 };

  void Trigger();
  void Update(float dt);  // then read `value`
  void UpdateSineNoise(float clock);

  int mode = kFadeOut;
  bool running = false;
  float time = 0;     // goes on from burst to burst
  float elapsed = 0;  // since the trigger
  float frequency = 0;
  float amplitude = 0;
  float currentAmplitude = 0;
  float duration = 0;
  float value = 0;
};

// A value that follows its target softly, whatever the frame rate.
class SmoothFloat {
 public:
  void SetSpeed(float speed) { speed_ = speed; }
  void SetGradient(float gradient) { gradient_ = gradient; }  // 0 or less: takes its target at once
  void SetCurValue(float value) { current_ = value; }
  float GetCurValue() const { return current_; }
  void SetTargetValue(float value) { target_ = value; }
  float GetTargetValue() const { return target_; }
  void Update(float dt);

 private:
  float speed_ = 0, gradient_ = 2, target_ = 0, current_ = 0;
};
