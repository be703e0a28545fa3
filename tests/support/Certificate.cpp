/*
 * Makes a throwaway P-256 key and a certificate signed with that same key, and turns the
 * certificate into PEM text. The object owns both and frees them together.
 */
#include "support/Certificate.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>

Certificate::Certificate() : Key(EVP_EC_gen("P-256")), Signed(X509_new()) {
    // Versions count from zero: 2 means X.509 v3, which extensions need.
    X509_set_version(Signed, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(Signed), 1);
    X509_gmtime_adj(X509_getm_notBefore(Signed), -3600);
    X509_gmtime_adj(X509_getm_notAfter(Signed), 3600);
    X509_set_pubkey(Signed, Key);
    X509_NAME* name = X509_get_subject_name(Signed);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("127.0.0.1"),
                               -1, -1, 0);
    X509_set_issuer_name(Signed, name);
    // Clients that check an address look for it here and not in the common name.
    X509_EXTENSION* names = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
    X509_add_ext(Signed, names, -1);
    X509_EXTENSION_free(names);
    // The signature covers all fields, so it comes last.
    X509_sign(Signed, Key, EVP_sha256());
}

Certificate::~Certificate() {
    X509_free(Signed);
    EVP_PKEY_free(Key);
}

std::string Certificate::Text() const {
    BIO* memory = BIO_new(BIO_s_mem());
    PEM_write_bio_X509(memory, Signed);
    char* text = nullptr;
    const long size = BIO_get_mem_data(memory, &text);
    // The text lies in the BIO's own memory and must be copied before that is freed.
    const std::string result(text, static_cast<std::size_t>(size));
    BIO_free(memory);
    return result;
}
