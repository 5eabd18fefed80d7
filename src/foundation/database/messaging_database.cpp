#include "foundation/database/messaging_database.h"

#include "engine/storage/files.h"
#include "foundation/common/app_plugin.h"
#include "foundation/logging/assert.h"

namespace game {

using namespace engine;

Message::Message(std::string id, engine::DateTime when, std::string addressee, std::string addresseeName,
                 std::string addresseeLanguageCode, std::string text, std::optional<std::string> payload, bool read)
    : Id(std::move(id)),
      dateTime(when),
      Addressee(std::move(addressee)),
      AddresseeName(std::move(addresseeName)),
      AddresseeLanguageCode(std::move(addresseeLanguageCode)),
      Text(std::move(text)),
      Payload(std::move(payload)),
      Read(read) {
  Assert::HasText(Addressee, "addressee");
}

void Message::Describe(Fields& f) {
  f("id", Id).PrimaryKey(true)("datetime", dateTime.ticks);
  f("adressee", Addressee).NotNull();  // spelled so in every file there is
  f("addresseename", AddresseeName)("addresseelc", AddresseeLanguageCode);
  f("text", Text)("payload", Payload)("read", Read);
}

std::string Message::ToText() const {
  return Format(
      "[Message: Id={0}, DateTime={1}, Addressee={2}, AddresseeName={3}, AddresseeLanguageCode={4}, Text={5}, "
      "Payload={6}, Read={7}]",
      Id, dateTime.ToLocal(), Addressee, AddresseeName, AddresseeLanguageCode, Text, Payload, Read);
}

std::string InboxMessage::ToText() const {
  return Format("[InboxMessage: ServerDateTime={0}, {1}]", ServerDateTime, Message::ToText());
}

std::string MessagingDatabase::CreateDatabasePath() { return AppPlugin::InternalStoragePath() + "/messaging.db"; }
void MessagingDatabase::DeleteDatabase() { DeleteFile(CreateDatabasePath()); }

void MessagingDatabase::OnCreate(Database& database) {
  InboxDao.Create(database);
  OutboxDao.Create(database);
  TrashDao.Create(database);
}

}  // namespace game
