/*
 * Checks how objects are filled from XML attributes, written to and read from JSON, and created by
 * a registered name. Each sample type describes itself through a member table that links names to
 * fields and points to the table of its base. Both formats work from these tables, but they follow
 * different rules: XML is strict about values, while JSON accepts several forms of the same value.
 * Failures are checked by type and often by exact message, since the message has to name the
 * member or element at fault.
 */
#include "foundation/Errors.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/XmlExtensions.h"

#include <gmock/gmock.h>
#include <pugixml.hpp>

using namespace zub;

namespace {

// The jump from 1 to 5 shows whether values are looked up by number and not by their place in the
// list.
enum class Zone : int { Hand, Deck, Play = 5 };

EnumNames NamesOf(Zone) {
    // Static, so that the names still exist after the function has returned.
    static constexpr EnumName names[] = {{"Hand", 0}, {"Deck", 1}, {"Play", 5}};
    return names;
}

struct Base : Bindable {
    bool CanCancel = true;
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&Base::CanCancel>("CanCancel")};
        // The null pointer ends the chain of tables, as nothing above this type has members to
        // bind.
        static const MemberTable table{"Base", nullptr, members};
        return table;
    }
};

struct Token : Base {
    int Count = 1;
    bool Blitz = false;
    std::string Text = "unset";
    Zone Place = Zone::Hand;
    std::vector<int> Ids;
    std::vector<std::string> Names;
    std::vector<Zone> Zones;
    float Size = 0;
    const MemberTable& GetMembers() const override {
        // The order here is the order in JSON. The second name given for Blitz is the one its XML
        // attribute must use, while JSON keeps the first.
        static const Member members[] = {
            Field<&Token::Count>("Count"), Field<&Token::Blitz>("Blitz", "GrantBlitz"),
            Field<&Token::Text>("Text"),   Field<&Token::Place>("Place"),
            Field<&Token::Ids>("Ids"),     Field<&Token::Names>("Names"),
            Field<&Token::Zones>("Zones"), Field<&Token::Size>("Size")};
        // The call is qualified to get the table of the base. An unqualified one would come back
        // to this function while its static is still being made.
        static const MemberTable table{"Token", &Base::GetMembers(), members};
        return table;
    }
};

// The returned node points into the document, so the caller has to keep the document alive for as
// long as it uses the node.
pugi::xml_node parse(pugi::xml_document& document, const std::string& xml) {
    EXPECT_TRUE(document.load_string(xml.c_str())) << xml;
    return document.document_element();
}

Token fromAttributes(const std::string& attributes) {
    pugi::xml_document document;
    Token token;
    XmlExtensions::SetAttributesFromXml(token, parse(document, "<Token " + attributes + "/>"));
    return token;
}

TEST(XmlBinding, FillsMembersByName) {
    // Attribute names match in any case, and an unknown one is skipped. Numbers and enum names may
    // have spaces around them, but text keeps its own. A list of strings is cut at each comma and
    // nothing else, so "a, b,,c" gives four entries, one with a leading space and one empty.
    const Token token =
        fromAttributes(R"(CANCANCEL="false" count=" 3 " GrantBlitz="True" Text=" a " Place=" Play "
        Ids="1, 2" Names="a, b,,c" Zones="Hand, Deck" Size="1.5" Unknown="x")");
    EXPECT_FALSE(token.CanCancel);
    EXPECT_EQ(token.Count, 3);
    EXPECT_TRUE(token.Blitz);
    EXPECT_EQ(token.Text, " a ");
    EXPECT_EQ(token.Place, Zone::Play);
    EXPECT_THAT(token.Ids, testing::ElementsAre(1, 2));
    EXPECT_THAT(token.Names, testing::ElementsAre("a", " b", "", "c"));
    EXPECT_THAT(token.Zones, testing::ElementsAre(Zone::Hand, Zone::Deck));
    EXPECT_EQ(token.Size, 1.5f);

    // Once a member has a separate attribute name, its own name no longer works in XML and is
    // skipped like an unknown one.
    EXPECT_FALSE(fromAttributes(R"(Blitz="true")").Blitz);
    EXPECT_EQ(fromAttributes("").Text, "unset");
}

TEST(XmlBinding, NamesTheMemberThatFails) {
    // The second value is the name of the member, so a bad GrantBlitz is reported as Blitz. Among
    // the refused values are a number too large for an int, an empty list entry, an enum name in
    // the wrong case and a decimal comma.
    const std::pair<const char*, const char*> cases[] = {
        {"Count=\"3.0\"", "Count"},    {"Count=\"\"", "Count"},         {"Count=\"99999999999\"", "Count"},
        {"GrantBlitz=\"1\"", "Blitz"}, {"GrantBlitz=\"yes\"", "Blitz"}, {"Ids=\"1,,2\"", "Ids"},
        {"Place=\"hand\"", "Place"},   {"Zones=\"Hand,\"", "Zones"},    {"Size=\"1,5\"", "Size"},
    };
    for (const auto& [attributes, member] : cases) {
        try {
            fromAttributes(attributes);
            ADD_FAILURE() << attributes;
        } catch (const Error& error) {
            EXPECT_EQ(error.Message(), std::string("Error setting field value for ") + member);
            // The outer error says where it happened, and the inner one keeps the cause, which
            // must be a format error in each row.
            EXPECT_THROW(std::rethrow_exception(error.Inner()), FormatError);
        }
    }
}

struct Strict : Bindable {
    std::string Id;
    const MemberTable& GetMembers() const override {
        // Not const, because the requirement is set after the field is made. The table then refers
        // to this one object, which has to be static as well.
        static Member id = Field<&Strict::Id>("Id", "Name");
        id.IsRequired = true;
        static const MemberTable table{"Strict", nullptr, {&id, 1}};
        return table;
    }
};

TEST(XmlBinding, MissesRequiredAttributes) {
    pugi::xml_document document;
    Strict strict;
    try {
        // The element does have an Id, but this member is read from the attribute Name, so it
        // still counts as missing. The message names the member and quotes the whole element.
        XmlExtensions::SetAttributesFromXml(strict, parse(document, "<a Id=\"1\"><b/></a>"));
        ADD_FAILURE();
    } catch (const Error& error) {
        EXPECT_EQ(error.Message(), "Unable to find attribute Id:<a Id=\"1\"><b/></a>");
    }
}

TEST(XmlLookup, SeesOnlyElements) {
    pugi::xml_document document;
    const auto root = parse(document, "<r>text<!-- no --><x:Item n='4' flag='TRUE'/></r>");
    // Text and comment are also children of the root but do not count, so the item is the only
    // one.
    EXPECT_EQ(XmlExtensions::OnlyChildElement(root).name(), std::string("x:Item"));
    // HasElement finds the item without its prefix but minds the case, whereas GetElements needs
    // the full name with the prefix.
    EXPECT_TRUE(XmlExtensions::HasElement(root, "Item"));
    EXPECT_FALSE(XmlExtensions::HasElement(root, "item"));
    EXPECT_TRUE(XmlExtensions::GetElements(root, "Item").empty());
    EXPECT_EQ(XmlExtensions::GetElements(root, "x:Item").size(), 1u);

    const pugi::xml_node item = XmlExtensions::LastChildElement(root);
    EXPECT_EQ(XmlExtensions::GetIntAttribute(item, "n"), 4);
    // The case differs, so the attribute counts as absent and the default of 7 is returned.
    EXPECT_EQ(XmlExtensions::GetIntAttribute(item, "N", 7), 7);
    EXPECT_TRUE(XmlExtensions::GetBoolAttribute(item, "flag"));
    EXPECT_EQ(XmlExtensions::GetAttributeIgnoreCase(item, "N"), "4");
    // The default stands in only for a missing attribute. One that is there but holds no number is
    // still an error.
    EXPECT_THROW(XmlExtensions::GetIntAttribute(item, "flag", 7), FormatError);
}

TEST(XmlLookup, SaysWhatIsMissing) {
    pugi::xml_document document;
    // The root has two children and the leaf none, which gives the two ways in which looking for
    // an only child can fail.
    const auto root = parse(document, "<r><a/><a/></r>"), leaf = root.first_child();
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { XmlExtensions::GetRequiredElement(root, "b"); }, "b element not found"},
        {[&] { XmlExtensions::OnlyChildElement(root); }, "OnlyChildElement(): too many elements found"},
        {[&] { XmlExtensions::OnlyChildElement(leaf); }, "OnlyChildElement(): no element found"},
        {[&] { XmlExtensions::LastChildElement(leaf); }, "OnlyChildElement(): no element found"},
        {[&] { XmlExtensions::GetStringAttribute(leaf, "b"); }, "b attribute not found"},
    };
    for (const auto& [look, message] : cases) {
        try {
            look();
            ADD_FAILURE() << message;
        } catch (const ArgumentError& error) {
            EXPECT_EQ(error.Message(), message);
        }
    }
}

// Nests a list of records, a single record and an optional text, so that reading and writing have
// to go down into members.
struct Game : Bindable {
    std::vector<Token> Tokens;
    Strict Owner;
    std::optional<std::string> Note;
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&Game::Tokens>("Tokens"), Field<&Game::Owner>("Owner"),
                                         Field<&Game::Note>("Note")};
        static const MemberTable table{"Game", nullptr, members};
        return table;
    }
};

TEST(JsonRecords, WriteMembersInOrder) {
    Game game;
    game.Owner.Id = "Ann \"A\"";
    game.Tokens.resize(1);
    game.Tokens[0].Place = Zone::Play;
    game.Tokens[0].Size = 0.1f;
    // Members of the base come first, then those of the type itself. The enum is written as its
    // number 5, the float in its short form 0.1, and an optional without a value as null.
    EXPECT_EQ(
        ObjectExtensions::SerializeJson(game),
        R"({"Tokens":[{"CanCancel":true,"Count":1,"Blitz":false,"Text":"unset","Place":5,"Ids":[],"Names":[],)"
        R"("Zones":[],"Size":0.1}],"Owner":{"Id":"Ann \"A\""},"Note":null})");
    EXPECT_EQ(ObjectExtensions::ToPrettyJson(game.Owner), "{\n  \"Id\": \"Ann \\\"A\\\"\"\n}");
}

TEST(JsonRecords, ReadTolerantly) {
    // Names match in any case, and of "count" and "Count" the later one wins, so 3 replaces 12.
    // The owner is a string that itself holds JSON and is read once more, where the number 7
    // becomes text. A null in the list of tokens still makes an entry, hence the size of two.
    const auto game = ObjectExtensions::DeSerializeJson<Game>(R"({"extra":[1],"note":"x","owner":"{\"ID\":7}",
        "Tokens":[{"count":"12","Count":3,"place":"play","zones":["Deck",0,"5"],"blitz":1,"size":2,"ids":null},null]})");
    ASSERT_EQ(game.Tokens.size(), 2u);
    const Token& token = game.Tokens[0];
    EXPECT_EQ(token.Count, 3);
    EXPECT_EQ(token.Place, Zone::Play);
    // The three entries give a name, a number and a number in quotes, and each leads to the enum
    // value it stands for.
    EXPECT_THAT(token.Zones, testing::ElementsAre(Zone::Deck, Zone::Hand, Zone::Play));
    // Blitz accepts the number 1 as true, and CanCancel keeps its initial value because the text
    // does not mention it.
    EXPECT_TRUE(token.Blitz && token.CanCancel);
    EXPECT_EQ(token.Size, 2);
    EXPECT_EQ(game.Owner.Id, "7");
    EXPECT_EQ(game.Note, "x");
}

TEST(JsonRecords, RefuseOtherKindsOfValues) {
    // Tolerance ends where a value would be lost or guessed: 1.5 is not whole, 3000000000 is above
    // the int limit of 2147483647, and a single 3 is not a list.
    for (const char* json : {"", "{", "[]", R"({"Count":"x"})", R"({"Count":1.5})", R"({"Count":3000000000})",
                             R"({"Place":"Nowhere"})", R"({"Ids":3})", R"({"Count":{}})"})
        EXPECT_THROW(ObjectExtensions::DeSerializeJson<Token>(json), FormatError) << json;
}

TEST(ObjectExtensions, MakesObjectsByName) {
    ObjectExtensions::RegisterClass("Test.Token",
                                    []() -> std::unique_ptr<Bindable> { return std::make_unique<Token>(); });
    EXPECT_TRUE(ObjectExtensions::TypeExists("Test.Token"));
    // The object is handed out as its base, but the virtual call still reaches the table of the
    // type that was registered.
    EXPECT_EQ(ObjectExtensions::CreateFromString<Base>("Test.Token")->GetMembers().ClassName, "Token");
    // The name is known here, but a Token is not a Game, so this fails with a different error than
    // an unknown name.
    EXPECT_THROW(ObjectExtensions::CreateFromString<Game>("Test.Token"), CastError);
    try {
        // Only the name given at registration counts. The class name in the member table is not
        // searched.
        ObjectExtensions::CreateFromString("Token");
        ADD_FAILURE();
    } catch (const ArgumentError& error) {
        EXPECT_EQ(error.Message(), "Unable to find type Token");
    }
    // The case does not matter here, unlike for an enum in an XML attribute.
    EXPECT_EQ(ObjectExtensions::ToEnum<Zone>("deck"), Zone::Deck);
}

} // namespace
