/*
 * Binds the three colours by name and picks one by status, so that fields and messages can share
 * one set of colours.
 */
#include "net/login/verification/VerificationColorDictionary.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {Field<&VerificationColorDictionary::Normal>("Normal"),
                               Field<&VerificationColorDictionary::Error>("Error"),
                               Field<&VerificationColorDictionary::Warning>("Warning")};

} // namespace

const zub::MemberTable VerificationColorDictionary::Members{"VerificationColorDictionary", nullptr, members};

platform::Color VerificationColorDictionary::operator[](InputFieldStatus status) const {
    switch (status) {
    case InputFieldStatus::Error:
        return Error;
    case InputFieldStatus::Warning:
        return Warning;
    // Takes Normal and also a number outside the enum, so the operator has a result for every
    // value.
    default:
        return Normal;
    }
}

} // namespace quelt
