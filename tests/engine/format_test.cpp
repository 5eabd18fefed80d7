#include "engine/text/format.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

namespace engine {
namespace {

TEST(Format, FillsTheItemsOfAText) {
  const std::optional<std::string> absent, present = "a name too long for the short form";
  EXPECT_EQ(Format("￥{0:F} {1:D2} {2:P}", 6, 7, 0.1234), "￥6.00 07 12.34 %");
  EXPECT_EQ(Format("{1}{0}{1}", 'a', "b"), "bab");
  EXPECT_EQ(Format("{{{0}}} {0,5}|{0,-5}|{0,5:F1}", 12), "{12}    12|12   | 12.0");
  EXPECT_EQ(Format("[{0,4}]", "红狐"), "[  红狐]");
  EXPECT_EQ(Format("{0} {1} {2}{3}", true, false, absent, nullptr), "True False ");
  EXPECT_EQ(Format("{0}", present), *present);
  EXPECT_EQ(Format("100%"), "100%");
  EXPECT_EQ(Format("{0}", int64_t(639000000000000000)), "639000000000000000");
  EXPECT_EQ(Format("{0}", std::numeric_limits<int64_t>::min()), "-9223372036854775808");
}

TEST(Format, RefusesWhatItCannotFill) {
  const char* texts[] = {"{1}",
                         "{0",
                         "0}",
                         "{}",
                         "{x}",
                         "{-1}",
                         "{0,}",
                         "{0,9x}",
                         "{0:Q}",
                         "{0:0.0.0}",
                         "{0:0 0}",
                         "{0:0;0}",
                         "{0:0\\}",
                         "{0,2000000000}",
                         "{99999999999999}"};
  for (const char* text : texts) EXPECT_THROW(Format(text, 5), FormatError) << text;
  EXPECT_THROW(Format("{0:D}", 1.5), FormatError);
  EXPECT_THROW(Format("{0}"), FormatError);
  try {
    Format("{0} of {1}", 1);
  } catch (const FormatError& error) {
    EXPECT_STREQ(error.what(), "there is no argument for {1}, only 1 in \"{0} of {1}\"");
  }
}

TEST(Format, WritesNumbersByTheirForm) {
  struct {
    FormatArgument value;
    const char* form;
    const char* text;
  } cases[] = {
      {5, "D2", "05"},
      {-5, "D2", "-05"},
      {0, "D", "0"},
      {2.675, "F2", "2.68"},
      {1.005 * 1000, "F0", "1005"},
      {-0.004, "F2", "0.00"},
      {999.995, "N", "1,000.00"},
      {1234567, "N0", "1,234,567"},
      {0.5, "P0", "50 %"},
      {0.99999, "P", "100.00 %"},
      {255, "X4", "00FF"},
      {-1, "x", "ffffffff"},
      {0.1f, "R", "0.1"},
      {1 / 3.0, "R", "0.3333333333333333"},
      {1234.56, "0.#", "1234.6"},
      {7.0, "0.#", "7"},
      {0.25, "#.00", ".25"},
      {12.34, "#0.0", "12.3"},
      {9999, "#,0", "9,999"},
      {0, "#,0", "0"},
      {0, "#,###", ""},
      {1234567.4f, "#,###", "1,234,567"},
      {16777216.0f, "#,###", "16,777,216"},
      {1234.5, "#,0.0", "1,234.5"},
      {-1234.5, "x#,0.0k", "-x1,234.5k"},
      {0.126, "0.#%", "12.6%"},
      {7, "000", "007"},
      {std::nan(""), "F2", "NaN"},
  };
  for (auto& c : cases) EXPECT_EQ(FormatValue(c.value, c.form), c.text) << c.form;
  EXPECT_EQ(FormatValue(1e300, "F0").size(), 301u);
}

TEST(Format, ShowsRealsWithoutTheirLastDigitsNoise) {
  struct {
    FormatArgument value;
    const char* text;
  } cases[] = {
      {0.1 + 0.2, "0.3"}, {4.35 * 100, "435"}, {4 / 3.0f, "1.333333"}, {12345678.0f, "12345678"}, {-0.0, "0"},
      {1e20, "1E+20"},    {0.00001f, "1E-05"}, {0.0001, "0.0001"},     {1.5e-7, "1.5E-07"},
  };
  for (auto& c : cases) EXPECT_EQ(FormatValue(c.value), c.text);
}

TEST(NumberText, ReadsBackExactly) {
  for (double v : {0.0, -0.0, 0.1, 1 / 3.0, 1e15, 123456789012345.6, 5e-324, 1.7976931348623157e308, -1e-5}) {
    double read = 1;
    EXPECT_TRUE(ParseNumber(NumberText(v), read));
    EXPECT_EQ(read, v);
    EXPECT_EQ(std::signbit(read), std::signbit(v));
  }
  for (float v : {0.1f, 16777217.0f, 3.4028235e38f, 1e-45f, -std::numeric_limits<float>::infinity()}) {
    float read = 1;
    EXPECT_TRUE(ParseNumber(NumberText(v), read));
    EXPECT_EQ(read, v);
  }
  double nothing = 0;
  EXPECT_TRUE(ParseNumber(NumberText(std::nan("")), nothing));
  EXPECT_TRUE(std::isnan(nothing));
}

TEST(ParseNumber, TakesWholeTextsOnly) {
  int number = 7;
  for (const char* text : {"", " ", "12x", "1 2", "1.0", "+-1", "++1", "0x10", "2147483648", "－1"}) {
    EXPECT_FALSE(ParseNumber(text, number)) << text;
  }
  EXPECT_EQ(number, 7);
  EXPECT_TRUE(ParseNumber(" +12\n", number));
  EXPECT_EQ(number, 12);
  double real = 7;
  for (const char* text : {"", "1,5", "inf", "nan", "infinity", "0x1p3", "1e", "-", "1e999", "--1"}) {
    EXPECT_FALSE(ParseNumber(text, real)) << text;
  }
  EXPECT_EQ(real, 7);
  EXPECT_TRUE(ParseNumber("-1.5e3", real));
  EXPECT_EQ(real, -1500);
}

TEST(Format, WritesDatesAndSpans) {
  const DateTime date = DateTime::Of(2026, 1, 5, 9, 7, 3) + TimeSpan{450'0000};
  EXPECT_EQ(Format("{0}", date), "01/05/2026 09:07:03");
  EXPECT_EQ(FormatValue(date, "yyyy-MM-dd HH:mm:ss.fff"), "2026-01-05 09:07:03.450");
  EXPECT_EQ(FormatValue(date, "yyyy年M月d日"), "2026年1月5日");
  EXPECT_EQ(FormatValue(DateTime(), "yyyy"), "0001");
  const TimeSpan span = TimeSpan::Seconds(86400 + 2 * 3600 + 3 * 60 + 4);
  EXPECT_EQ(Format("{0:hh\\:mm\\:ss}", span), "02:03:04");
  EXPECT_EQ(Format("{0}", span), "1.02:03:04");
  EXPECT_EQ(Format("{0}", TimeSpan::Seconds(-1.5)), "-00:00:01.5000000");
  for (const char* form : {"yyy", "hh", "q", "yyyy\\"}) EXPECT_THROW(FormatValue(date, form), FormatError) << form;
}

TEST(ParseDate, TakesTheGivenFormOnly) {
  constexpr const char* form = "MM/dd/yyyy HH:mm:ss";
  DateTime date;
  ASSERT_TRUE(ParseDate("02/29/2024 23:59:58", form, date));
  EXPECT_EQ(FormatValue(date, form), "02/29/2024 23:59:58");
  const DateTime before = date;
  for (const char* text : {"", "2/29/2024 23:59:58", "02/29/2023 23:59:58", "02/29/2024 24:00:00",
                           "13/01/2024 00:00:00", "02/29/2024 23:59:58 ", "02/29/2024", "00/00/0000 00:00:00"}) {
    EXPECT_FALSE(ParseDate(text, form, date)) << text;
  }
  EXPECT_EQ(date, before);
}

TEST(ParseDate, TakesWhatPeopleWriteInTables) {
  for (const char* text : {"1/5/2026 9:07:00", "01/05/2026 09:07", "2026/1/5 9:07", " 2026-01-05 09:07:00 "}) {
    DateTime date;
    EXPECT_TRUE(ParseDate(text, date)) << text;
    EXPECT_EQ(date, DateTime::Of(2026, 1, 5, 9, 7)) << text;
  }
  DateTime date;
  EXPECT_TRUE(ParseDate("2026/1/5", date));
  EXPECT_EQ(date, DateTime::Of(2026, 1, 5));
  EXPECT_FALSE(ParseDate("tomorrow", date));
}

}  // namespace
}  // namespace engine
