#include "runner/effects/performance_manager.h"

#include "engine/drawing/screen.h"
#include "engine/drawing/shader.h"
#include "engine/objects/scene_object.h"
#include "engine/platform/log.h"
#include "engine/platform/system.h"
#include "engine/text/format.h"
#include "foundation/prefs/user_prefs.h"
#include "shell/fc_eventing_app_session.h"
#include "shell/main.h"

namespace game {

using engine::Json;

CLASS(ShaderVariantsHolder);
CLASS(PerformanceManager);
CLASS(PerformanceGroupItem);

namespace {

constexpr const char* FpsAnalyticsSentKey = "PerformanceManager.FpsAnalyticsSent";
constexpr const char* QualitySettingKey = "PerformanceManager.QualitySetting";
constexpr const char* OverrideQualityKey = "overrideQuality";
constexpr const char* QualityKey = "quality";
constexpr const char* FpsKey = "fps";
constexpr float kFastFps = 40;

// Undefined for a member that is missing or damaged.
Quality ReadQuality(const Json& record, const char* member) {
  int number = 0;
  const bool known = engine::ParseNumber(engine::ScalarText(record[member]), number) && number >= int(Quality::Low) &&
                     number <= int(Quality::High);
  return known ? Quality(number) : Quality::Undefined;
}

void Store(const Json& record) {
  UserPrefs::SetJson(QualitySettingKey, record);
  UserPrefs::Save();
}

void SetGlobalShaderKeywords(Quality quality) {
  static const engine::ShaderName low = "LOW_QUALITY", mid = "MID_QUALITY";
  engine::ShaderGlobals::SetKeyword(low, quality == Quality::Low);
  engine::ShaderGlobals::SetKeyword(mid, quality == Quality::Mid);
}

// Chosen for drawing in software, where samples and corners cost most. A slow device with many cores has High, too, but
// without its smooth edges; it gets them when the player himself chooses High.
engine::PictureCost CostOf(Quality quality, bool smoothEdges) {
  if (quality == Quality::Low) return {.samples = 0, .outlineError = 2.0f, .pixels = 254'000};  // 378 × 672
  if (quality == Quality::Mid) return {.samples = 0, .outlineError = 1.0f, .pixels = 800'000};  // a tablet's 768 × 1024
  return {.samples = smoothEdges ? 4 : 0, .outlineError = 0.3f};
}

}  // namespace

void ShaderVariantsHolder::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("ShaderVariants", ShaderVariants);
}

void PerformanceManager::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("HighQualityShaderVariants", HighQualityShaderVariants);
  f("MiddleQualityShaderVariants", MiddleQualityShaderVariants);
  f("LowQualityShaderVariants", LowQualityShaderVariants);
  f("ManuallyAddedShaderVariants", ManuallyAddedShaderVariants);
  f("ShaderVariantsHolder", shaderVariantsHolder);
}

void PerformanceManager::Init() {
  const Json record = UserPrefs::GetJson(QualitySettingKey);
  Quality stored = ReadQuality(record, OverrideQualityKey);
  float fps = kFastFps;
  if (stored == Quality::Undefined) {
    stored = ReadQuality(record, QualityKey);
    engine::ParseNumber(engine::ScalarText(record[FpsKey]), fps);
  }
  SetDeviceQuality(stored, fps >= kFastFps);
  WarmupShaders();
}

void PerformanceManager::SetDeviceQuality(Quality quality, bool smoothEdges) {
  engine::Screen::Instance().SetCost(CostOf(quality, smoothEdges));  // the edges may change alone
  if (quality == DeviceQuality) return;
  const int level = quality == Quality::Low ? 100 : quality == Quality::Mid ? 200 : 250;
  engine::ShaderGlobals::SetMaximumLevel(level);
  DeviceQuality = quality;
  SetGlobalShaderKeywords(quality);
  OnDeviceQualityChanged(quality);
}

void PerformanceManager::OverrideDeviceQuality(Quality quality) {
  SetDeviceQuality(quality);
  Json record = UserPrefs::GetJson(QualitySettingKey);
  if (!record.IsObject()) record = Json::NewObject();
  record.Set(OverrideQualityKey, int(quality));
  Store(record);
}

// --- measuring ---

// A device with more than four cores, or with three, is a good one that may have been busy.
Quality PerformanceManager::ChooseQuality(float fps, int processorCount) {
  if (fps < 20) return Quality::Mid;
  if (processorCount > 4 || processorCount == 3) return Quality::High;
  return fps < kFastFps ? Quality::Mid : Quality::High;
}

void PerformanceManager::SetTestResults(int64_t frameCount, float realTime) {
  const float fps = float(frameCount) / realTime;
  engine::Log(engine::Format("SetTestResults frameCount={0} realTime={1} fps={2}", frameCount, realTime, fps));
  const int processorCount = engine::System::ProcessorCount();
  const Quality quality = ChooseQuality(fps, processorCount);
  Store(Json(Json::Members{{QualityKey, int(quality)},
                           {"processorCount", processorCount},
                           {"frameCount", frameCount},
                           {"realTime", realTime},
                           {FpsKey, fps},
                           {"appVersion", engine::System::AppVersion()},
                           {"appSession", Main::Instance().AppSession->SessionId()}}));
  SetDeviceQuality(quality, fps >= kFastFps);
  SendFpsAnalytics();
}

void PerformanceManager::SendFpsAnalytics() {  // nothing leaves the device
  if (!std::exchange(FpsAnalyticsSent, true)) UserPrefs::SetBool(FpsAnalyticsSentKey, true);
}

// --- shaders ---

engine::ShaderVariants* PerformanceManager::GetShaderVariantsForCurrentQuality() const {
  if (UseLowQuality()) return LowQualityShaderVariants.Get();
  return (UseMidQuality() ? MiddleQualityShaderVariants : HighQualityShaderVariants).Get();
}

void PerformanceManager::WarmupShaders() {
  for (auto* variants : {GetShaderVariantsForCurrentQuality(), ManuallyAddedShaderVariants.Get()})
    if (variants) variants->WarmUp();
}

void PerformanceManager::WarmUpAllShaderVariants() {
  if (!shaderVariantsHolder) return;
  for (auto& variants : shaderVariantsHolder->ShaderVariants)
    if (variants) variants->WarmUp();
}

// --- objects that a simpler picture leaves out ---

void PerformanceGroupItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("PerformanceQualityLimit", PerformanceQualityLimit);
}

void PerformanceGroupItem::OnEnable() {
  Node().SetActive(Main::Instance().performanceManager->DeviceQuality >= PerformanceQualityLimit);
}

}  // namespace game
