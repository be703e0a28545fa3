-- The normal campaign, about a river that has left. docs/cards.md tells how such a script is made, and how hard each
-- mission is.

-- Good and Sage: people on foot hold the line, what is too large is sent back, and the end comes through the air.
local core = [[
    2 white_knight, 1 palace_guard, 2 noble_unicorn, 2 watchtower_griffin, 1 angel_of_mercy, 1 harbor_djinn, 1
    ice_drake, 1 memory_spirit, 1 bodyguard, 1 faithful_pegasus, 1 quell, 1 erase, 1 vanishing]]
-- What makes room, the first card first.
local weak = {
    "lesser_squire", "citadel_scholar", "fumble", "second_wind", "wind_of_change", "inner_peace",
    "forcemage_apprentice", "lesser_squire", "citadel_scholar", "fumble", "second_wind", "wind_of_change",
    "inner_peace", "forcemage_apprentice",
}

local missions = {
    {
        name = "1:Low Water", image = "low_water", cardUpgrade = "warrior_golem",
        writeup = [[
            The river Maudlin left on a Tuesday. Nobody saw it go. You keep the ferry at Dunnock Stairs, and
            this morning it lies on the mud, with a passenger in it.]],
        narration = [[
            “Other side, please,” says the old woman in the boat. Her name is Maud, and she paid before you had
            looked at the river. A fare taken is a crossing owed; the ferry has no other rule. There's no water
            here, so you will have to find some further up. But Bollard won't let go of the rope. “No sailing at
            low water,” says the golem, as he has said for two hundred years. Maud gives you one gold. Then she
            gives him one as well. “Fair is fair,” she says. “I have always looked after both sides.”]],
        complete_note = [[
            Bollard has thought it over. His orders are to hold the rope. They don't say that he must stand
            still. So he holds it and walks, and the boat slides after him up the empty river, with Maud in it,
            knitting. Her boots are wet. You can't think from what.]],
        tip = [[
            You have {gold} in each turn, his included, and what you don't spend is lost. So play one card that
            costs {gold} in each of your turns, and as many free ones as you like.]],
        ai_name = "Bollard", ai_avatar = "Golem", ai_playmat = "sage2", ai_health = 17,
        -- Sage and Wild. Big honest bodies that walk straight at you, and no tricks at all.
        enemy = [[
            7 warrior_golem, 6 juggernaut, 5 sea_titan, 6 brachiosaurus, 6 thicket_ape, 5 bramble_boar, 5
            citadel_scholar]],
    },
    {
        name = "2:Toll for Going Under", image = "toll_bridge", cardUpgrade = "silver_dragon",
        writeup = [[
            An hour upstream a stone bridge stands over nothing at all. Nobody needs it any more. So its owner
            now charges those who go underneath.]],
        narration = [[
            The owner of the bridge sits on its parapet. He is a dragon, though not a large one, and he sleeps
            on his hoard, which is nine gold. “One has to start somewhere,” says Pinchbeck. Going over costs one
            gold. Going under costs two, because then you have the benefit of the bridge without the effort. You
            say that a river bed is free to all. He has never heard the expression, and spreads his wings. Along
            the whole bridge other wings open. You had taken them for statues.]],
        complete_note = [[
            Pinchbeck sits in the mud and counts his hoard. Still nine. Seen from close up he is silver, and
            painted. Maud puts a tenth coin on top. “For the bridge,” she says. “It was always so polite to me.”
            He goes red under the gold and offers to fly ahead. From round the next bend comes music.]],
        tip = [[
            Only airborne champions can block airborne ones. But after an attack they are expended, and can't
            block in your turn. Let Pinchbeck fly out, and then go in on foot.]],
        ai_name = "Pinchbeck", ai_avatar = "GoldDragon", ai_playmat = "good1", ai_health = 20,
        -- Good and Sage. Everything flies, and hardly anybody stays at home.
        enemy = [[
            5 faithful_pegasus, 4 watchtower_griffin, 5 silver_dragon, 6 angel_of_light, 5 angel_of_mercy, 5
            blue_dragon, 4 ice_drake, 6 inner_peace]],
    },
    {
        name = "3:All Those in Favour", image = "river_market", cardUpgrade = "secret_legion",
        writeup = [[
            The people of Sallow have moved their market into the river bed. It is flat, it is free, and there
            has never been so much room for cheese.]],
        narration = [[
            “So you want to bring the river <i>back</i>?” asks Dabney, a dwarf, who has been mayor since lunch.
            The music stops. The man with the tuba looks hurt. Everybody here has bought a plot, honestly, with
            a receipt. The river had every chance to come to the meeting, says Dabney, and did not. Then he puts
            it to the vote. “All those in favour of throwing out the ferry?” Forty hands go up. Some of them are
            holding pitchforks. Maud votes as well. She is against.]],
        complete_note = [[
            The motion is lost by one golem. Dabney shows you his receipt. <i>One plot of river, dry, for ever.
            Signed, Count Acre.</i> A pale gentleman from the far bank, he says, and ever so shy. In three
            hundred years he has never come across. Lately he has written to ask whether people on this side
            sleep with their windows open.]],
        tip = [[
            One blocker stops a whole group of attackers. But it blocks only once a turn, and the crowd may come
            one by one. Keep two or three champions at home.]],
        ai_name = "Mayor Dabney", ai_avatar = "DwarfKing", ai_playmat = "good2", ai_health = 15,
        -- Good and Wild. Small people in great numbers, and one loud day on which they all come.
        enemy = [[
            7 secret_legion, 4 urgent_messengers, 7 palace_guard, 4 lesser_squire, 3 bodyguard, 5 noble_unicorn,
            7 deadly_raid, 3 quell]],
        on_table = "2 human_token",
    },
    {
        name = "4:Nothing in the Reeds", image = "nothing_in_the_reeds", cardUpgrade = "hasty_retreat",
        writeup = [[
            Where the river was, fish lie in the last puddles. Maud has picked up eleven. They travel in a
            bucket, and all of them have names.]],
        narration = [[
            The reeds stand high here, and it is quiet in the way of a room where everybody has just stopped
            talking. “There is nobody in the reeds,” says a voice in the reeds. A fox steps out, clean and
            polite. Her name is Sedge, and she has come about the bucket. You tell her that the fish are
            passengers. She quite understands. She only asks you to put the bucket down, a little closer to the
            reeds, and to turn round, and please not to mind the breathing.]],
        complete_note = [[
            Sedge takes it well. It wasn't hunger, she says, it was the principle. Before she goes she shows you
            how to leave a place so that nobody notices. It works. A good while later Maud counts the fish, and
            Gerald is missing. “He was always adventurous,” she says. Ahead of you, where no ship should be,
            stands a ship.]],
        tip = [[
            Sedge has {gold} in your turn as well, and champions with ambush can come then, even when you are
            already attacking. Send somebody first whom you can spare.]],
        ai_name = "Sedge", ai_avatar = "Fox", ai_playmat = "wild1", ai_health = 22,
        -- Wild and Good. An empty table that isn't.
        enemy = [[
            3 lurking_giant, 5 thicket_ape, 5 watchtower_griffin, 5 bodyguard, 4 brave_squire, 4 lesser_squire,
            4 surprise_attack, 6 flash_fire, 4 rage]],
    },
    {
        name = "5:All at Sea", image = "all_at_sea", cardUpgrade = "war_machine",
        writeup = [[
            The <i>Second Opinion</i> lies on dry sand with all sails set. Her captain has been told about the
            river. He is waiting for it to pass.]],
        narration = [[
            “Ferry ahoy! Give way!” Captain Ruddock stands at the wheel and keeps his ship on a steady course
            for nowhere. Below him twenty men are rowing in the sand. They have made quite a hole. You tell him
            that the river is gone. He looks at the sand as one looks at a cousin who has come to borrow money.
            “Thirty years on the water,” he says, “and now a <i>ferry</i> tells me where it is.” He would turn
            the ship on you, but she doesn't feel like it. So he turns the cannon.]],
        complete_note = [[
            The smoke clears, and the captain sits down beside his sea. He had known it all along, he says. But
            who was going to tell the men? Maud keeps him company for a while. You only catch the end of it:
            “... and home by spring, I should think. Keep the sails dry, dear.” He gives you the cannon. He
            won't need it until then.]],
        tip = [[
            Once a round his War Machine fires ({expend}) and deals 5 damage. Return it to his hand: it costs
            him {gold} again, and can't fire while it is deploying.]],
        ai_name = "Ruddock", ai_avatar = "PirateCaptain", ai_playmat = "good2", ai_health = 16,
        -- Sage and Wild. Everything on board can shoot.
        enemy = [[
            7 war_machine, 5 forcemage_apprentice, 7 pyromancer, 6 pyrosaur, 2 flame_strike, 3 wolf_s_bite, 6
            juggernaut, 4 warrior_golem]],
        on_table = "1 war_machine",
    },
    {
        name = "6:The Drowned Mill", image = "drowned_mill", cardUpgrade = "sea_titan",
        writeup = [[
            A river can go, but its water has to be somewhere. A good deal of it stands round the old mill, up
            to the roof, and doesn't know the way.]],
        narration = [[
            You are afloat for the first time in weeks. It ought to feel good. “That isn't a river,” says Maud.
            “That's only water. It hangs about and gets ideas.” Under the boat the millstones grumble, though
            nobody has brought any grain. Then the wheel stops. Something long lifts its head between you and
            the moon, and breathes in through the nose. “I know that smell,” says the Serpent. “You've got her
            in that boat.” You have ten fish, a cannon and an old woman, and tell him so. “Give her
            <i>back</i>,” says the Serpent.]],
        complete_note = [[
            The Serpent lies across the roof and is miserable. Maud climbs out, walks up to him and scratches
            him where his ear would be. “Silly old thing,” she says. “You wait here. I shan't be long.” He puts
            his chin on the chimney and waits. You decide not to ask. You have been deciding that rather often.]],
        tip = [[
            His giants cost {gold} each, so only one comes in a turn. Block them with two or three champions
            together: their {offence} adds up.]],
        ai_name = "The Serpent", ai_avatar = "Octopus", ai_playmat = "sage2", ai_health = 28,
        -- Sage and Wild. Big bodies out of the water, and a tide that washes small ones home.
        enemy = [[
            7 sea_titan, 3 ice_drake, 3 juggernaut, 5 thornback_hydra, 3 brachiosaurus, 2 elder_willow, 3
            vanishing, 3 wind_of_change, 8 warrior_golem, 7 thicket_ape]],
        on_table = "1 ice_drake",
    },
    {
        name = "7:A Good Dry Year", image = "dry_heath", cardUpgrade = "tobren__watch_captain",
        writeup = [[
            Above the mill the heath is as dry as paper. That suits Nan Pitch, who burns charcoal. The river has
            put out every really good fire she ever had.]],
        narration = [[
            “Fifty years,” says Nan Pitch, and stirs the air with a burning stick. “Each time I had one going
            properly, up she came and spat on it.” Now there is nobody left to spit. The heath is hers, from
            here to the hills, and she'll thank you not to bring anything wet into it. While she talks, a small
            bright spot wanders over the grass, no larger than a plate. It comes to rest on a dry bush. The bush
            catches fire. “That's not one of mine,” says Nan. She tilts her head. “Nice work, though.”]],
        complete_note = [[
            It rains on the heath, and nowhere else, for exactly as long as Maud frowns. “Weather,” she says.
            The smoke has brought up Captain Tobren of the Harbour Watch. Since the river went he has had
            nothing to watch, and has been dismissed for it three times. He would like to come along. Being
            thrown out has never kept him away from anywhere.]],
        tip = [[
            A champion's damage is gone after the turn. Yours stays. Nan's Flame Strike deals 9 damage, to a
            champion or to you, so don't let your health sink that low.]],
        ai_name = "Nan Pitch", ai_avatar = "Witch", ai_playmat = "wild2", ai_health = 25,
        -- Wild and Evil. Fire for everything that stands, and the rest of it for you.
        enemy = [[
            4 pyromancer, 4 fire_shaman, 4 pyrosaur, 4 flame_strike, 4 flash_fire, 7 wolf_s_bite, 4 fire_spirit,
            4 savage_cinder, 1 fiery_demise, 4 little_devil]],
    },
    {
        name = "8:What Was I Saying", image = "last_pool", cardUpgrade = "thought_plucker",
        writeup = [[
            One deep pool is left in the river bed. People who go there for water come back without the bucket,
            and some of them without the word for it.]],
        narration = [[
            Over the black water hangs a little lamp, warm and yellow, as if somebody had waited up for you.
            Under the lamp there are teeth. The Gudgeon gave up eating fish long ago. It lives on what people
            have on their minds. Tobren starts to tell you what to do, stops, and looks at his hands. Bollard
            has just lost a whole century. “Don't look into the lamp,” says Maud, “and whatever you do, hold on
            to your” – and there she frowns, and you both wait for the rest of it. The pool licks its lips.]],
        complete_note = [[
            It gives back what it took: one century, four birthdays, the word for bucket. Something is left
            over, small and very bright, and nobody claims it. Maud turns it round in her fingers. “Mine,” she
            says in the end. “It's where I come from. Only the first bit, though.” She looks uphill for a long
            time.]],
        tip = [[
            The Gudgeon makes you discard. Play your cards rather than save them. Only Tobren may wait in your
            hand: if he is discarded because of your opponent, he comes into play.]],
        ai_name = "The Gudgeon", ai_avatar = "Gudgeon", ai_playmat = "sage2", ai_health = 32,
        -- Evil and Sage. It eats your hand, card by card.
        enemy = [[
            6 the_gudgeon, 7 guilt_demon, 7 amnesia, 1 psionic_assault, 3 thought_plucker, 4 crypt_vampire, 5
            memory_spirit, 7 drain_essence]],
        on_table = "1 guilt_demon",
    },
    {
        name = "9:A Word with the Lady", image = "nether_wick", cardUpgrade = "angel_of_the_gate",
        writeup = [[
            Ninety years ago the river took the village of Nether Wick in a single night. Now the bed is dry,
            and Nether Wick has come out to ask why.]],
        narration = [[
            The drowned stand in front of what was their church, all forty-one of them, in their Sunday clothes,
            and drip. Sexton Parrish takes off his hat. There is a crab in it. “No quarrel with the ferry,” he
            says. “We'd like a word with the lady.” You look at Maud. Maud looks at her knitting. “They're quite
            right, you know,” she says. “It was a very wet spring.” You don't understand any of it. But she is
            your passenger, and a fare taken is a crossing owed. You step in front of the boat. Under the mud a
            bell begins to ring.]],
        complete_note = [[
            Then Maud gets up after all. She says forty-one names, one after the other, and doesn't have to
            think. At each name somebody nods, and lies down as if the ground were soft. The Sexton is the last.
            “That's all we wanted,” he says. It is getting dark. On the far bank a carriage has stopped.]],
        tip = [[
            What lies in the Sexton's discard pile may come back. A Restless Knight returns to his hand for 4 of
            his own health. Let him pay: his health is what you are after.]],
        ai_name = "Sexton Parrish", ai_avatar = "Follower", ai_playmat = "evil2", ai_health = 36,
        -- Evil. A whole parish that gets up again.
        enemy = [[
            3 the_risen, 5 dark_leader, 5 necromancer_lord, 4 restless_knight, 4 plentiful_dead, 4 grave_robber,
            4 necrovirus, 5 zombie_apocalypse, 6 consume]],
        on_table = "2 zombie_token",
    },
    {
        name = "10:The Count Comes Across", image = "far_bank", cardUpgrade = "reset",
        writeup = [[
            Count Acre has lived on the far bank for three hundred years, and people on this side thought him
            shy. Tonight he has put on his good cloak.]],
        narration = [[
            “You can't imagine,” says the Count, “how well one gets to know eighty yards of water.” He steps
            down into the river bed as others step into a warm bath. Behind him come his guests, in evening
            dress, and not all of them on foot. On this side there are markets and mills and open windows, and
            he has made a list. Between him and the list lies a ferry without a river. He smiles with everything
            he has. It's odd, though. He doesn't come straight at you. He walks round your boat in a wide
            circle, and never takes his eyes off it.]],
        complete_note = [[
            He nearly had you. He only needed three more steps, and couldn't take them. “Running water,” he
            said, and looked past you, and lifted his hat. “Madam. I might have known.” But there's no water
            here. There is only Maud with her knitting and her wet boots. “Well,” says the river, “now you
            know.”]],
        tip = [[
            Death touch breaks every champion that it damages in combat, however large. So let your smallest
            ones meet Medusa and Winged Death.]],
        ai_name = "Count Acre", ai_avatar = "Count", ai_playmat = "evil1", ai_health = 27,
        -- Evil. Guests who fly in, touch you lightly, and leave him healthier.
        enemy = [[
            5 crypt_vampire, 7 winged_death, 2 medusa, 7 drinker_of_blood, 4 graveyard_gargoyle, 7 reaper, 4
            drain_essence, 2 unquenchable_thirst, 2 vilify]],
        on_table = "1 graveyard_gargoyle",
    },
    {
        name = "11:A Straight Offer", image = "straight_offer", cardUpgrade = "crystal_golem",
        writeup = [[
            She wants to see where she comes from, that's all. One only ever goes down, she says. By morning
            everybody knows that a river is travelling by boat.]],
        narration = [[
            The first to call is Mr Culvert of the Canal Company. He wears a mask against the smell of open
            water, and has brought a folding table, a drawing, and a row of machines with their hats off. On the
            drawing Maud is a straight line. Regular hours, says Mr Culvert. Stone sides. A lid in winter. “And
            what would I do all day?” asks Maud. “Arrive,” says Mr Culvert. She thanks him, and says that she
            would sooner be a puddle. Mr Culvert folds up the table. The machines put their hats back on.]],
        complete_note = [[
            One of the machines asks whether it may come along. It has never seen a bend. That night Maud sits
            by the fire and steams. “Somebody throws a coin into my spring,” she says. “One gold, every morning,
            for sixty years. By the time I'm down there is enough for everyone. Did you never wonder where you
            get it? Well. I'd like to see who it is.”]],
        tip = [[
            A Crystal Golem can't be damaged in Mr Culvert's turn, so blocking won't break it. Attack in yours:
            when it blocks, it breaks like anything else.]],
        ai_name = "Mr Culvert", ai_avatar = "PlagueDoctor", ai_playmat = "sage1", ai_health = 36,
        -- Sage. Machines that your tricks slide off, and one that has to be woken first.
        enemy = [[
            5 steel_golem, 5 crystal_golem, 5 sleeping_colossus, 3 garbage_golem, 2 clockwork_owl, 10
            warrior_golem, 6 paper_golem, 2 war_machine, 3 ancient_chant]],
        on_table = "1 steel_golem",
    },
    {
        name = "12:Just for the Winter", image = "just_for_the_winter", cardUpgrade = "isgrad__frost_titan",
        writeup = [[
            It is snowing on the pass. Isgrad the Frost Titan has heard who is coming, and has tidied the
            valley. Everything in it is white and holds still.]],
        narration = [[
            “Maud,” says the mountain. Then it stands up, and has a face, and has combed it. They know each
            other. He comes down to see her every year, and every year she says that it was only the cold. “You
            could stay,” says Isgrad. “Lie down. Hold quite still. Just for the winter.” He has been asking
            since before there were trees, and she always had to be somewhere. Now she looks at the white
            valley, and you see how tired she is. “My passenger has paid for a crossing,” you say. The mountain
            bends down, to see who spoke.]],
        complete_note = [[
            Isgrad sits in the snow and is a smaller mountain than before. “It's always you who leaves,” he
            says. “It's what I do,” says Maud, not unkindly, and winds her knitting round his neck. It is blue
            and very long, and it never quite stops moving. He carries the boat over the pass himself. With a
            scarf like that one wants to be seen.]],
        tip = [[
            Isgrad's cold expends your champions, and then they can't block. But they are prepared again when
            your turn begins. Strike then, while his own are still expended from the attack.]],
        ai_name = "Isgrad", ai_avatar = "FrostTitan", ai_playmat = "sage2", ai_health = 30,
        -- Sage and Wild. Nobody is hurt; they only can't move.
        enemy = [[
            5 isgrad__frost_titan, 5 ice_drake, 5 frost_giant, 5 winter_fairy, 4 ensnaring_rune, 7 fumble, 1
            crystal_golem, 4 blue_dragon, 4 lurking_giant]],
    },
    {
        name = "13:Whose Side Are You On", image = "steep_road", cardUpgrade = "serith__the_dominator",
        writeup = [[
            On the road to the castle lives Serith, who has never taken anything by force. He asks. One finds
            that one has already said yes.]],
        narration = [[
            Serith waits where the road is steepest, with a chair and a jug of cold water. How thoughtful. He
            says that you look tired. You are. He says that the boat looks heavy. And Bollard, who has held that
            rope for two hundred years, lets go of it. It makes hardly any noise. The golem stands there and
            looks at his empty hand. “There,” says Serith softly. “That's better, isn't it? And now come over
            here to me, all of you. There's plenty of room.” Tobren takes a step. Then you notice that you have
            taken one, too.]],
        complete_note = [[
            In the night Bollard goes down to fetch the boat, alone, and nobody mentions it. When he comes back
            the rope is knotted round his wrist. Serith asks whether he might change sides; it's what he does
            best. Above you stands the castle, with one lit window. Somebody up there is awake early. You hear a
            very small splash.]],
        tip = [[
            What Serith takes over is his for one turn, and he may Consume it before you get it back. Don't rest
            everything on one large champion.]],
        ai_name = "Serith", ai_avatar = "Wizard", ai_playmat = "sage1", ai_health = 30,
        -- Sage and Evil. Your best champion fights for him, and then he eats it.
        enemy = [[
            5 serith__the_dominator, 5 false_promises, 7 consume, 5 time_bender, 1 memory_spirit, 2
            thought_plucker, 5 shadow_imp, 4 no_escape, 6 muse]],
    },
    {
        name = "14:One Gold a Day", image = "kings_spring", cardUpgrade = "gold_dragon",
        writeup = [[
            In the castle yard there is a spring, no wider than a hat. Beside it sits an old king with a purse.
            He was never late, not once in sixty years.]],
        narration = [[
            The King knows her at once. He was six when he fell in, a long way down from here, and she put him
            back on the bank and went on. He never got to thank her. So he looked for the place where she
            begins, built a castle round it, and has been paying ever since. “I thought you might call one day,”
            he says. Maud sits down beside him. For the first time you see her hands quite still. Behind you the
            gate closes; he has had sixty years to oil it. “Stay,” says the King. And the river, who has never
            stayed anywhere, doesn't say no.]],
        complete_note = [[
            In the end it is the King who opens the gate. “I should like to stay,” Maud tells him. “That's the
            trouble. I'm no good at it.” She kisses him on the forehead, and there it will be wet for the rest
            of his life. Then she takes off her boots. “I can't go home by boat, dear,” she says to you. “I'd
            better warn you. I come all at once.”]],
        tip = [[
            If the King begins his turn with 60 health or more, and the Keeper of the Last Light is in play, he
            wins. So don't wait. Break the Keeper, or send it back to his hand.]],
        ai_name = "The Old King", ai_avatar = "OldKing", ai_playmat = "good1", ai_health = 28,
        -- Good and Wild. He doesn't want to beat you, he wants it to last. His health grows until it is enough.
        enemy = [[
            4 keeper_of_the_last_light, 5 lamplighter, 4 noble_unicorn, 1 angel_of_mercy, 2 penitent_angel, 4
            gold_dragon, 3 ceasefire, 4 vital_mission, 4 inner_peace, 6 elder_willow, 3 brachiosaurus]],
        on_table = "1 lamplighter, 1 noble_unicorn",
    },
    {
        name = "15:Other Side, Please", image = "other_side_please", cardUpgrade = "moonwell_oracle",
        writeup = [[
            A river can't go home quietly. Tobren has run ahead to wake everybody who lives in her bed. You
            stay. Somebody has paid for a crossing.]],
        narration = [[
            “I'm never myself in spring,” says Maud, “so listen now. A river needs two banks, and something that
            ties them together. Take the rope across. Once it's fast on the other side I shall know where I
            belong. Until then I'll do my best to drown you. You mustn't take it to heart.” She gives you one
            gold. She puts one into her own pocket; fair is fair. Then she steps barefoot into the spring, and
            the whole hill draws a breath. Bollard has one end of the rope. You have the other end, a boat, and
            at last a river.]],
        complete_note = [[
            The rope holds. The river turns over twice in her old bed and is quiet. At the ferry people are
            queuing. In your boat lies one gold, still wet. “Other side, please,” says nobody you can see.]],
        tip = [[
            Maud can wash all champions back into their owners' hands. Free ones return at once, large ones cost
            {gold} again. So keep both kinds, and never have all of them on the table.]],
        ai_name = "Maud", ai_avatar = "Heron", ai_playmat = "sage2", ai_health = 20,
        -- Sage and Wild. High water: what you build is washed away, what she brings is enormous.
        enemy = [[
            6 sea_titan, 4 reset, 3 wave_of_transformation, 5 moonwell_oracle, 1 harbor_djinn, 3 time_walker, 3
            blue_dragon, 3 erase, 3 vanishing, 1 hasty_retreat, 5 elder_willow, 3 thornback_hydra]],
        on_table = "1 sea_titan",
    },
}

campaign{deck = "Passengers", core = core, weak = weak, missions = missions}
