import type { ExampleCard } from './card';
import { stairPlan } from './plans';

/** What is going on: quests, clues, things and those who want them. */
export const plot = {
  quest: {
    type: 'QUEST',
    name: 'Who rings the ninth bell?',
    at: [30, 50],
    summary: 'Eight towers in Vessary. The harbour hears nine.',
    reward: 'Oriel’s lamp, lit for you, for as long as you live',
    description:
      'The ninth tower hangs upside down under the Sunken Nave, and the Drowned Ringer pulls the rope. It needs a rope, a chisel and a name. Take away any one of them, and Vessary sleeps.',
    hook: 'Mother Oriel pays a silver piece for every stroke you can swear to. The harbourmaster pays two if you stop at eight.',
    stakes:
      'Once a living name is cut into the bell, the tide goes out and stays out. There is a road on the sea bed, in good repair.',
    complications:
      'Dunstan Pell has sold the cult his name and would like it back.\nThe harbourmaster signed for eight bells. A ninth costs him his pension.',
  },
  tithe: {
    type: 'QUEST',
    name: 'The tithe is due',
    at: [10, 1080],
    summary: 'Salt, silver or a favour, before the new moon.',
    reward: 'Tamsin’s name off the list',
    description:
      'Tamsin’s mother borrowed a boat, a winter coat and an alibi. The coat has been paid off.',
    hook: 'There is a notice on the quay, and a folding stool beside Tamsin’s usual chair.',
    stakes: 'After the new moon the debt passes to Tamsin’s friends, tallest first.',
    complications:
      'Wren has torn Tamsin’s page out of the ledger. Old Nan knows the ledger by heart.\nSilver ends the debt. A favour renews it.',
  },
  heirQuest: {
    type: 'QUEST',
    name: 'Find Perrin a way out',
    at: [-790, 240],
    summary: 'He will not ask. He has packed, though.',
    description:
      'He can leave by the kitchen, by the cliff path or by saying so at dinner. The Patient Widow has a berth for a cousin he made up.',
    hook: 'His trunk stands in the hall of Gullhallow, addressed to the party’s inn.',
    stakes: 'At the supper for the creditors he signs for the house. The pen is already filled.',
    complications:
      'Gulls make him sneeze, and the cliff path belongs to the gulls.\nIf Kesh shows his ring, there are two heirs and one chair.',
    reward: 'A horse from the Gullhallow stables, the one that likes people',
  },
  notches: {
    type: 'CLUE',
    name: 'Nine notches in black wax',
    at: [290, 40],
    description:
      'Black wax, from the letter to the harbourmaster. Nine notches run round it, one of them worn smooth. Hold it over a glass of water and the water shivers.',
    summary: 'A seal pressed with a tuning fork, not a ring.',
    leads_to: 'Oriel’s lamp room. The fork that fits lies behind the lamp glass.',
  },
  page: {
    type: 'CLUE',
    name: 'A page that won’t burn',
    at: [540, 570],
    description:
      'The ship’s manifest of the night Edrik Thax drowned. Dunstan Pell has held it in the fire on four evenings, and it has taken on a tan.',
    summary: 'Eight are listed. Nine went aboard.',
    leads_to: 'The harbourmaster, who signed for eight.',
  },
  footprints: {
    type: 'CLUE',
    name: 'Wet footprints, going up',
    at: [1310, 620],
    description:
      'Bare feet and salt water, the left foot only. They stop at his door for as long as it takes to read a name plate.',
    summary: 'From the lowest step to Dunstan Pell’s door.',
    leads_to: 'Pell’s lodgings. He has taken the name plate down.',
  },
  bell: {
    type: 'FACTION',
    name: 'The Ninth Bell',
    at: [520, 50],
    tags: ['cult', 'harbour'],
    summary: 'Drowned sailors’ kin who bargain with the tide.',
    motivation: 'One living name for every drowned one.',
    description:
      'Most of them lost somebody on the same night. They meet at low tide with wax in their ears, and keep the minutes in chalk.',
    goals: 'Cut a living name into the bell before the tide turns',
    leader: 'Sister Marl, the only one who can hold the note',
    resources: 'Black candles, a rowing boat and the harbour clerk',
    symbol: 'Nine notches in black wax',
    player_notes: 'They wear grey scarves and nod in the wrong places.',
  },
  saltwives: {
    type: 'FACTION',
    name: 'The Saltwives',
    at: [10, 1280],
    tags: ['saltwives'],
    summary: 'They lend to sailors, and they are always repaid.',
    motivation: 'Own the harbour without ever buying it.',
    description:
      'Eleven women boil salt behind the quay and lend out what it earns. The interest is small, and they fetch it in person.',
    goals: 'The last mooring in Vessary that is not theirs',
    leader: 'Old Nan Saltwife',
    resources: 'Salt for the whole coast, a friend in every kitchen, and Wren',
    symbol: 'A knotted rope, one knot for each debt',
    player_notes: 'They give you soup while you explain.',
  },
  house: {
    type: 'FACTION',
    name: 'House Gullhallow',
    at: [-530, 240],
    summary: 'Old money, all of it spent; an old name, nearly spent.',
    motivation: 'Keep the name on the gate until the gate is sold.',
    description:
      'One lady, one heir, and a butler who is paid in portraits. There are pale squares along every wall.',
    goals: 'Seat Perrin at the head of the table before the table goes',
    leader: 'Lady Isaude, on Perrin’s behalf. She means to tell him.',
    resources: 'Forty rooms, and credit at two shops',
    symbol: 'A gull on one leg, in silver plate',
    player_notes: 'The soup was cold and the spoons were counted.',
  },
  lantern: {
    type: 'ITEM',
    name: 'Tidewarden’s Lantern',
    at: [580, 240],
    summary: 'Burns blue when the tide is about to lie.',
    description:
      'It hung in Edrik Thax’s boat and came ashore alone, lit. Oriel puts it on the table at supper, beside the second plate.',
    appearance: 'Brass and blue glass, with a dent the size of a forehead',
    properties:
      'Sheds Bright Light for 30 feet. The flame turns blue an hour before the sea does something it shouldn’t.',
    value: '400 gp, and Oriel’s good opinion',
  },
  chisel: {
    type: 'ITEM',
    name: 'The black chisel',
    at: [1310, 430],
    summary: 'Cuts names into bronze as if it were butter.',
    description:
      'Hask the bellfounder threw it off the quay. The fisherman who brought it back could not say who he was.',
    appearance: 'A hand long, black, and light as a spoon',
    properties:
      'Whoever’s name it cuts into metal forgets that name at dawn. Struck out with the same chisel, the name comes back.',
    value: 'One name, not necessarily yours',
  },
  signet: {
    type: 'ITEM',
    name: 'Salt-crusted signet',
    at: [810, -330],
    summary: 'Kesh was found with it. The crest has been filed off, twice.',
    description:
      'Kesh was left on a chapel step with a blanket, a spoon and this. The chapel kept the spoon.',
    appearance: 'A grown man’s ring on a child’s string',
    properties:
      'Fits the seal on every letter in the Gullhallow library. Under the file marks, DC 15 Investigation finds one leg of a gull.',
    value: '20 gp to a jeweller, a house to Perrin',
  },
  letter: {
    type: 'HANDOUT',
    name: 'Letter to the harbourmaster',
    at: [30, 240],
    text: 'Corvin,\n\nEight is what you signed for. Leave the ninth line empty and it will fill itself.\n\nBurn this. You won’t.',
    from: 'A friend of the tide',
    summary: 'Corvin Hale did not burn it. He filed it under “Fish”.',
    description:
      'Grey paper, folded small, with a black seal. One corner is singed: he got that far.',
  },
  notice: {
    type: 'HANDOUT',
    name: 'Notice on the quay',
    at: [270, 1280],
    text: 'WHAT THE SEA LENT, THE SEA COUNTS.\nTithes are taken at the Crooked Oar, from dusk.',
    from: 'The Saltwives',
    summary: 'It hangs at the height of a halfling’s eyes.',
    description:
      'Good paper, a careful hand, and a silver fish hook for a nail. They will want the hook back.',
  },
  counting: {
    type: 'SCENE',
    name: 'The harbour counts nine',
    at: [1310, 240],
    summary: 'Everyone stops at eight. Then the water goes flat.',
    description:
      'Tap eight strokes on the table, slowly, and let the players count along. Talk about something else. Then tap once more.',
    sights: 'Every rope in the harbour hangs straight down.',
    sounds: 'Shutters, one after the other, and somebody’s kettle.',
    smells: 'Snuffed candles.',
    tactics:
      'Whoever counted aloud makes a DC 13 Wisdom saving throw. On a failure they answer to any name until dawn.',
  },
  supper: {
    type: 'SCENE',
    name: 'Supper at the Crooked Oar',
    at: [270, 880],
    summary: 'One chair too many, and Odo won’t say for whom.',
    description:
      'Odo lays for nine. Whoever takes the ninth chair is served at once, and called Edrik.',
    sights: 'Nine chairs, and eight coats on the hooks.',
    sounds: 'Spoons, and the mast creaking.',
    smells: 'Mussels, tar and somebody’s Sunday soap.',
    tactics:
      'Odo changes the subject three times. After that, DC 11 Persuasion gets the name out of him.',
  },
  ambush: {
    type: 'ENCOUNTER',
    name: 'Ambush on the Low Stair',
    at: [560, 720],
    target: 'high',
    summary: 'The tide is two steps lower than it should be.',
    tactics: 'Bell-sworn hold the top, hounds come up from below.',
    scene: 'The last lamp on the stair goes out, politely, as if somebody had bowed to it.',
    sketch: stairPlan,
  },
  lampDark: {
    type: 'ENCOUNTER',
    name: 'The lamp goes dark',
    target: 'moderate',
    summary: 'If Oriel falls, the Ringer finds the island.',
    tactics:
      'The Ringer puts out one light a round. In the dark it has Advantage, and eleven years of practice.',
    scene: 'The great lamp turns once more, and stops with its back to you.',
  },
  collectors: {
    type: 'ENCOUNTER',
    name: 'Collectors at the Oar',
    target: 'low',
    summary: 'They would rather talk. They brought oars.',
    tactics:
      'They block doors, move furniture and apologise. Whoever drops to 0 hit points is carried home and billed.',
    scene: 'Twelve people come in and order nothing. Wren unfolds her stool.',
  },
  shanty: {
    type: 'OTHER',
    name: '“Eight for the Living”',
    at: [1050, 430],
    summary: 'A shanty with nine verses. Nobody teaches the last.',
    description:
      'Every sailor in Vessary hums it while tying up. Sing the ninth verse on the Low Stair, and one more step falls dry.',
    details:
      'One for the anchor and two for the mast,\nThree for the captain, who came aboard last.\nEight for the living, and home on the tide.\nNine for a fellow who’s waiting outside.',
  },
} satisfies Record<string, ExampleCard>;
