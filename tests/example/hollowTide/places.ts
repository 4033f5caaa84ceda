import type { Polygon } from '@shared/places/polygon';
import type { ExampleCard } from './card';
import { oarPlan } from './plans';

/** Lands, towns and the buildings in them. */
export const places = {
  coast: {
    type: 'LOCATION',
    name: 'The Marrow Coast',
    place_kind: 'region',
    biome: 'coast',
    colour: '#e3b341',
    summary: 'Chalk, gulls and toll houses; everybody is somebody’s cousin.',
    description:
      'The road follows the cliff, and the cliff is moving. Every toll house has lost its garden.',
    player_notes: 'Chalk cliffs and toll houses. You have paid at four of them.',
    sights: 'White cliffs, and grass that stops without warning.',
    sounds: 'Gulls, and carts braking.',
    smells: 'Thyme, chalk and fish on its way inland.',
    dangers: 'The edge\nToll keepers on a slow day',
  },
  shelf: {
    type: 'LOCATION',
    name: 'The Shelf',
    place_kind: 'region',
    biome: 'hills',
    colour: '#c98f5f',
    summary: 'High, dry and proud of it. Buys its salt and pretends not to.',
    description: 'Goats, terraces and good boots. A village is wherever a wall keeps the wind off.',
    sights: 'Terraces up to the snow line, a goat on each.',
    sounds: 'Wind, looking for a gap in the walls.',
    smells: 'Juniper and cheese.',
    dangers: 'Goats, from above',
  },
  downs: {
    type: 'LOCATION',
    name: 'Harrow Downs',
    place_kind: 'region',
    biome: 'grassland',
    colour: '#a08fa0',
    summary: 'Sheep, wind and round green graves. The sheep prefer the graves.',
    description: 'The old kings were buried standing, to save land.',
    sights: 'Round hills, and sheep facing the same way.',
    sounds: 'A shepherd, talking to somebody shorter.',
    smells: 'Wool and cropped grass.',
    dangers: 'The kings, when dug for',
  },
  ironwood: {
    type: 'LOCATION',
    name: 'The Ironwood',
    place_kind: 'region',
    biome: 'forest',
    colour: '#c99a3d',
    summary: 'Trees that blunt an axe. The woodcutters have taken up lace.',
    description: 'A trunk takes a month. Each has the names of its woodcutters on it, in order.',
    sights: 'Black trunks, with saws left standing in them.',
    sounds: 'An axe, then swearing.',
    smells: 'Rust after rain.',
    dangers: 'A falling tree, about one a month',
  },
  marches: {
    type: 'LOCATION',
    name: 'Cold Marches',
    place_kind: 'region',
    biome: 'mountains',
    colour: '#7fa7a0',
    summary: 'Two passes and nine months of snow. The inns sell maps of where the road was.',
    description: 'Every inn keeps one bed free, for whoever let go of the rope.',
    sights: 'Poles in the snow, and a rope between them.',
    sounds: 'Snow sliding off a roof somewhere below.',
    smells: 'Woodsmoke, from no direction.',
    dangers: 'Fog on the passes',
  },
  fernmark: {
    type: 'LOCATION',
    name: 'Fernmark',
    place_kind: 'region',
    biome: 'farmland',
    colour: '#9ab56a',
    summary: 'Mills, hedges and one road with lamps on it.',
    description: 'Good soil and long memories: a hedge stands wherever two brothers fell out.',
    player_notes: 'Mills, hedges, and a lamp for every mile of the road.',
    sights: 'Small fields and large hedges.',
    sounds: 'Millwheels, and gates being shut.',
    smells: 'Flour and turned earth.',
    dangers: 'A lamp between two milestones',
  },
  saltmoor: {
    type: 'LOCATION',
    name: 'Saltmoor',
    place_kind: 'region',
    biome: 'swamp',
    colour: '#c98a7a',
    summary: 'Reeds, brine and a path that moves. Ask the herons.',
    description: 'The salt carts follow the white posts. So does whoever moves the posts.',
    sights: 'Reeds to the horizon, and white posts in a long curve.',
    sounds: 'Mud, letting go of a boot.',
    smells: 'Brine and old eggs.',
    dangers: 'The path, wherever it runs straight',
  },
  vessary: {
    type: 'LOCATION',
    name: 'Vessary',
    at: [30, 430],
    portrait: 'vessary',
    tags: ['town', 'coast'],
    place_kind: 'town',
    biome: 'coast',
    location: 'The Marrow Coast',
    price_scale: 120,
    mood: 'Shutters nailed, lamps trimmed low',
    summary: 'A harbour town that sleeps with its shutters nailed.',
    description:
      'Eight bell towers and a harbour that hears nine. Nobody on the quay says the word.',
    sights: 'Black water, white salt, a lamp in every second window.',
    sounds: 'Rigging, gulls, and a silence after the eighth stroke.',
    smells: 'Tar and wet rope.',
    dangers: 'The Low Stair after dark\nAnyone who asks your full name',
    size: 'Harbour town · about 3,100',
    atmosphere: 'People say good night at four in the afternoon, and mean it.',
    history: 'Eight families founded it and built a tower each. The ninth built downwards.',
    player_notes: 'Nailed shutters, good mussels, and a harbourmaster who waves you through.',
  },
  light: {
    type: 'LOCATION',
    name: 'Gullhallow Light',
    at: [-530, 430],
    place_kind: 'landmark',
    location: 'The Marrow Coast',
    summary: 'Two hundred steps, one lamp, and a keeper who counts.',
    description:
      'Oriel feeds the lamp at dusk, at midnight and whenever she can’t sleep. The guest room faces inland.',
    player_notes: 'A white tower with a red belt. The light passes over your face, and goes back.',
    sights: 'A white tower on a rock, and washing on the line.',
    sounds: 'Cogs, turning the lamp.',
    smells: 'Lamp oil and soup.',
  },
  ferry: {
    type: 'LOCATION',
    name: 'Old Ferry',
    place_kind: 'village',
    location: 'The Marrow Coast',
    summary: 'The ferry is gone; the queue is not.',
    description:
      'The ferryman rowed over in spring to look for the other ferryman. The village has since put up a shelter, with benches.',
    sights: 'A landing stage with a view of the other one.',
    sounds: 'A discussion of whose turn it was.',
    smells: 'Tar and packed lunches.',
  },
  fernholt: {
    type: 'LOCATION',
    name: 'Fernholt',
    at: [1700, 390],
    place_kind: 'village',
    location: 'Fernmark',
    summary: 'Smoke over the mill, and carts packed by lamplight.',
    description:
      'One street, one mill, and eleven carts facing the coast. The horses sleep in harness.',
    player_notes: 'The best bread on the road, sold by people who were packing.',
    sights: 'Loaded carts, nose to tail.',
    sounds: 'A millwheel and one hammer.',
    smells: 'Bread and cold ashes.',
  },
  nave: {
    type: 'LOCATION',
    name: 'The Sunken Nave',
    at: [790, 410],
    portrait: 'sunken-nave',
    place_kind: 'dungeon',
    location: 'Vessary',
    summary: 'A cathedral the sea gives back one hour a night.',
    notes: 'The ninth tower stands upside down beneath it.',
    description:
      'The water leaves by the west door and comes back by all the others. In between there is an hour, and pews.',
    sights: 'Weed on the saints, sand on the pews, and a dry red carpet down the middle.',
    sounds: 'Dripping, and under the floor a rope.',
    smells: 'Cold wax and oysters.',
    dangers: 'The tide, after an hour\nWhoever is pulling the rope',
  },
  stair: {
    type: 'LOCATION',
    name: 'The Low Stair',
    at: [1050, 620],
    portrait: 'low-stair',
    place_kind: 'landmark',
    location: 'Vessary',
    summary: 'Forty steps at low tide. Forty-two tonight.',
    description:
      'It goes down to the water and, by all accounts, on. The harbour office sweeps the first thirty steps.',
    sights: 'Black stone, worn in the middle. One lamp, at the bottom.',
    dangers: 'The two steps that were not there at noon\nYour own full name, said aloud',
  },
  oar: {
    type: 'BUILDING',
    name: 'The Crooked Oar',
    at: [50, 600],
    building_kind: 'tavern',
    location: 'Vessary',
    summary: 'Warm, loud, and built around a mast nobody dares to cut.',
    description:
      'You smell the tar before you see the door. Inside, everything leans towards the mast: the tables, the talk and, after midnight, the guests.',
    history:
      'One wave bent the oar over the bar and kept the rest of the boat. Odo’s grandmother bought the mast first, then built a house around it.',
    floors: [
      { id: 'main', name: 'Main floor', layout: oarPlan },
      { id: 'upper', name: 'Upper floor' },
      { id: 'cellar', name: 'Cellar' },
    ],
    patrons: [
      { id: 'odo', name: 'Odo Brisket', role: 'Innkeeper', keeper: true, desc: 'wipes one glass' },
      {
        id: 'wren',
        name: 'Wren Saltwife',
        role: 'Collector',
        desc: 'Brings her own stool and waits',
      },
      {
        id: 'pip',
        name: 'Pip',
        role: 'Pot boy',
        desc: 'Nine fingers, ten opinions',
        knows: 'Saw the clerk go down to the water with a page, and come back without.',
      },
    ],
    rooms: [
      { id: 'mast', no: '1', name: 'Mast room', price: 80 },
      { id: 'attic', no: '2', name: 'Attic bed', price: 50 },
      { id: 'bay', no: '3', name: 'Bay window', price: 200, status: 'taken', who: 'Wren' },
    ],
    stock: [
      { id: 'ale', name: 'Harbour ale', price: 4 },
      { id: 'stew', name: 'Mussel stew', price: 30 },
      { id: 'bread', name: 'Bread and egg', price: 5, qty: 9 },
      { id: 'banquet', name: 'Banquet', notes: 'per person', price: 1_000, qty: 2 },
      { id: 'rum', name: 'Widow’s rum', price: 60, qty: 0 },
    ],
    secrets: [
      ['rumour', 8, 'odo', 'He lays nine places every night, and clears eight.'],
      ['secret', 11, 'odo', 'The cellar floods at low tide, not at high.'],
      ['clue', 16, 'odo', 'The mast came from the boat Edrik Thax drowned in.'],
      ['secret', 14, 'wren', 'She has torn Tamsin’s page out of the ledger.'],
      ['rumour', 4, 'pip', 'The harbour hears nine bells. Count them.'],
    ].map(([kind, score, patronId, text], at) => ({ id: `s${at}`, kind, score, patronId, text })),
  },
  office: {
    type: 'BUILDING',
    name: 'Harbour Office',
    at: [50, 740],
    building_kind: 'other',
    location: 'Vessary',
    summary: 'Every ship that came in. Fewer that went out.',
    description:
      'A counter, a stove, and every ship in a pigeonhole of its own. The lost ones have the window.',
    history:
      'Dues used to be collected in the harbour itself, by rowing boat. The third clerk asked for an office.',
  },
  chandlery: {
    type: 'BUILDING',
    name: 'Tallow & Daughter',
    at: [800, 880],
    building_kind: 'shop',
    shop_type: 'Provisioner',
    location: 'Vessary',
    summary: 'Rope, lamp oil, and candles that burn under water.',
    description:
      'Everything hangs: rope, lamps, hams, the till. Fenn serves from a ladder on wheels.',
    history: 'The daughter founded it. She put her father first, for the credit.',
    patrons: [{ id: 'fenn', name: 'Fenn Tallow', role: 'Chandler', keeper: true }],
    stock: [
      { id: 'rope', name: 'Rope (50 ft)', price: 100, qty: 6 },
      { id: 'oil', name: 'Lamp oil (flask)', price: 10, qty: 20 },
      { id: 'candle', name: 'Drowned candle', price: 2_500, qty: 2 },
    ],
  },
  hall: {
    type: 'BUILDING',
    name: 'Gullhallow Hall',
    at: [-790, 430],
    building_kind: 'other',
    location: 'The Marrow Coast',
    summary: 'Forty rooms, eleven of them heated, one of them locked.',
    description:
      'The family moves with the coal. Dinner is wherever it is warmest, and the guests are fetched.',
    history: 'Named after the gulls, who were here first and have kept the east wing.',
  },
} satisfies Record<string, ExampleCard>;

const around = (x: number, y: number): Polygon =>
  [0, 1, 2, 3, 4, 5, 6, 7].map((corner) => {
    const angle = (corner * Math.PI) / 4;
    return [Math.round(x + 16 * Math.cos(angle)), Math.round(y + 16 * Math.sin(angle))];
  });

/** Where the places lie on the picture of the coast, in its pixels. */
export const regions: [place: keyof typeof places, outline: Polygon][] = [
  [
    'shelf',
    toPoints(`2,0 746,0 747,21 740,50 744,82 740,102 734,107 726,105 726,98 721,93 712,94 706,99
    711,119 709,127 704,134 680,146 677,154 679,163 674,180 670,210 676,225 683,226 686,229
    671,237 663,238 659,231 647,222 642,208 615,195 606,180 598,177 566,180 558,184 553,191
    552,199 531,195 528,186 522,180 514,178 510,182 512,190 515,199 526,212 526,230 529,237
    546,238 552,242 555,251 555,267 565,276 561,283 554,288 553,307 549,312 540,314 494,364
    453,431 426,464 420,465 412,462 402,450 396,449 387,435 374,427 378,422 386,423 390,418
    388,410 382,404 374,402 350,404 330,400 309,402 290,400 270,404 238,400 230,404 221,417
    175,407 169,401 166,392 149,373 148,362 144,354 122,340 115,323 115,316 124,302 163,281
    184,267 192,267 205,273 207,260 212,255 226,258 242,252 243,243 237,226 240,218 247,213
    252,206 254,196 251,180 241,173 239,164 226,161 209,167 188,170 172,166 166,160 166,152
    191,141 194,132 193,124 186,121 168,121 162,116 164,93 155,93 143,105 124,117 120,110 117,90
    110,91 104,102 95,105 89,111 88,122 92,130 100,134 116,135 120,142 119,153 113,159 105,162
    100,174 75,185 72,194 76,214 81,221 89,225 89,231 78,236 75,245 64,257 59,281 52,285 36,286
    22,296 0,294 0,6`),
  ],
  [
    'coast',
    toPoints(`543,313 552,314 556,322 554,332 552,341 548,346 540,347 537,354 542,380 521,395
    520,406 522,416 545,452 556,458 559,473 575,479 587,491 603,493 611,489 622,476 642,472
    651,475 672,462 690,463 717,457 718,452 730,447 738,432 745,429 753,430 774,416 778,409
    778,385 781,379 789,377 813,389 826,400 866,456 890,480 892,526 886,556 871,589 864,594
    790,616 756,654 734,692 716,722 692,746 684,750 665,767 624,785 613,777 589,781 573,773
    565,745 572,718 572,694 566,677 568,670 575,653 581,650 608,658 616,657 619,650 617,627
    592,626 585,631 575,631 557,620 553,614 541,608 526,590 532,574 542,560 540,542 527,533
    527,526 523,522 516,521 509,517 500,518 493,522 485,521 479,515 459,511 452,506 449,497
    441,493 431,479 422,472 424,466 451,433 492,366 510,348 520,334`),
  ],
  [
    'downs',
    toPoints(`750,0 1050,0 1056,6 1055,53 994,111 1010,140 1026,160 1049,197 1078,252 1079,261
    1064,306 1060,326 1086,394 1081,399 1039,417 1025,427 1023,473 1017,479 898,480 888,478
    854,440 824,398 812,387 808,374 806,352 808,334 806,316 810,308 811,291 823,281 821,262
    824,255 830,253 833,247 836,234 841,228 853,224 858,212 869,199 882,190 884,150 872,126
    854,108 844,106 834,92 811,87 797,78 780,78 770,64 762,60 753,59 748,62 744,74 740,58`),
  ],
  [
    'ironwood',
    toPoints(`1058,0 1490,0 1500,2 1500,374 1495,381 1447,405 1438,407 1430,404 1358,332
    1350,328 1242,328 1232,326 1194,280 1173,265 1114,252 1083,255 1077,249 1067,235 1034,172
    1018,152 995,116 995,108 1052,58 1056,50 1056,2`),
  ],
  [
    'marches',
    toPoints(`1099,253 1122,252 1179,267 1198,284 1202,292 1224,318 1238,328 1346,328 1356,330
    1435,407 1444,406 1492,382 1500,382 1500,538 1409,567 1368,598 1332,622 1323,625 1186,679
    1176,678 1170,672 1158,648 1131,628 1124,626 1070,643 1063,639 1058,632 1046,608 1045,599
    1071,553 1070,544 1034,508 1025,493 1024,434 1027,425 1033,419 1083,398 1085,392 1083,383
    1065,341 1060,322 1081,259`),
  ],
  [
    'fernmark',
    toPoints(`896,482 906,480 1014,480 1022,484 1034,508 1070,544 1071,553 1045,599 1046,608
    1063,639 1063,649 1033,715 1016,734 969,771 813,843 806,848 783,873 774,876 694,892 684,890
    677,873 664,862 662,855 668,850 671,842 660,838 657,823 631,804 627,787 629,782 636,778
    663,769 714,724 754,656 788,618 795,613 869,591 888,550 888,538 891,529 892,494`),
  ],
  [
    'saltmoor',
    toPoints(`1126,626 1148,638 1159,651 1182,700 1208,746 1226,824 1297,945 1300,954 1298,1000
    782,1000 778,992 764,982 759,975 746,967 734,976 729,983 713,991 708,998 662,1000 656,994
    654,986 663,973 657,934 661,927 668,923 672,910 682,896 690,892 750,880 762,880 780,874
    811,845 949,779 967,773 1014,736 1031,717 1050,676 1067,645`),
  ],
  [
    'light',
    toPoints(`304,522 314,520 323,523 329,528 331,534 341,545 347,562 346,580 352,585 356,609
    371,611 374,617 374,633 362,644 359,677 354,684 345,687 335,687 318,681 302,687 292,686
    274,682 262,690 255,687 238,672 244,650 244,638 237,622 237,590 240,582 247,577 250,571
    247,556 252,551 260,550 273,552 279,541 295,533`),
  ],
  ['vessary', around(622, 620)],
  ['ferry', around(540, 332)],
  ['fernholt', around(907, 560)],
];

function toPoints(text: string): Polygon {
  return text
    .trim()
    .split(/\s+/)
    .map((point) => point.split(',').map(Number) as [number, number]);
}

/** Where those who travel are, in the same pixels. */
export const spots = {
  fernholt: { x: 907, y: 560 },
  vessary: { x: 622, y: 620 },
  caravan: { x: 1090, y: 745 },
  boat: { x: 373, y: 747 },
};

/** The road over the hills from Fernholt down to Vessary. */
export const lanternRoad: Polygon = [
  [865, 572],
  [822, 576],
  [768, 556],
  [730, 534],
  [708, 542],
  [668, 596],
];
