#pragma once
// The device of a desktop. What it answers stands in content/device/*.json, for every method by its name; a method that
// isn't listed answers nothing:
//
//   { "receiver": "Sdk",                      the scene object for messages that name no "node"
//     "getConfig": { "result": { "id": 7 } },                                   an object is answered as its JSON text
//     "fetch(text,int)": { "messages": [                                        only for arguments of these kinds
//         { "method": "onFetched", "text": { "id": "$0" }, "after": 0.2 } ] },  "$0" is the call's first argument
//     "pay": { "sheet": { "text": "…", "accept": { "label": "…", "messages": [ … ] }, "decline": { … } } },
//     "sign": { "signs": true } }             the HMAC-SHA1 of the first argument under the second, in Base64
//
// Kinds are int, long, real, bool and text. { "asText": JSON } stands for a text that holds that JSON.
#include <deque>
#include <functional>
#include <map>

#include "engine/objects/delegate.h"
#include "engine/platform/device.h"

namespace engine {

class DeskDevice : public Device {
 public:
  // Where the other side would open a window of its own. The game shows it and calls `answer` once.
  struct Sheet {
    std::string text;
    std::string accept, decline;  // labels of its buttons; "" for one that it doesn't have
    std::function<void(bool accepted)> answer;
  };
  struct CallRecord {
    std::string method;
    std::vector<Value> arguments;
    std::string Text() const;  // the arguments, with blanks between them
  };

  DeskDevice();
  DeviceObject Find(std::string_view className, std::string_view staticField) override;
  DeviceObject New(std::string_view className, const std::vector<Value>& arguments) override;
  Value Call(const DeviceObject& object, std::string_view method, const std::vector<Value>& arguments) override;

  // In place of the listed answer, for the next call of that method or for all; null for silence.
  void AnswerNext(std::string method, Json answer);
  void AnswerAlways(const std::string& method, Json answer) { always_[method] = std::move(answer); }

  const std::deque<CallRecord>& Journal() const { return journal_; }  // the last few thousand calls, the oldest first
  void ClearJournal() { journal_.clear(); }
  Event<const Sheet&> OnSheet;

 private:
  Json TakeAnswer(const std::string& method, const std::vector<Value>& arguments);

  std::map<std::string, Json> listed_, always_;
  std::vector<std::pair<std::string, Json>> next_;
  std::string receiver_;
  std::deque<CallRecord> journal_;
};

}  // namespace engine
