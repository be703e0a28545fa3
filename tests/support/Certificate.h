#pragma once

#include <openssl/ssl.h>
#include <string>

// A new certificate for 127.0.0.1 that only itself vouches for, with its key.
struct Certificate {
    Certificate();
    ~Certificate();
    Certificate(const Certificate&) = delete;
    // As the text that programs trust when they are told to.
    std::string Text() const;

    EVP_PKEY* Key;
    X509* Signed;
};
