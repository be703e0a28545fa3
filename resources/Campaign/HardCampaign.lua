-- The hard campaign, about fires that are reported a day too early. docs/cards.md tells how such a script is made, and
-- how hard each mission is.

-- Evil and Wild: witnesses and fire. What is broken or discarded comes out again.
local core = [[
    1 reaper, 1 soul_hunter, 1 necromancer_lord, 1 trihorror, 1 pyrosaur, 3 smash_and_burn, 1 no_escape, 1
    cinder_imp, 1 plentiful_dead, 1 savage_cinder, 1 stubborn_sprout, 1 consume, 2 frantic_digging]]
-- What makes room, the first card first.
local weak = {
    "corpse_taker", "fire_spirit", "dark_knight", "flash_fire", "wolf_s_bite", "bramble_boar", "forest_troll",
    "corpse_taker", "fire_spirit", "dark_knight", "flash_fire", "wolf_s_bite", "bramble_boar", "forest_troll",
}

local missions = {
    {
        name = "1:The First Gate", image = "first_gate", cardUpgrade = "restless_knight",
        writeup = [[
            You are Clerk of Fires at Lamp Hall, in the town of Nine Bells. Tonight's report says: <i>Records
            room. Three o'clock. Total loss. One clerk.</i>]],
        narration = [[
            You have filed the fire reports for eleven years, ever since old Mr Hask went out to lunch and
            didn't come back. A raven brings them from the fire watch in the north, and they are always right.
            Until tonight you never looked at the date. It's tomorrow's. So you take your hat and the ledger and
            go to ask. But the nine bells have rung, and the gate is shut. “Is there a fire?” asks Sergeant
            Mumby. “Tomorrow,” you say. “Then come back tomorrow.” Now, by law the Clerk of Fires may call
            witnesses at any hour. It doesn't say that they must be alive.]],
        complete_note = [[
            At three the next day you sit on a hill and watch the smoke over Lamp Hall. The report was right in
            everything but the clerk. You cross that out. It is the first correction in eleven years, and your
            hand shakes. Then the raven finds you. His name is Docket. <i>Three barns and a goat. Tomorrow, half
            past two. Regards, I. Pell.</i>]],
        tip = [[
            The Sergeant arrests attackers. Quell breaks one of them, Justice Prevails all that have damaged him
            this turn. Don't send all your best at once.]],
        ai_name = "Sgt. Mumby", ai_avatar = "Knight", ai_playmat = "evil2", ai_health = 21,
        -- Good. He lets you begin, and then it is your fault.
        enemy = [[
            3 quell, 6 justice_prevails, 7 hedge_knight, 7 palace_guard, 1 standard_bearer, 7 oathsworn_captain,
            1 white_knight, 7 bodyguard, 1 forced_exile]],
    },
    {
        name = "2:Where Will It Burn?", image = "three_barns", cardUpgrade = "fires_of_rebellion",
        writeup = [[
            You are at the barns a day early. It seemed a good idea to ask the farmers, politely and with a
            ledger, where exactly they expected the fire.]],
        narration = [[
            “So you know the hour,” says Dareth. “Half past two,” you say, glad to be of use. “And how many
            barns.” “Three. And the goat.” It grows very still in the yard. There have been nine fires in this
            valley, and nobody has ever caught the one who lights them. Dareth leads the people here, as far as
            they can be led. Somebody hands round torches, to see what an arsonist looks like. They are the only
            fire for miles around. You open the ledger and ask whether anyone would like to make a statement.]],
        complete_note = [[
            At half past two the barns burn, one after the other, with nobody near them. Dareth counts the
            torches. All out. The goat stands beside you and watches with interest. That is your second
            correction, and your hand is steadier. “I'd ask at the library,” says Dareth. “It was the first to
            go.”]],
        tip = [[
            Insurgency puts four humans into play that attack at once. Whoever has attacked can't block before
            your next turn, so always leave somebody at home.]],
        ai_name = "Dareth", ai_avatar = "Traveller", ai_playmat = "wild2", ai_health = 26,
        -- Good and Wild. A village that is there all of a sudden.
        enemy = [[
            1 dareth__rebel_leader, 4 insurgency, 4 revolt, 7 secret_legion, 4 urgent_messengers, 4
            standard_bearer, 4 dawn_rider, 4 brave_squire, 1 deadly_raid, 7 feeding_frenzy]],
        on_table = "1 human_token",
    },
    {
        name = "3:Overdue", image = "quiet_library", cardUpgrade = "final_task",
        writeup = [[
            The Quiet Library burned down eleven years ago. It is still open. The books are ash now, and
            visitors are asked to turn the pages slowly.]],
        narration = [[
            The Librarian is ash, like her books. It has hardly changed her. You only want to know what she saw
            on the day of the fire, and she would like to tell you, but there's another matter first. She takes
            a card out of a drawer and blows off the dust, with care, so as not to blow off herself. <i>Knots
            for Beginners</i>. You borrowed it when you were nine. “I was going to bring it back,” you say. It's
            one gold a day, she says, and she has had time to add it up. In the reading room all heads turn
            towards you. One keeps turning.]],
        complete_note = [[
            She lets you off with a warning, and even lends you a witness, on short loan. It was a fine day, she
            says. They were all fine days, you can look it up: never in the rain, never at night. “And there was
            a dog. He ran right through the reading room, after nothing at all. I had to say <i>hush</i>.”]],
        tip = [[
            While an Ashen Librarian is in play, each card that her side draws deals 1 damage to you, and they
            draw a great many. Silence her first.]],
        ai_name = "The Librarian", ai_avatar = "Owl", ai_playmat = "sage1", ai_health = 40,
        -- Sage. She reads, and it hurts.
        enemy = [[
            5 ashen_librarian, 3 ancient_chant, 4 memory_spirit, 4 garbage_golem, 3 blue_dragon, 3 muse, 5
            keeper_of_secrets, 3 paper_golem, 4 arcane_research, 3 lesson_learned, 3 erase]],
        on_table = "1 keeper_of_secrets",
    },
    {
        name = "4:The Dog at Every Fire", image = "stubble_field", cardUpgrade = "wolf_s_call",
        writeup = [[
            You have seen him at the next two fires yourself: a black hound, as big as a cart, always running.
            This time you are there before him, with a sausage.]],
        narration = [[
            The hound comes over the stubble at five to two, with his pack behind him and sparks in his coat.
            You hold out the sausage and ask for his name, his business and his owner. The name is on the
            collar: <i>Fenrask</i>. He doesn't see the sausage. He doesn't see you. He is after something on the
            ground, a small bright spot, no larger than a plate, that slips away between your feet. He skids,
            turns, looks left and right. It's gone. And now the only thing in the whole field that he can still
            chase is you.]],
        complete_note = [[
            He has never lit anything. He chases a spot of light, as any dog would, and is sad when it goes out.
            Behind you the stubble starts to burn without him. Something must be throwing that light, something
            high up that glitters. You turn the collar over. <i>If found, please return to Vurrax. Top of the
            mountain. Dragon.</i> He eats the sausage.]],
        tip = [[
            While Fenrask is in play, each of his wolves that is broken deals 2 damage to you. Break the hound
            first, and the pack after him.]],
        ai_name = "Fenrask", ai_avatar = "Hound", ai_playmat = "wild1", ai_health = 28,
        -- Wild. A pack that is faster than your thoughts, and bites once more as it falls.
        enemy = [[
            6 fenrask__hound_of_vurrax, 4 wolf_s_call, 6 wolf_companion, 5 stubborn_sprout, 4 hunting_raptors, 3
            fire_spirit, 4 feeding_frenzy, 4 deadly_raid, 4 rage]],
        on_table = "2 wolf_token",
    },
    {
        name = "5:A Dragon Out of Work", image = "dragon_rock", cardUpgrade = "fenrask__hound_of_vurrax",
        writeup = [[
            Everybody knows who burns barns. Vurrax the Tyrant lives on the highest rock in the land, and you
            have brought him his dog, and eleven years of questions.]],
        narration = [[
            “Sit,” says Vurrax. You and the dog both sit. The dragon has read your ledger, turning the pages
            with one claw. Now he shuts it. “Not one of them is mine,” he says. “Do you know what that's like?
            One gets up early. One flies for two hours. And it is <i>already burning</i>.” For eleven years he
            hasn't had a village to himself. Lately people have begun to wave. “And now they send a clerk, to
            ask me where I was.” He gets up. There is a great deal of him, and it takes a while. “Make a note,”
            says Vurrax. “This is how it looks when I do it.”]],
        complete_note = [[
            You make a note. <i>Vurrax. One clerk, singed. Genuine.</i> He reads it twice and looks away for a
            moment. It comes from the north, he says, thin and straight, on every fine day, and it stings. “Ask
            your I. Pell. She always knows first.” That's true. She always does. He lends you the dog until
            midsummer. “Find her,” says Vurrax. “I want my name back.”]],
        tip = [[
            When Vurrax himself hits you, he also deals 3 damage to each of your champions. He has 10 {defense},
            and Smash and Burn deals exactly 10 damage. Keep one for him.]],
        ai_name = "Vurrax", ai_avatar = "DragonTyrant", ai_playmat = "wild2", ai_health = 14,
        -- Wild. Fire from above, by a professional.
        enemy = [[
            5 vurrax__dragon_tyrant, 2 strafing_dragon, 1 great_roc, 5 pyrosaur, 5 fire_shaman, 3
            fires_of_rebellion, 1 rain_of_fire, 4 lightning_storm, 2 flame_strike, 6 surprise_attack, 6
            fire_spirit]],
    },
    {
        name = "6:We Remove, You Burn", image = "plum_street", cardUpgrade = "eager_necromancer",
        writeup = [[
            <i>Plum Street, all of it. Tomorrow, a quarter to one.</i> When you get there, four men are carrying
            out a piano. It isn't their piano.]],
        narration = [[
            “Early and Company,” says the Foreman, and lifts his hat. “Removals. We come <i>before</i>. Well,
            it's only going to burn, isn't it?” They know the hour. They have a list, copied from your reports,
            in a neater hand than yours. So far they have removed the silver, the stairs and a sleeping aunt.
            Then he notices who is standing behind you. He walks along your witnesses, knocks on one, and looks
            for the maker's name on another. “Dead, are they?” says the Foreman. “Then they won't be needing
            themselves. Lads!”]],
        complete_note = [[
            You get back the stairs, the aunt and most of the witnesses. Plum Street burns, but empty. Where Mr
            Early gets his list the Foreman won't say. You compare it with your ledger, line by line, and there
            is one difference. On the list, under each report, another line has been crossed out. In your ledger
            there never was one.]],
        tip = [[
            These men clear out your discard pile, and then nothing comes back from it. Use what lies there
            while it lies there.]],
        ai_name = "The Foreman", ai_avatar = "PlagueDoctor", ai_playmat = "evil1", ai_health = 28,
        -- Evil and Good. They carry off your discard pile and put it to work.
        enemy = [[
            7 corpse_taker, 5 heinous_feast, 4 eager_necromancer, 7 grave_robber, 4 banishment, 1 new_dawn, 3
            bone_ogre, 4 reaper, 1 graveyard_gargoyle, 4 drain_essence]],
    },
    {
        name = "7:Good Seats Still Available", image = "grandstand", cardUpgrade = "false_promises",
        writeup = [[
            Opposite Larch House they have put up a grandstand. The fire isn't until one. The better people have
            been sitting there since ten, with hampers.]],
        narration = [[
            “Are you with the press or with the fire?” asks a fairy with a cash box. You say that you've come to
            stop it. “Oh, <i>don't</i>,” says a lady in the second row. “We've come all this way.” There is a
            programme: overture, collapse of the east wing, tea. On the back it says <i>Early and Company</i>.
            Madame Fidelia, who directs, takes you by the shoulders. “Wrong scene, darling,” she says, and gives
            you a little push, and you find that you are walking away from the house, and have been for some
            time. Behind you they applaud.]],
        complete_note = [[
            You send them home before the interval. At one the house burns all the same, with nobody watching. A
            small bright spot sits on the roof for a while, like a critic, and moves on. Under a seat lies the
            programme for the season. <i>Midsummer: Grand Gala. Nine Bells. Sold out.</i> Nine Bells is where
            you live.]],
        tip = [[
            Shadow Imps and Thought Pluckers can't be blocked. Don't wait for them behind your champions. They
            break easily, so break them in your own turn.]],
        ai_name = "Madame Fidelia", ai_avatar = "ElfQueen", ai_playmat = "wild1", ai_health = 32,
        -- Sage and Evil. Her people walk past yours, and yours find themselves in another play.
        enemy = [[
            3 shadow_imp, 5 thought_plucker, 4 fairy_trickster, 3 winter_fairy, 4 muse, 4 wrong_turning, 2
            false_promises, 7 moonwell_oracle, 4 time_walker, 4 ensnaring_rune]],
        on_table = "1 muse",
    },
    {
        name = "8:One Clerk Missing", image = "the_ferry", cardUpgrade = "reap_or_sow",
        writeup = [[
            The report said <i>one clerk</i>. The clerk is alive, and so the books of Lamp Hall don't balance.
            Miss Tally from Accounts has come to put that right.]],
        narration = [[
            Nobody can walk out of a conversation in the middle of a river. So Miss Tally has waited for the
            ferry at Dunnock Stairs. The ferry keeper takes one gold each, and looks at the dog for a long time.
            “It's nothing personal,” says Miss Tally, and opens her case. “You're down as burned. We could
            correct the ledger, of course.” She laughs a little, because that is a joke in Accounts. You tell
            her that you have corrected it. Twice. Miss Tally turns quite white. “In <i>ink</i>?” she says, and
            takes out her ruler.]],
        complete_note = [[
            Miss Tally enters you as <i>found</i>. It's a new column, she has ruled it herself, and she looks at
            it as others look at a baby. The ferry keeper tells you about the year when the river went away. You
            have no time, and hear all of it. On the far bank Docket is waiting. <i>Three houses at Tansy Mill.
            Tomorrow, a quarter past two. Regards.</i>]],
        tip = [[
            Martial Law breaks all champions with 4 or more {offence}, Divine Judgment all that are expended.
            Never have more on the table than you can afford to lose.]],
        ai_name = "Miss Tally", ai_avatar = "Swordswoman", ai_playmat = "good1", ai_health = 38,
        -- Good and Sage. She waits until there's enough on the table, and draws a line under it.
        enemy = [[
            7 martial_law, 3 divine_judgment, 4 inheritance_of_the_meek, 4 banishment, 1 stand_alone, 6
            vital_mission, 4 reset, 3 noble_martyr, 3 white_knight, 1 secret_legion, 4 urgent_messengers]],
    },
    {
        name = "9:A Quarter Past Two", image = "tansy_mill", cardUpgrade = "fire_shaman",
        writeup = [[
            This time you reach the place the evening before, and there are buckets. Nobody had ever told the
            people of Tansy Mill the hour.]],
        narration = [[
            Two o'clock. Three houses, thirty people, and a row of buckets down to the stream. Ten past. There
            isn't a cloud. Nobody comes: no dragon, no dog but yours, no man with a torch. You begin to feel
            foolish, which is pleasant. Then Fenrask pricks up his ears. A small bright spot is coming down the
            street, no faster than somebody out for a walk. It stops at the first house, as if it were looking
            for the number. “Now,” you say. And in the thatch the Fire stands up, and looks round to see who
            spoke.]],
        complete_note = [[
            You count the houses. Three. You count again, because the smoke has got into your eyes. Then Docket
            lands on the last bucket with a note, and it isn't a report. <i>Somebody came! Eleven years, and
            somebody came. Thank you. I. Pell.</i> You take out her old notes. You always folded the bottom edge
            under, to make them fit the ledger. You unfold one. <i>Please send somebody.</i> You unfold them
            all.]],
        tip = [[
            Fires of Rebellion deals 5 damage to you and to each of your champions. Those with 6 or more
            {defense} walk through it.]],
        ai_name = "The Fire", ai_avatar = "Blaze", ai_playmat = "wild2", ai_health = 30,
        -- Wild and Evil. It doesn't choose, it takes the whole street.
        enemy = [[
            4 fires_of_rebellion, 7 rain_of_fire, 3 ashmaw_wurm, 2 savage_cinder, 7 fire_spirit, 3 pyrosaur, 2
            flame_spike, 5 smash_and_burn, 6 cinder_imp, 1 plague]],
        on_table = "1 savage_cinder",
    },
    {
        name = "10:Sold Out", image = "sold_out", cardUpgrade = "ulvokh__demon_tyrant",
        writeup = [[
            For eleven years Mr Early has read every note down to the last line. Then he crossed that line out,
            and sold the rest. You would like a word.]],
        narration = [[
            On Mr Early's desk stands a bowl of biscuits with <i>Docket</i> on it. So that's how. The raven
            looks out of the window. “<i>Please send somebody</i>,” says Mr Early. “But I did! I sent removal
            men. I sent an audience!” Then he shows you a note that never reached you. <i>Nine Bells. All of it.
            Midsummer, noon. Please, please send somebody. I. Pell.</i> “In two days,” says Mr Early. “It's my
            biggest house. I can't possibly cancel.” Something knocks under the floor. That is his partner, who
            doesn't like waiting either.]],
        complete_note = [[
            Mr Early leaves early. His partner stays, and asks about your terms. You send Dareth and Miss Tally
            to Nine Bells, to get everybody out into the fields; some will want to finish lunch. You go north
            yourself. I. Pell never lit a fire in her life. But the light comes from where she is. Docket
            carries your hat. He is being very good.]],
        tip = [[
            While Ulvokh is in play, his other demons attack in the turn in which they come, and with
            breakthrough. Keep something that breaks Ulvokh. Without him they wait like everybody else.]],
        ai_name = "Mr Early", ai_avatar = "Gentleman", ai_playmat = "evil2", ai_health = 27,
        -- Evil and Wild. Everything is there a turn too soon.
        enemy = [[
            6 ulvokh__demon_tyrant, 1 demon_breach, 2 word_of_summoning, 2 spawning_demon, 7 trihorror, 4
            demonic_rising, 2 dark_knight, 3 little_devil, 7 surprise_attack, 6 great_roc]],
        on_table = "2 demon_token",
    },
    {
        name = "11:Go On, Then", image = "glass_crossroads", cardUpgrade = "sootwing_tempter",
        writeup = [[
            North of the last village everything has burned more than once, and the ground is glass. At the only
            crossroads sits a devil and gives advice.]],
        narration = [[
            “Left or right?” you ask. “You know best,” says the Tempter. She has soot on her wings and the
            kindest voice for miles. She has never told anybody to do anything wrong. She only says <i>go on,
            then</i>. She said it to the man who wondered whether the ice would hold, and to the one who wanted
            to see what the lever did. Behind you somebody draws a sword. You had meant to wait and look round
            first. “All that courage,” says the Tempter, “just standing about.” She sighs. “Well? Go on, then.”]],
        complete_note = [[
            You ask her what she would do in your place. Nobody has ever asked her that. She thinks about it
            until evening. “Go home,” she says at last. “Lock the door. Be somebody else.” Then she looks at the
            dog, the raven and the ledger, and comes along. You have walked all day. The tower is as far away as
            it was this morning.]],
        tip = [[
            A Sootwing Tempter makes your champions attack in your turn if they can. New ones can't attack yet,
            so they stay at home and block. Play one every turn.]],
        ai_name = "The Tempter", ai_avatar = "Succubus", ai_playmat = "evil1", ai_health = 30,
        -- Evil and Wild. You must attack, and she has seen to the reception.
        enemy = [[
            4 sootwing_tempter, 6 medusa, 5 lurking_giant, 2 thicket_ape, 4 graveyard_gargoyle, 4 winged_death,
            4 bellowing_minotaur, 4 mighty_blow, 4 wither, 3 drain_essence]],
        on_table = "1 graveyard_gargoyle",
    },
    {
        name = "12:One Day on Loan", image = "days_in_jars", cardUpgrade = "surprise_attack",
        writeup = [[
            It is the eve of midsummer, and the tower is still two days away. That can't be walked. But out here
            lives Lammas, and he lends days.]],
        narration = [[
            Lammas keeps his days in jars. Most are Mondays; nobody ever comes back for those. You need a long
            one with good light, and he has one left, a Sunday in August. He doesn't like to part with it. “It
            has a lake in it,” he says. You offer him one gold, the ledger and the raven, and he wants none of
            them. So he turns over an hourglass, and you are to play for it. The sand stays where it is. “You
            lost, by the way,” says Lammas. “I went and looked.” He scratches his ear. “Or was that the other
            one? Sit down, sit down.”]],
        complete_note = [[
            You spend Sunday on the road, all of it. It smells of hay, and now and then somebody calls you in to
            lunch. Fenrask swims in the lake. Nobody gets any older. In the evening it is the eve of midsummer
            once more, and you stand before the tower. You have seldom had so nice a day, and it wasn't even
            yours.]],
        tip = [[
            Lammas sends champions home again and again. Free ones are back at once. And those with a tribute
            even gain by it: when they return, you use it again.]],
        ai_name = "Lammas", ai_avatar = "Djinn", ai_playmat = "sage2", ai_health = 32,
        -- Sage. What he plays happens twice, and what you play happens not at all.
        enemy = [[
            4 time_bender, 4 time_walker, 4 harbor_djinn, 4 borrowed_time, 4 ice_drake, 4 memory_spirit, 4
            blue_dragon, 4 mist_guide_herald, 3 muse, 2 hasty_retreat, 3 erase]],
    },
    {
        name = "13:The Reading Glass", image = "reading_glass", cardUpgrade = "angel_of_death",
        writeup = [[
            At the top of the tower hangs a lens as wide as a barn door. Father Noon polishes it every evening,
            so that the sun can see us better.]],
        narration = [[
            “It's so far away, the poor thing,” says Father Noon, and looks straight into the last of the sun,
            as he has for forty years. His eyes are quite white. “And we have such small print down here. So we
            hold a reading glass for it.” He is glad that somebody asks. The warden turns the lens to wherever
            she wants to look. The sun looks, too. “And where it reads, it gets a little warm.” You think of a
            small bright spot, no larger than a plate. You must have said something aloud. “You wouldn't take
            away its <i>glasses</i>?” says Father Noon.]],
        complete_note = [[
            So that is how it goes. She worries about a place, and writes to you. The next day she looks whether
            somebody has come. And where she looks, it burns. She has no idea. You sit down on the step, and
            Fenrask lays his head on your knee. Tomorrow at noon she will look at Nine Bells, to make sure that
            everyone is safe.]],
        tip = [[
            Righteous champions heal Father Noon by the damage they deal, even to a blocker. Don't wrestle with
            them. Break them before they strike.]],
        ai_name = "Father Noon", ai_avatar = "SunPriest", ai_playmat = "good1", ai_health = 34,
        -- Good and Wild. Every ray that hits you does him good.
        enemy = [[
            4 gold_dragon, 4 angel_of_light, 4 white_knight, 4 penitent_angel, 2 noble_martyr, 4 noble_unicorn,
            4 dawn_rider, 7 arm, 3 new_dawn, 4 flame_strike]],
        on_table = "1 angel_of_light",
    },
    {
        name = "14:Out to Lunch", image = "nine_hundred_steps", cardUpgrade = "army_of_the_apocalypse",
        writeup = [[
            The tower has nine hundred steps. On the eight hundred and eightieth sits a dead man with a
            sandwich. You know that hat. Its hook is the empty one next to yours.]],
        narration = [[
            Mr Hask had read the first note to the end. <i>Please send somebody.</i> He looked round the records
            room, and there was only him. So he went, in his lunch hour. He wasn't young, and it is a great many
            steps. “I'm just getting my breath back,” he says, as he has for eleven years. You could take it
            from here, you tell him. But nobody takes a file from Mr Hask before it is closed. And he hasn't
            been idle. Everyone who ever burned came by and asked for the office. He gave each of them a number.
            Now he calls them all.]],
        complete_note = [[
            You sign his time sheet: eleven years, with overtime. He checks the sum. Then he lies down, and is
            at lunch. In his hand is the answer that he was bringing her. <i>Coming at once. Hask.</i> You take
            it along. From above comes Docket with the last report. <i>The tower. Today, noon. Total loss.
            Please don't send anybody.</i>]],
        tip = [[
            Army of the Apocalypse brings Mr Hask one zombie for each champion in both discard piles. The longer
            it takes, the more they are. Be quick, or get your own dead back first.]],
        ai_name = "Mr Hask", ai_avatar = "Follower", ai_playmat = "evil1", ai_health = 30,
        -- Evil. He does what you do, and has done it for longer.
        enemy = [[
            4 army_of_the_apocalypse, 4 zombie_apocalypse, 4 necromancer_lord, 4 dark_leader, 7 soul_hunter, 1
            restless_knight, 3 angel_of_death, 4 final_task, 5 plentiful_dead, 4 consume]],
        on_table = "3 zombie_token",
    },
    {
        name = "15:Noon", image = "noon", cardUpgrade = "vurrax__dragon_tyrant",
        writeup = [[
            I. Pell is small and old and has very tired eyes. For eleven years she hasn't taken them off the
            land, so that nobody should come to harm.]],
        narration = [[
            “You came,” says Ida Pell, and puts the kettle on, because you look as if you needed it. You give
            her Mr Hask's answer. Then you tell her. You have rehearsed it for nine hundred steps, and it is
            only one sentence. She shakes her head, as one does at a kind person who has got it wrong. “But if I
            don't look,” she says, “who is going to warn them?” Five to twelve. The great lens turns towards
            Nine Bells, where a whole town stands in the fields with its suitcases. “I only want to see that
            they got out,” says Ida, and her hand is on the wheel.]],
        complete_note = [[
            You hang the ledger before the lens, all eleven years. It burns well. <i>Loss: one tower. Cause: two
            careful people.</i> You both sign. At half past twelve Vurrax arrives. It is already burning.]],
        tip = [[
            War Machine and Pyromancer burn something once a round, but not while they are deploying. Break them
            at once. Everything else can wait.]],
        ai_name = "Ida Pell", ai_avatar = "TiredEye", ai_playmat = "sage1", ai_health = 30,
        -- Sage and Wild. What she looks at burns, and she looks at everything, with the best intentions.
        enemy = [[
            3 war_machine, 2 pyromancer, 1 ashen_librarian, 2 fire_shaman, 3 clockwork_owl, 7 crystal_golem, 7
            moonwell_oracle, 3 lightning_storm, 7 rain_of_fire, 2 lesson_learned, 3 wave_of_transformation]],
        on_table = "2 war_machine",
    },
}

campaign{deck = "Witnesses", core = core, weak = weak, missions = missions}
