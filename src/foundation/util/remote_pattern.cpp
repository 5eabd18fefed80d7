#include "foundation/util/remote_pattern.h"

#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

#include "foundation/logging/assert.h"

namespace game {

namespace {

constexpr uint32_t kSteps = 100'000;  // some milliseconds at the worst
constexpr uint32_t kKilobytes = 1024;

const pcre2_code* CodeOf(const std::shared_ptr<void>& code) { return static_cast<const pcre2_code*>(code.get()); }

}  // namespace

RemotePattern::RemotePattern(std::string pattern) : pattern_(std::move(pattern)) {
  int error = 0;
  size_t place = 0;
  pcre2_code* code = pcre2_compile(reinterpret_cast<PCRE2_SPTR>(pattern_.data()), pattern_.size(),
                                   PCRE2_CASELESS | PCRE2_EXTENDED | PCRE2_UTF, &error, &place, nullptr);
  Assert::IsTrue(code, "'{0}' is no regular expression", pattern_);
  code_ = std::shared_ptr<void>(code, [](void* c) { pcre2_code_free(static_cast<pcre2_code*>(c)); });
}

bool RemotePattern::Matches(std::string_view text) const {
  const std::unique_ptr<pcre2_match_data, decltype(&pcre2_match_data_free)> match(
      pcre2_match_data_create_from_pattern(CodeOf(code_), nullptr), &pcre2_match_data_free);
  const std::unique_ptr<pcre2_match_context, decltype(&pcre2_match_context_free)> limits(
      pcre2_match_context_create(nullptr), &pcre2_match_context_free);
  pcre2_set_match_limit(limits.get(), kSteps);
  pcre2_set_heap_limit(limits.get(), kKilobytes);
  return pcre2_match(CodeOf(code_), reinterpret_cast<PCRE2_SPTR>(text.data()), text.size(), 0, 0, match.get(),
                     limits.get()) >= 0;
}

}  // namespace game
