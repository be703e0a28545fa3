-- The rules of the deck builder when a screen brings none of its own.

-- Says whether a deck is accepted.
function checkDeck(deck)
    local results = newResults()
    return results.Add(rules.MinCards(deck, 30)).Add(rules.MaxNum(deck, 1))
end

-- Deals the cards from which a sealed deck is built; whoever takes the mulligan gets fewer.
function getSealedPool(mulligan)
    local mincards = mulligan and 12 or 13
    local base = deck.Expansions("coreset").X(1)
    local good = base.OfAli("good").Shuffle().Take(mincards)
    local evil = base.OfAli("evil").Shuffle().Take(mincards)
    local sage = base.OfAli("sage").Shuffle().Take(mincards)
    local wild = base.OfAli("wild").Shuffle().Take(mincards)
    local rest = base.Exclude(good.Add(evil, sage, wild)).Shuffle().Take(8)
    return rest.Add(good, evil, sage, wild)
end

-- The cards that the deck builder offers.
function getPool()
    return deck.Expansions("coreset").X(1).Exclude("ceasefire")
end
