#pragma once
// Push notifications: whether the player gets them, and their payloads as events for whoever listens.
#include <string>

#include "engine/objects/component.h"
#include "engine/text/json.h"

namespace game {

class CurrencyManager;
class EventBus;
class PushPlugin;

// The owner sets the plugin and the bus, then calls Init. Unused in this edition.
class PushManager : public engine::Object {
 public:
  void Init();
  void SetPushNotificationStart(const std::string& payload);  // the app was started by it
  void OnPushNotification(const std::string& payload);
  void SetSubscribedToPushNotifications(bool subscribed);  // the device's report
  virtual void SubscribeToPushNotifications(bool showIntro);
  void UnsubscribeFromPushNotifications();
  static void ClearPrefs();

  bool ArePushNotificationsAvailable() const { return available_; }  // the device has reported once
  bool SubscribedToPushNotifications() const { return subscribed_; }

  engine::Ref<EventBus> eventBus;
  engine::Ref<PushPlugin> pushPlugin;

 protected:
  virtual bool AutoSubscribe() { return false; }  // whether it began to subscribe the player unasked; once at most
  virtual void OnSubscribeToPushNotifications(bool oldSubscribed);

 private:
  void OnGridChange(const engine::Value&) { TryToAutoSuscribe(); }
  void TryToAutoSuscribe();
  void MarkDidAutoSuscribe();
  void Fire(int event, const std::string& payload, const std::string& what);

  bool didAutoSubscribe_ = false, available_ = false, subscribed_ = false;
};

// For apps that reward the subscription. What they give is theirs. Unused in this edition.
class RewardingPushManager : public PushManager {
 public:
  void SubscribeToPushNotifications(bool showIntro) override { SubscribeToPushNotifications(showIntro, true); }
  void SubscribeToPushNotifications(bool showIntro, bool showDialog);
  virtual void SyncReward();

  engine::Ref<CurrencyManager> currencyManager;
  bool ShowDialog = false;  // when the reward comes

 protected:
  void OnSubscribeToPushNotifications(bool oldSubscribed) override;
};

// The device's side. A desktop subscribes and unsubscribes at once, and forgets it in the background. Unused in this
// edition.
class PushPlugin : public engine::Component {
 public:
  void StartSubscribingToPushNotifications();
  void StartUnsubscribingFromPushNotifications();
  void OnAppPause(bool paused) override;

  // Messages of the device side.
  void SetPushNotificationStart(std::string payload);
  void OnPushNotification(std::string payload);
  void SetSubscribedToPushNotifications(std::string subscribed);  // exactly "true", or it isn't

  engine::Ref<PushManager> pushManager;
};

}  // namespace game
