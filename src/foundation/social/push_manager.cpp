/*
 * Keeps the subscription state that the device reports and turns push payloads into events.
 * Messages reach PushPlugin by name and go on to PushManager, which updates its flags and fires on
 * the event bus. An automatic subscription is tried after a report of being unsubscribed and at
 * each grid event, until a stored flag says that it is done. RewardingPushManager adds a reward
 * step before the common handling of a report.
 */
#include "foundation/social/push_manager.h"

#include "foundation/common/currency_manager.h"
#include "foundation/events/common_events.h"
#include "foundation/events/event_bus.h"
#include "foundation/logging/assert.h"
#include "foundation/logging/bl_log.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

using namespace engine;

CLASS(PushPlugin)
    .Call("_SetPushNotificationStart", &PushPlugin::SetPushNotificationStart)
    .Call("_OnPushNotification", &PushPlugin::OnPushNotification)
    .Call("_SetSubscribedToPushNotifications", &PushPlugin::SetSubscribedToPushNotifications);

namespace {

constexpr const char* kTag = "PushManager";
constexpr const char* kDidAutoSubscribe = "PushManager.DidAutoSubscribe";

}  // namespace

void PushManager::Init() {
  // Read before the listeners are added, so the first grid event already sees the stored flag.
  didAutoSubscribe_ = UserPrefs::GetBool(kDidAutoSubscribe);
  eventBus->AddListener(CommonEvents::FRESH_GRID_DOWNLOAD, {this, &PushManager::OnGridChange});
  eventBus->AddListener(CommonEvents::GRID_IAPS_CHANGE, {this, &PushManager::OnGridChange});
}

void PushManager::TryToAutoSuscribe() {
  // The order matters: AutoSubscribe is reached only when the device has reported, the player
  // isn't subscribed and the flag isn't set. If it returns false the flag stays clear and the next
  // grid event tries again.
  if (!didAutoSubscribe_ && available_ && (subscribed_ || AutoSubscribe())) MarkDidAutoSuscribe();
}

void PushManager::MarkDidAutoSuscribe() {
  // AutoSubscribe may cause a report before it returns, which marks the flag first; the outer call
  // then ends here.
  if (didAutoSubscribe_) return;
  didAutoSubscribe_ = true;
  UserPrefs::SetBool(kDidAutoSubscribe, true);
}

void PushManager::ClearPrefs() { UserPrefs::Remove(kDidAutoSubscribe); }

void PushManager::SetPushNotificationStart(const std::string& payload) {
  Fire(CommonEvents::PUSH_START, payload, "Push notification start payload");
}
void PushManager::OnPushNotification(const std::string& payload) {
  Fire(CommonEvents::PUSH_RECEIVE, payload, "Push notification payload");
}

void PushManager::Fire(int event, const std::string& payload, const std::string& what) {
  Json document;
  try {
    // A payload that doesn't parse, or has no "id", is logged and fires no event.
    document = Json::Parse(payload);
  } catch (const JsonError& error) {
    BlLog::ErrorT(kTag, error, "{0} is not parsable", what);
    return;
  }
  if (document.Has("id"))
    eventBus->FireEvent(event, Value::Of(std::move(document)));
  else
    BlLog::ErrorT(kTag, "{0} is missing 'id' field", what);
}

void PushManager::SetSubscribedToPushNotifications(bool subscribed) {
  const bool old = std::exchange(subscribed_, subscribed);
  // Set before the hook, since SyncReward asserts it and TryToAutoSuscribe needs it.
  available_ = true;
  OnSubscribeToPushNotifications(old);
}

void PushManager::OnSubscribeToPushNotifications(bool oldSubscribed) {
  // A first report of false equals the initial value, so it fires no event but still tries the
  // automatic subscription. A report of true sets the flag, so a player who later unsubscribes
  // isn't subscribed again unasked.
  if (subscribed_ != oldSubscribed) eventBus->FireEvent(CommonEvents::PUSH_REGISTRATION, subscribed_);
  if (subscribed_)
    MarkDidAutoSuscribe();
  else
    TryToAutoSuscribe();
}

void PushManager::SubscribeToPushNotifications(bool showIntro) {
  if (!showIntro) Assert::State(available_, "Not available");
  pushPlugin->StartSubscribingToPushNotifications();
}
void PushManager::UnsubscribeFromPushNotifications() {
  Assert::State(available_, "Not available");
  pushPlugin->StartUnsubscribingFromPushNotifications();
}

void RewardingPushManager::SubscribeToPushNotifications(bool showIntro, bool showDialog) {
  // Set first because PushPlugin reports within the call below, and SyncReward runs before that
  // returns.
  ShowDialog = showDialog;
  // The qualified name is needed: a virtual call would reach the override, which calls this method
  // again without end.
  PushManager::SubscribeToPushNotifications(showIntro);
}
void RewardingPushManager::SyncReward() { Assert::State(ArePushNotificationsAvailable(), "Not available"); }
void RewardingPushManager::OnSubscribeToPushNotifications(bool oldSubscribed) {
  // Runs before the base fires PUSH_REGISTRATION, so its listeners come after the reward step.
  SyncReward();
  PushManager::OnSubscribeToPushNotifications(oldSubscribed);
}

void PushPlugin::StartSubscribingToPushNotifications() { SetSubscribedToPushNotifications("true"); }
void PushPlugin::StartUnsubscribingFromPushNotifications() { SetSubscribedToPushNotifications("false"); }
void PushPlugin::OnAppPause(bool paused) {
  if (!paused) SetSubscribedToPushNotifications("false");
}
void PushPlugin::SetPushNotificationStart(std::string payload) { pushManager->SetPushNotificationStart(payload); }
void PushPlugin::OnPushNotification(std::string payload) { pushManager->OnPushNotification(payload); }
void PushPlugin::SetSubscribedToPushNotifications(std::string subscribed) {
  pushManager->SetSubscribedToPushNotifications(subscribed == "true");
}

}  // namespace game
