#pragma once
// The player's messages on this device: received ones, written ones that the server hasn't got yet, and deleted ones
// that it hasn't been told about.
#include "engine/platform/date_time.h"
#include "foundation/database/database_support.h"

namespace game {

// Unused in this edition.
struct Message {
  static constexpr const char* kNoId = "00000000-0000-0000-0000-000000000000";  // saving gives a new one

  Message() = default;
  Message(std::string id, engine::DateTime when, std::string addressee, std::string addresseeName,
          std::string addresseeLanguageCode, std::string text, std::optional<std::string> payload, bool read);
  void Describe(engine::Fields&);
  std::string ToText() const;

  std::string Id = kNoId;
  engine::DateTime dateTime{0, engine::DateKind::Utc};  // when it was written
  std::string Addressee;                                // the other party's id
  std::string AddresseeName;                            // the sender's name, also when that is this player
  std::string AddresseeLanguageCode;                    // the other party's
  std::string Text;
  std::optional<std::string> Payload;  // the app's own data, as JSON
  bool Read = false;
};

// Unused in this edition.
struct InboxMessage : Message {
  InboxMessage() = default;
  explicit InboxMessage(Message message, engine::DateTime serverDateTime = {})
      : Message(std::move(message)), ServerDateTime(serverDateTime) {}
  std::string ToText() const;

  engine::DateTime ServerDateTime;  // when the server got it; known only to those just fetched
};

struct OutboxMessage : Message {
  OutboxMessage() = default;
  explicit OutboxMessage(Message message) : Message(std::move(message)) {}
};

struct TrashMessage : Message {
  TrashMessage() = default;
  explicit TrashMessage(Message message) : Message(std::move(message)) {}
};

// Unused in this edition.
class MessagingDatabase : public DatabaseSupport {
 public:
  MessagingDatabase() : DatabaseSupport(CreateDatabasePath(), 1) {}
  static std::string CreateDatabasePath();
  static void DeleteDatabase();  // with all messages

  const engine::RecordTable<InboxMessage> InboxDao{"inbox"};
  const engine::RecordTable<OutboxMessage> OutboxDao{"outbox"};
  const engine::RecordTable<TrashMessage> TrashDao{"trash"};

 protected:
  void OnCreate(engine::Database& database) override;
  void OnUpgrade(engine::Database&, int, int) override {}
};

}  // namespace game
