-- What both campaigns share. Each ends with `campaign{...}` and so gets the functions that the game calls.

-- "3 imp, 1 ogre" as a deck.
local function cards(list)
    local all = deck()
    for count, id in list:gmatch("(%d+)%s+([%w_]+)") do all = add(all, multiply(tonumber(count), deck(id))) end
    return all
end

-- Texts are broken into lines for whoever writes them.
local function joined(text)
    return (text:gsub("%s+", " "):gsub("^ ", ""))
end

-- `deck` is the name of the player's deck, `core` what always stays in it, `weak` what makes room for new cards.
function campaign(given)
    local missions = given.missions
    assert(#given.weak == #missions - 1, ("%d missions want %d cards in `weak` that make room, not %d"):format(
        #missions, #missions - 1, #given.weak))

    -- The player's deck at a mission: each victory has put a new card in the place of a weak one.
    local function ownDeck(level)
        local all = cards(given.core)
        for i = 1, #missions - 1 do
            all = add(all, deck(i < level and missions[i].cardUpgrade or given.weak[i]))
        end
        return named(given.deck, all)
    end

    function initCampaign() return ownDeck(1) end
    function stepsCount() return #missions end
    function isSimple() return true end
    function getReward(level) return deck(missions[level].cardUpgrade) end

    function nextStep(level)
        local mission = missions[level]
        if not mission then return won() end
        return encounter{
            name = mission.name, image = mission.image, writeup = joined(mission.writeup),
            narration = joined(mission.narration), complete_note = joined(mission.complete_note),
            tip = joined(mission.tip), cardUpgrade = mission.cardUpgrade,
            player_health = 30, player_deck = {ownDeck(level)},
            ai_name = mission.ai_name, ai_avatar = mission.ai_avatar, ai_playmat = mission.ai_playmat,
            ai_health = mission.ai_health, ai_deck = shuffle(cards(mission.enemy)),
            ai_inPlay = cards(mission.on_table or ""),
        }
    end
end
