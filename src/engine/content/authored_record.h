#pragma once
// A file of content that is one record, such as the addresses of our servers.
#include "engine/content/fields_json.h"
#include "engine/content/template_reader.h"

namespace engine {

// Members that the file leaves out, or all when there is none, keep their value. What the record can't take is reported
// with its line.
template <class T>
void ReadAuthored(const std::string& path, T& record) {
  const Json* document = ContentDocument(path);
  if (!document) return;
  ReadOptions options;
  options.strictNames = true;
  options.fault = [&](int line, const std::string& place, const std::string& reason) {
    ReportContent(path + ".json", line, place, reason);
  };
  ReadRecord(*document, record, options);
}

}  // namespace engine
