#include "online/BoardReports.h"

#include "board/BattleboardUIController.h"
#include "gamecontrol/IOnlineBoard.h"
#include "gamecontrol/saves/SaveGameRepository.h"
#include "platform/core/scene/SceneManager.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

// All of them speak of the same board.
constexpr const char* reportName = "QueltBugReporterBattleboard";

const zub::Member saveFileMembers[] = {
    Required(Field<&QueltBugReporterAiSaveFile::battleboardUI>("battleboardUI")),
};

// Without a key, or a file, its text is empty.
DiagnosticReport savedGame(const std::string& key) {
    return {.Name = reportName,
            .Logs = {key.empty() ? "" : SaveGameRepository::LoadSnapshotsString(key)},
            .ReportType = DiagnosticReportType::File};
}

} // namespace

const zub::MemberTable QueltBugReporterBattleboard::Members{"QueltBugReporterBattleboard",
                                                            &Component::Members};
const zub::MemberTable QueltBugReporterAiSaveFile::Members{"QueltBugReporterAiSaveFile", &Component::Members,
                                                           saveFileMembers};
const zub::MemberTable QueltBugReporterSnapshotsFile::Members{"QueltBugReporterSnapshotsFile",
                                                              &Component::Members};

std::optional<DiagnosticReport> QueltBugReporterBattleboard::GetReport() const {
    const platform::Handle<IOnlineBoard> board = platform::Find<IOnlineBoard>();
    const std::string game = board ? board->GetGameId() : "";
    return DiagnosticReport{.Name = reportName, .Values = {{"gameid", game.empty() ? "local" : game}}};
}

std::optional<DiagnosticReport> QueltBugReporterAiSaveFile::GetReport() const {
    using QueltServerCore::GameType;
    if (battleboardUI->gameType == GameType::Campaign) return savedGame(SaveGameRepository::CampaignAdress);
    if (battleboardUI->gameType != GameType::AI) return savedGame("");
    return savedGame(battleboardUI->AIDebugMode ? "lastdebugvsaigame" : SaveGameRepository::VsAiAdress);
}

std::optional<DiagnosticReport> QueltBugReporterSnapshotsFile::GetReport() const {
    return savedGame(SaveGameRepository::AISnapshot);
}

} // namespace quelt
