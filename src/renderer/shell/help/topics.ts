export interface HelpTopic {
  id: string;
  group: string;
  title: string;
  /** Paragraphs; one that begins with "- " is a bullet. Names of buttons and keys stand in **asterisks**. */
  lines: string[];
}

/** What the help tells, in the words that stand on the buttons. A new screen adds its topic here. */
export const HELP_TOPICS: HelpTopic[] = [
  {
    id: 'start',
    group: 'Getting started',
    title: 'Finding your way around',
    lines: [
      'The buttons at the left lead from screen to screen. **Setup** at their foot holds the settings, the backups and the way out.',
      'The bar at the top holds **Find or do** (**Ctrl K**), the buttons of the screen, undo and redo, the lighting and the clock of your campaign. Click the clock to set it. **Start** begins the log of a session, which notes what happens while you play. On the desk the campaign’s name stands there too: click it to change it.',
      'Every change is saved at once. **Ctrl Z** takes it back, and what you remove waits in **History**.',
      'By keys: **F6** goes on to the next part of the screen, **Alt ←** back to where you were before, and **Esc** closes what lies on top. Where you have written something, it asks first.',
    ],
  },
  {
    id: 'find',
    group: 'Getting started',
    title: 'Find anything (Ctrl K)',
    lines: [
      'Press **Ctrl K** or click **Find or do** in the top bar, then type part of a name: a card, a secret or clue, a screen, or a topic of this help. The arrow keys choose a line and **Enter** opens it; **Tab** shows a card on the board.',
      'Some lines do something: **new NPC** adds a card, **+2h** moves the clock. Type **>** to see them all.',
    ],
  },
  {
    id: 'undo',
    group: 'Getting started',
    title: 'Undo, History and bringing things back',
    lines: [
      '**Ctrl Z** takes back the last change, **Ctrl Y** makes it again. The two arrows in the top bar do the same; point at one to read which change it is.',
      'What you remove goes to **History**, the last tab beside the board. **Revive** or **Restore** brings it back, and **Undo to here** takes back a change with every later one.',
    ],
  },
  {
    id: 'text-size',
    group: 'Getting started',
    title: 'Text size',
    lines: [
      'Makes everything on the screen bigger or smaller together, in every window:',
      '- On the desk: **Options** › **Text size**.',
      '- Anywhere: **Setup** › **Text size**, or the keys **Ctrl +** and **Ctrl −**. **Ctrl 0** goes back to 100%.',
      'The size is kept on this computer and holds for all your campaigns.',
    ],
  },
  {
    id: 'desk',
    group: 'Desk',
    title: 'The desk and its windows',
    lines: [
      'The desk is your table: what you need while you play lies on it, each in a window.',
      'Drag a window by its bar, and resize it at its edges. At a side or corner of the desk it takes that half or quarter, at the top all of it, and in a gap it fills the gap. Past the edge of the desk it opens in a window of its own. **Esc** while you drag puts it back.',
      'Double-click a bar for the whole desk. The wheel works in the window you clicked last; elsewhere it scrolls the desk.',
      '- **The Party** shows armour class, hit points and passive Perception. Type new hit points where they stand; at half of them or less they turn red. Point at a name for everything else, and press a number to read what it is good for. **View** there chooses what each row shows.',
      '- **Session Tracker** follows your prep sheet, section by section: the numbers in its bar lead there. Tick a scene when it is played; the session log and the clock hear of it. The field beside the seal leads to your other sheets.',
      '- **Encounters** lists what you have planned: a click on one shows who fights, and starts it.',
      '- **View** › **Add window** puts more on the desk. **Tidy up** lays all windows out in rows.',
      '- **View** › **Save as…** keeps the arrangement under a name, for a fight or for the road.',
      '- **1**, **2**, **+** in the bar are the pages of the desk. Hold a window at the side to take it to the next one.',
      '- **Inspector** keeps cards open in tabs: **+** finds them, and so does a click on a name in a text. Its first tab, **Party location**, tells who and what is where the party is, and which secrets could come out there.',
    ],
  },
  {
    id: 'prep',
    group: 'Prepare',
    title: 'The one-page session prep',
    lines: [
      '**Prep** holds what you need for tonight on one page. Click a line to change it: it opens with all its fields, and closes when you go on elsewhere.',
      '**Pacing** is how long the evening is. Give the scenes their times, and the ribbon shows how it fills.',
      'Tick a scene when it is played, a secret when it is out. While a session log runs, it hears of both.',
      '**Add scene: search all scenes** finds what you prepared for another evening. A scene that was never played moves here; a played one is copied.',
      'Point at a heading and press the arrow beside it: that section opens in a window of its own, for a second screen.',
    ],
  },
  {
    id: 'board',
    group: 'Prepare',
    title: 'Board',
    lines: [
      'The board holds your world as cards, joined by links. **Card**, **Note** and **Image/map** at the left add something; right-click a card, a link or an empty spot for all you can do there.',
      'Turn the wheel to zoom and drag an empty spot to move. A board first shows everything it holds; after that it stays as you left it.',
      'By keys: **Tab** leads to a card and the arrow keys to the next one, **Enter** opens its sheet. **Ctrl** with an arrow goes on without letting go, **Space** adds a card to those selected or takes it out, **Shift** with an arrow moves them.',
      'The bar above the board leads to the board of each storyline. **Display ▾** chooses what is shown: types of cards, links, pictures, hidden cards.',
      'A map behind the cards shows your places; a card that is dropped on one can take it as its location. **Map view** puts the map with all its tools in place of the cards.',
      '**Links** lists the links: while it is open, every card has a round pin: drag it to another card to link them. A card that is dragged itself only moves. Its **View ▾** chooses what stays lit on the board.',
      '**Story** lists the storylines with their acts. **Focus** greys out the cards outside a storyline; drop a card on an act to mark that it takes part.',
    ],
  },
  {
    id: 'sheet',
    group: 'Prepare',
    title: 'Card sheets',
    lines: [
      'Double-click a card on the board for its sheet. Everything on it is changed where it stands: click a text and write.',
      'What is still empty waits in one line: **+ Ideals** opens that text. Names of other cards link themselves while you write; a click on one opens it.',
      'Words that name a day to come, such as “in three days”, are dotted blue: click them to put that day into the calendar. For other words, select them and right-click. **Dates** lists all that the card is part of.',
    ],
  },
  {
    id: 'timeline',
    group: 'Prepare',
    title: 'Timeline and storylines',
    lines: [
      'Acts happen at their times unless the party interferes: when the time of an act is up, the outcome marked **Default if ignored** comes about.',
      'Nothing changes until you approve it: click an act and choose **This happened**. **Preview what-if** shows first what would follow.',
      'Every storyline has a painted banner. Click its name and choose another one under **Banner**, or **None**.',
    ],
  },
  {
    id: 'calendar',
    group: 'Prepare',
    title: 'The calendar, events and weather',
    lines: [
      'The calendar shows what happens in your world, with or without your party, beside the moons and the weather of each day.',
      'Double-click a day or press **+ Add event**. An event can last for days, come again, and be linked to cards, secrets and storylines. When the clock gets there, a notice tells you on every screen; **Tell me before** reminds you earlier.',
      '- **Set the clock to this day** moves the clock to the day you have chosen.',
      '- **+ Change** gives the day other weather from an hour on, **Reroll** other hours.',
      '- **Show** hides what you don’t need.',
      '**Calendar settings**, beside it, offers eight calendars to start from. Every month, festival, moon and season can be changed. **Move dates…** gives Day 1 another date, and everything you leave ticked moves along.',
    ],
  },
  {
    id: 'map',
    group: 'Prepare',
    title: 'Maps: your world’s picture, its scale and grid',
    lines: [
      '**New map** makes a map of a picture. Its name in the top bar leads to your other maps; **⋯** beside **New map** renames the map, removes it or gives it a new picture.',
      'Turn the wheel to zoom and drag to move; **0** shows the whole map. Each map opens as you left it.',
      'A blue sign under a place’s name tells who is there. Names without room show as you zoom in. **Regions** chooses how all maps look: shaded, borders only, or just the party’s region. On the desk, **Options ▾** hides whatever you don’t need.',
      '**Scale and grid** lays a bar over the map: stretch it over something whose length you know, type that length, and **Save**. There you also set squares or hexes.',
      'The scale key can be dragged to where it is in nobody’s way. Right-click it for miles or kilometres, or to hide it.',
    ],
  },
  {
    id: 'regions',
    group: 'Prepare',
    title: 'Places on the map: regions, towns, ruins',
    lines: [
      '**Region** at the left draws a place: click around its edge, press **Enter** and give it a name. A place that already has a card is found by its name, so it can be on several maps.',
      'Click a place to see who is there, what you have planned and what the players see. A card is there when its **Location** names the place or a building in it. **+ Plan one** makes an encounter there.',
      '**⋯** › **Edit shape** moves the edge: drag a corner, press **A** to add one under the pointer and **Delete** to remove it. **Remove region** takes the place off the map; its card stays.',
      '**Inside** puts a market into its town and the town into its realm. A click chooses the smallest place under it.',
    ],
  },
  {
    id: 'library',
    group: 'Prepare',
    title: 'Library: your cards and the rules',
    lines: [
      'One search looks through all your cards and, beside them, the creatures and items of the rules. Older names are found, too: **thug** finds the Tough.',
      '**Add copy** puts a creature or an item on your board as a card of your own. **Browse all monsters** sorts and filters all of them, and adds several at once.',
      '**Challenge** and **Hit points** take numbers and fractions such as 1/4.',
    ],
  },
  {
    id: 'creatures',
    group: 'Prepare',
    title: 'Stat blocks: stronger, weaker, your own',
    lines: [
      'A creature’s card opens at its stat block. **Raise CR** and **Lower CR** show first what another challenge rating changes, then change every number and every attack.',
      '**Edit** opens the whole sheet: click a number and type. A dot makes a save or skill proficient; scores and the proficiency bonus move them along.',
      '**Add from the SRD…** ticks several weapons or spells at once and works out their numbers. **Your own attack…** does the same for one of yours.',
    ],
  },
  {
    id: 'encounters',
    group: 'Prepare',
    title: 'Encounters: a fight for your party',
    lines: [
      'The beam shows what your party can take, and each creature’s part of it. Untick a character who is away and the marks move. After a session your word on how hard a fight was moves them, too.',
      'Add a card of yours, or type a creature’s name under **From the SRD** and press **Enter**. **▲** and **▼** beside its challenge rating make it stronger or weaker in this encounter only.',
      '- **NPCs**, **Items and Loot**, **Ability checks** and **Rewards** hold what else is there. A line can become a card.',
      '- **Pictures and maps** is a folder of its own: put files there in your file manager, or add them here.',
      '**Suggest a new encounter** rolls a group that suits a place, as hard as you want it, around cards of yours if you name some. Nothing is kept until you say so.',
      'Drag encounters onto folders or between each other. With **Shift** or **Ctrl** you pick several, and a right-click shows what can be done with them.',
    ],
  },
  {
    id: 'generators',
    group: 'Prepare',
    title: 'Roll tables',
    lines: [
      '**Tables** at the left holds 84 tables. Choose one and press **Roll**. Click an underlined word to roll only that part again, and **↶ Undo** to get the old one back. **Add ▾** puts the result on the board, into the log or into an encounter; **Copy ▾** takes it elsewhere.',
      'Right-click a table to pin it at the top. **New table** takes a list of your own, typed or pasted from a book: numbers such as 1-4 keep their odds. **Link a region…** has the checks on a journey through a place roll on it. On the desk the tables have a window, too, and a right-click on the board has **Quick create**.',
    ],
  },
  {
    id: 'live',
    group: 'Play',
    title: 'The live table',
    lines: [
      '**Live** at the left is the one screen for the evening: the time and the record, the story, the party. **Start session** opens a log; **End session** asks for your recap and closes it.',
      '- **−15 min**, **+1 h** and so on move the clock; press the time itself to set it.',
      '- Write what just happened and press **Log it** (**Ctrl Enter**). **They met…** logs a meeting; the counters below add or take off a fight, a meeting or a quest.',
      '- **−5** to **+5** change a character’s hit points; press the number to type another. **Short rest** and **Long rest** move the clock and heal everybody as the rules say, and one **Ctrl Z** takes it all back.',
      '- In the middle stand tonight’s scenes, secrets and loose threads to tick off, who is where the party is, and the text you read aloud. The tabs lead down the page.',
    ],
  },
  {
    id: 'fight',
    group: 'Play',
    title: 'Running a fight',
    lines: [
      '**Run encounter** opens the fight. The flame marks whose turn it is, a blue edge who is picked; the page on the right is about that one.',
      '- **N** is the next turn, **P** the one before. **↑** and **↓** pick someone, **Esc** goes back to whose turn it is.',
      '- Type a number and press **Enter**: that is damage for the one who is picked. **Shift Enter** heals. Every row has a field of its own for whoever else is hit.',
      '- Hold **Shift** and click several to damage them together; tick those who made their save.',
      '- Choose a damage type and resistance, immunity and vulnerability are counted. The hatched part of the bar shows what will be lost.',
      '- **›** at the end of a row shows reactions, legendary actions and other uses.',
      '- **Cast a spell…** says what the rules have against it, takes each target’s roll and spends the slot. Type a roll and press **Enter** for the next; one **Ctrl Z** takes the whole cast back.',
      '- Below stand what a creature would likely do, whose side may break, and the battle planner: whom clever foes go for. Click a spell’s name to read it.',
      'The fight follows its encounter: creatures that are added there join at the end. Hit points of characters are those of their cards. **End combat…** tells what it was worth.',
    ],
  },
  {
    id: 'review',
    group: 'Play',
    title: 'After play: the review',
    lines: [
      'When you end a session, its review opens. It is also on **Live**, under **Sessions**. Nothing in it changes the campaign until you say so.',
      '- **Conflicts** come first: the log has the party talking to somebody whose card you have removed. Bring them back, or take the line out of the log.',
      '- **Proposed changes** are acts that ended and people who were met. **Approve** makes it so, **Edit** lets you choose; **Approve all unflagged** takes the rest in one go.',
      '- **Encounter feedback**: say how hard a fight felt, and the next ones are planned by it.',
      '**Fill from the session** begins your recap with what was logged and ticked. The player-safe version names only people whose name the party knows.',
      '**Undo whole session** takes the campaign back to the minute before it started. Redo brings it all back.',
    ],
  },
  {
    id: 'players',
    group: 'Play',
    title: 'What the players may see',
    lines: [
      '**Players**, at the top of **Live**, shows what the party knows by now, and nothing else: the map as far as they have been, the people they met, what they found out. Turn the screen round. **Esc** leads back, and no other key does anything.',
      'The button at the right end of its bar opens it in a window of its own, for a second screen.',
      'Somebody they met is “A stranger” until the party knows the name: tick it on the card, or approve it in the review. An event shows when **The party knows this** is ticked in it.',
    ],
  },
  {
    id: 'sessionLog',
    group: 'Play',
    title: 'The session log and your notes',
    lines: [
      '**Start** at the top begins a log. From then on it notes what happens by itself: who was met, what was learned, how long it took. While it is paused, only what you write yourself goes in.',
      'The log stands on the desk in the window **Session Notes**. Point between two lines and press **+** to write there; click anywhere else to keep the note. A line is dragged by its dots, and what is put away can be brought back.',
      '**+ Open…** in that window shows your **DM notes**: one page for each evening, and one for the time between. Right-click selected words for sizes and colours. Your notes from before the first session open its log. **A card’s sheet** puts a card in brief beside them, with the notes only you see.',
    ],
  },
  {
    id: 'characters',
    group: 'Play',
    title: 'Character sheets',
    lines: [
      'Type an amount and press **Enter** for damage, **Shift Enter** to heal. Temporary hit points go first.',
      'A full box is left, a ticked one is spent: spell slots, limited uses, death saves. **Cast** ticks the slot for you.',
      '**Classes** › **Level up** raises hit points, spell slots, saves and skills in one step. **Ctrl Z** takes it back whole.',
      'Familiars and mounts are cards of their own: tie them to a character under **Extras**.',
    ],
  },
  {
    id: 'travel',
    group: 'Play',
    title: 'Travels: the party on the road',
    lines: [
      'On the map, drag the party’s banner to where they go. A window tells how far it is and how long they take: choose their **Pace**, or type the hours. **Draw path** takes the way they really go, click by click.',
      '**Confirm travel** sends them off, and they walk as the clock moves. **Arrive now** moves the clock on to their arrival, **Stop here** ends the trip where they are. **Teleport** takes no time at all.',
      'Each four hours on the road have a check: **Roll check 1** tells what they meet, and **Log it** writes it into the session log.',
      '**Travel log** lists every trip. Click one to see its stops on the map, and drag a stop to move it. Deleting the trip under way takes the party back to where they set out.',
      '**+ Token** adds others who travel, such as refugees or half of the party. Their trips never wait for the clock.',
    ],
  },
  {
    id: 'files',
    group: 'Setup',
    title: 'Saving, backups and the campaign folder',
    lines: [
      'Every change is saved at once. A backup is made every day and after every session; **Setup** › **Backups** › **Back up now** makes one more, and **Open a backup…** shows the campaign as it was, beside the one of today.',
      'The whole campaign lies in one folder: **Setup** › **Open campaign folder**. **Save a copy…** and **Save as ZIP file** under **Backups** put it elsewhere.',
    ],
  },
];
