/*
 * Checks how JSON from the server becomes records, above all absent or null fields and dates with
 * or without a time zone.
 */
#include "foundation/ObjectExtensions.h"
#include "foundation/RecordValues.h"
#include "net/records/PlayerProfile.h"
#include "net/records/Tournaments.h"

#include <gtest/gtest.h>

using namespace quelt;
using namespace zub::ObjectExtensions;

TEST(ServerRecords, WhatIsMissingStaysMissing) {
    const std::string pairing = R"({"RoundNumber":2,"Player1Id":7,"Player1Name":"Marla","Player2Id":null,)"
                                R"("Player2Name":null,"WinnerId":null,"Player1Score":0,"Player2Score":0})";
    // The texts are compared character by character, so the nulls and the order of the fields must
    // survive reading and writing.
    EXPECT_EQ(SerializeJson(DeSerializeJson<TournamentPairing>(pairing)), pairing);

    const auto profile = DeSerializeJson<PlayerProfile>(
        R"({"asyncstats": {"totalGames": 8, "wins": 2, "Level": {"Level": 3}}})");
    // 2 wins in 8 games give 0.25. Without realtime stats the share is 0, not the result of
    // dividing by zero.
    EXPECT_EQ(profile.AsyncStats.WinsPercent(), 0.25);
    EXPECT_EQ(profile.AsyncStats.Level->Level, 3);
    EXPECT_EQ(profile.RealtimeStats.WinsPercent(), 0);
    EXPECT_FALSE(profile.RealtimeStats.Level);
}

TEST(ServerRecords, DatesMayNameTheirTimeZone) {
    const auto start = [](const std::string& date) {
        return DeSerializeJson<TournamentListItem>(R"({"StartDate": ")" + date + R"("})").StartDate;
    };
    const zub::DateTime expected = zub::DateTime::Of(2024, 12, 31, 23, 5, 0);
    // All four are one moment: 01:05 at +02:00 is 23:05 on the day before, and 18:35 at -04:30 is
    // 23:05. A date without a zone counts as UTC.
    for (const char* date : {"2024-12-31T23:05:00", "2024-12-31T23:05:00Z", "2025-01-01T01:05:00+02:00",
                             "2024-12-31T18:35:00.000-04:30"})
        EXPECT_EQ(start(date).Ticks, expected.Ticks) << date;
    EXPECT_EQ(start("2024-12-31T23:05:00.25Z").Ticks - expected.Ticks, zub::DateTime::TicksPerSecond / 4);
    // Refused are an empty text, a date without a time, month 13, an offset of one digit and
    // another order of the parts.
    for (const char* date : {"", "2024-12-31", "2024-13-31T23:05:00", "2024-12-31T23:05:00+2", "31.12.2024"})
        EXPECT_THROW(start(date), zub::FormatError) << date;
}
