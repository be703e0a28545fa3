-- A small player for quelt-sim. `rules` finds the moves: the first one that it finds is made.
rules.Block()
rules.Attack()

-- Of the cards in hand, the one that is worth the most goes first.
local cards = ai.Hand.AllCards
table.sort(cards, function(a, b) return a.PlayValue > b.PlayValue end)
for _, card in ipairs(cards) do
    rules.Play(card.StringId, function() return card.PlayValue > 0 end)
end
