#include "engine/platform/desk_device.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <algorithm>

#include "engine/content/resources.h"
#include "engine/content/template_reader.h"
#include "engine/text/format.h"

namespace engine {

namespace {

constexpr size_t kJournalLength = 4000;

const char* KindOf(const Value& argument) {
  if (argument.As<int>()) return "int";
  if (argument.As<int64_t>()) return "long";
  if (argument.As<bool>()) return "bool";
  return argument.As<float>() || argument.As<double>() ? "real" : "text";
}

std::string WithKinds(const std::string& method, const std::vector<Value>& arguments) {
  std::string kinds;
  for (const Value& argument : arguments) kinds.append(kinds.empty() ? "" : ",").append(KindOf(argument));
  return method + "(" + kinds + ")";
}

// Fills in "$0" and its like, and "asText", at any depth.
void Expand(Json& json, const std::vector<Value>& arguments) {
  int index = 0;
  if (json.AsText().starts_with('$') && ParseNumber(json.AsText().substr(1), index) && size_t(index) < arguments.size())
    json = arguments[size_t(index)].ToText();
  if (json.IsArray())
    for (Json& item : json.GetItems()) Expand(item, arguments);
  if (!json.IsObject()) return;
  for (Json::Member& member : json.GetMembers()) Expand(member.second, arguments);
  if (const Json* inner = json.Find("asText")) json = inner->Write();
}

Value ToValue(const Json& json) {
  if (json.IsNull()) return {};
  if (json.IsBool()) return json.AsBool();
  if (json.IsInteger()) return int(json.AsInteger());
  if (json.IsNumber()) return json.AsReal();
  return json.IsText() ? json.AsText() : json.Write();
}

void SendAll(const Json& messages, const std::string& receiver) {
  for (const Json& message : messages.GetItems()) {
    Device::Send(message["node"].AsText(receiver), message["method"].AsText(), ToValue(message["text"]).ToText(),
                 float(message["after"].AsReal()));
  }
}

std::string HmacSha1(const std::string& text, const std::string& key) {
  unsigned char digest[EVP_MAX_MD_SIZE], base64[2 * EVP_MAX_MD_SIZE];
  unsigned size = 0;
  HMAC(EVP_sha1(), key.data(), int(key.size()), reinterpret_cast<const unsigned char*>(text.data()), text.size(),
       digest, &size);
  return {base64, base64 + EVP_EncodeBlock(base64, digest, int(size))};
}

}  // namespace

std::string DeskDevice::CallRecord::Text() const {
  std::string text;
  for (size_t i = 0; i < arguments.size(); ++i) text.append(i > 0 ? " " : "").append(arguments[i].ToText());
  return text;
}

DeskDevice::DeskDevice() {
  for (const std::string& path : Resources::List("device")) {
    const Json* document = ContentDocument(path);
    if (!document) continue;
    receiver_ = (*document)["receiver"].AsText(receiver_);
    listed_.insert(document->GetMembers().begin(), document->GetMembers().end());
  }
}

DeviceObject DeskDevice::Find(std::string_view className, std::string_view staticField) {
  return {std::string(className), std::string(staticField)};
}

DeviceObject DeskDevice::New(std::string_view className, const std::vector<Value>&) {
  return {std::string(className), {}};
}

void DeskDevice::AnswerNext(std::string method, Json answer) {
  next_.emplace_back(std::move(method), std::move(answer));
}

Json DeskDevice::TakeAnswer(const std::string& method, const std::vector<Value>& arguments) {
  const std::string names[] = {WithKinds(method, arguments), method};
  const auto next = std::ranges::find_if(next_, [&](auto& set) { return std::ranges::count(names, set.first) > 0; });
  if (next != next_.end()) {
    Json answer = std::move(next->second);
    next_.erase(next);
    return answer;
  }
  for (const auto* answers : {&always_, &listed_}) {
    for (const std::string& name : names)
      if (const auto found = answers->find(name); found != answers->end()) return found->second;
  }
  return {};
}

Value DeskDevice::Call(const DeviceObject& object, std::string_view method, const std::vector<Value>& arguments) {
  if (!object) return {};
  if (journal_.size() == kJournalLength) journal_.pop_front();
  journal_.push_back({std::string(method), arguments});

  Json answer = TakeAnswer(std::string(method), arguments);
  Expand(answer, arguments);
  SendAll(answer["messages"], receiver_);
  if (const Json* sheet = answer.Find("sheet")) {
    OnSheet({(*sheet)["text"].AsText(), (*sheet)["accept"]["label"].AsText(), (*sheet)["decline"]["label"].AsText(),
             [sheet = *sheet, receiver = receiver_](bool accepted) {
               SendAll(sheet[accepted ? "accept" : "decline"]["messages"], receiver);
             }});
  }
  if (answer["signs"].AsBool()) return HmacSha1(arguments.at(0).ToText(), arguments.at(1).ToText());
  return ToValue(answer["result"]);
}

}  // namespace engine
