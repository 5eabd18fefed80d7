#include "engine/text/json.h"

#include <gtest/gtest.h>

#include <cmath>

namespace engine {
namespace {

TEST(Json, ReadsADocumentAsAuthorsWriteIt) {
  Json json = Json::Parse(
      "\xEF\xBB\xBF// rows\n{\n  \"Id\": 7, /* a\n price */ \"Price\": 2.50,\n  \"Names\": [\"红狐\", null, "
      "true,],\n}\n");
  EXPECT_EQ(json["Id"].AsInteger(), 7);
  EXPECT_EQ(json["Price"].GetKind(), Json::Kind::Real);
  EXPECT_EQ(json["Price"].AsReal(), 2.5);
  EXPECT_EQ(json["Names"][0].AsText(), "红狐");
  EXPECT_TRUE(json["Names"][1].IsNull());
  EXPECT_TRUE(json["Names"][2].AsBool());
  EXPECT_EQ(json.GetMembers()[2].first, "Names");
  EXPECT_EQ(json.Line(), 2);
  EXPECT_EQ(json["Price"].Line(), 4);
  EXPECT_EQ(json["Names"].Line(), 5);
}

TEST(Json, SaysWhereADocumentIsWrong) {
  struct {
    std::string text;
    int line, column;
    const char* reason;
  } cases[] = {
      {"", 1, 1, "empty"},
      {"{\n  \"名字\" 1}", 2, 8, "colon"},
      {"{\"a\": 1 \"b\": 2}", 1, 9, "comma"},
      {"[1, 2", 1, 6, "comma"},
      {"[1] 2", 1, 5, "root"},
      {"[1]" + std::string(1, '\0') + "2", 1, 4, "zero byte"},
      {"{} /* no end", 1, 13, "comment"},
      {"[\n1e999]", 2, 1, "too big"},
      {"[1.8e308]", 1, 2, "too big"},
      {"[\"\\uDC00\"]", 1, 10, "surrogate"},
      {"[\"\xC0\xAF\"]", 1, 3, "encoding"},
      {std::string(201, '['), 1, 202, "deep"},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.text);
    try {
      Json::Parse(c.text);
      ADD_FAILURE() << "was accepted";
    } catch (const JsonError& error) {
      EXPECT_EQ(error.line, c.line);
      EXPECT_EQ(error.column, c.column);
      EXPECT_NE(std::string(error.what()).find(c.reason), std::string::npos) << error.what();
    }
  }
  EXPECT_NO_THROW(Json::Parse(std::string(200, '[') + std::string(200, ']')));
}

TEST(Json, KeepsNumbersExact) {
  struct {
    const char* text;
    Json::Kind kind;
    const char* written;
  } cases[] = {
      {"1", Json::Kind::Integer, "1"},
      {"1.0", Json::Kind::Real, "1.0"},
      {"-0.0", Json::Kind::Real, "-0.0"},
      {"-9223372036854775808", Json::Kind::Integer, "-9223372036854775808"},
      {"9223372036854775807", Json::Kind::Integer, "9223372036854775807"},
      {"9223372036854775808", Json::Kind::Real, "9.223372036854776E+18"},
      {"0.1", Json::Kind::Real, "0.1"},
      {"1e-400", Json::Kind::Real, "0.0"},
      {"2.2250738585072011e-308", Json::Kind::Real, "2.225073858507201E-308"},
      {"9007199254740993.0", Json::Kind::Real, "9.007199254740992E+15"},
      {"123456789012345678901234567890", Json::Kind::Real, "1.2345678901234568E+29"},
  };
  for (auto& c : cases) {
    Json json = Json::Parse(c.text);
    EXPECT_EQ(json.GetKind(), c.kind) << c.text;
    EXPECT_EQ(json.Write(), c.written) << c.text;
    EXPECT_EQ(Json::Parse(json.Write()), json) << c.text;
  }
  EXPECT_EQ(Json(0.1f).Write(), "0.1");
  EXPECT_EQ(float(Json(1 / 3.0f).AsReal()), 1 / 3.0f);
  EXPECT_EQ(Json(std::nan("")).Write(), "null");
}

TEST(Json, FallsBackForOtherKinds) {
  Json json = Json::Parse(R"({"whole": 3.0, "part": 3.5, "huge": 1e30, "text": "5"})");
  EXPECT_EQ(json["whole"].AsInteger(-1), 3);
  EXPECT_EQ(json["part"].AsInteger(-1), -1);
  EXPECT_EQ(json["huge"].AsInteger(-1), -1);
  EXPECT_EQ(json["text"].AsInteger(-1), -1);
  EXPECT_EQ(json["whole"].AsText("none"), "none");
  EXPECT_TRUE(json["missing"]["deeper"][3].IsNull());
  EXPECT_EQ(json["text"].Size(), 0u);
}

TEST(Json, ChangesInPlace) {
  Json json;
  json.Set("b", 1);
  json.Set("a", "x");
  json.Set("b", 2.5);
  json.Set("list", Json()).Add(true);
  EXPECT_EQ(json.Write(), R"({"b":2.5,"a":"x","list":[true]})");
  Json copy = json;
  EXPECT_TRUE(json.Remove("a"));
  EXPECT_FALSE(json.Remove("a"));
  EXPECT_TRUE(copy.Has("a"));
  EXPECT_THROW(json.Find("b")->Add(1), std::logic_error);
}

TEST(Json, TheLastOfEqualNamesCounts) {
  Json json = Json::Parse(R"({"a": 1, "a": 2})");
  EXPECT_EQ(json["a"].AsInteger(), 2);
  EXPECT_TRUE(json.Remove("a"));
  EXPECT_EQ(json.Write(), "{}");
}

TEST(Json, WritesTheStoredForms) {
  Json json = Json::Parse(R"({"name":"红狐😀\u007F\u0001/\"\\\n","n":-3,"r":2.0,"ok":true,"none":null,"list":[1,[]]})");
  EXPECT_EQ(json.Write(),
            "{\"name\":\"红狐😀\x7F\\u0001/\\\"\\\\\\n\",\"n\":-3,\"r\":2.0,\"ok\":true,\"none\":null,\"list\":[1,[]]}");
  EXPECT_EQ(
      WriteRecordJson(json),
      R"({"name":"\u7EA2\u72D0\uD83D\uDE00\u007F\u0001/\"\\\n","n":-3,"r":2.0,"ok":true,"none":null,"list":[1,[]]})");
  EXPECT_EQ(WriteQuotedJson(Json::Parse(R"({"quality":3,"fps":59.5,"ok":true,"none":null,"list":[1,"a"]})")),
            R"({"quality":"3","fps":"59.5","ok":"true","none":null,"list":["1","a"]})");
  EXPECT_EQ(Json::Parse(json.Write()), json);
  EXPECT_EQ(Json::Parse(json.WritePretty()), json);
  EXPECT_EQ(Json::Parse(WriteRecordJson(json)), json);
  EXPECT_EQ(Json::Parse(R"({"a":[1,2],"b":[{"c":{}}]})").WritePretty(),
            "{\n  \"a\": [1, 2],\n  \"b\": [\n    {\n      \"c\": {}\n    }\n  ]\n}\n");
}

TEST(Json, BrokenTextIsStillWrittenReadably) {
  std::string out;
  AppendJsonText(out, "a\xFF\xED\xA0\x80z", true);
  EXPECT_EQ(out, R"("a\uFFFD\uFFFD\uFFFD\uFFFDz")");
}

}  // namespace
}  // namespace engine
