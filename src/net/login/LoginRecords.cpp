#include "net/login/LoginRecords.h"

#include "foundation/RecordValues.h"

#include <nlohmann/json.hpp>

using zub::Field;

namespace quelt {

namespace {

const zub::Member detailMembers[] = {
    Field<&LoginDetails::UserId>("id"), Field<&LoginDetails::UserName>("name"),
    Field<&LoginDetails::AccessToken>("token2"), Field<&LoginDetails::IsDeveloper>("isdeveloper")};
const zub::Member responseMembers[] = {
    Field<&LoginResponse::Profile>("profile"), Field<&LoginResponse::Login>("login"),
    Field<&LoginResponse::Avatar>("avatar2"), Field<&LoginResponse::Playmat>("playmat2")};

} // namespace

const zub::MemberTable LoginDetails::Members{"LoginDetails", nullptr, detailMembers};
const zub::MemberTable LoginResponse::Members{"LoginResponse", nullptr, responseMembers};

nlohmann::ordered_json LoginRequestData::ToJson() const {
    nlohmann::ordered_json json{{"username", Username}, {"password", Password}};
    if (Email && !Email->empty()) json["email"] = *Email;
    if (Optin) json["optin"] = *Optin;
    return json;
}

} // namespace quelt
