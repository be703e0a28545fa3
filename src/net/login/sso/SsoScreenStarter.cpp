/*
 * Binds the four sign-in handles of a screen and hands out the one that matches the platform
 * LoginTools reports, so that derived starters need no platform switch of their own.
 */
#include "net/login/sso/SsoScreenStarter.h"

#include "net/login/LoginTools.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&SsoScreenStarter::fakeSso>("fakeSso")),
    Required(Field<&SsoScreenStarter::androidSso>("androidSso")),
    Required(Field<&SsoScreenStarter::steamSso>("steamSso")),
    Required(Field<&SsoScreenStarter::iosSso>("iosSso")),
};

} // namespace

const zub::MemberTable SsoScreenStarter::Members{"SsoScreenStarter", &Component::Members, members};

platform::Handle<ISsoPlatform> SsoScreenStarter::GetSsoPlatform() const {
    switch (LoginTools::GetSsoPlatform()) {
    case SsoPlatform::Steam:
        return steamSso;
    case SsoPlatform::GameCenter:
        return iosSso;
    case SsoPlatform::Android:
        return androidSso;
    case SsoPlatform::FakeSso:
        return fakeSso;
    }
    // Reached only by a value outside the four cases; with no default, compilers can warn when a
    // new enumerator lacks a case.
    throw zub::ArgumentError("Unknown platform");
}

} // namespace quelt
