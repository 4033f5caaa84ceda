import type { Polygon } from '@shared/places/polygon';
import type { ExampleCard } from './card';

/** Lands, towns and the buildings in them. */
export const places = {
  coast: {
    type: 'LOCATION',
    name: 'The Marrow Coast',
    place_kind: 'region',
    biome: 'coast',
    colour: '#e3b341',
    summary: 'Chalk, gulls and toll houses; everybody is somebody’s cousin.',
  },
  shelf: {
    type: 'LOCATION',
    name: 'The Shelf',
    place_kind: 'region',
    biome: 'hills',
    colour: '#c98f5f',
    summary: 'High, dry and proud of it. Buys its salt and pretends not to.',
  },
  downs: {
    type: 'LOCATION',
    name: 'Harrow Downs',
    place_kind: 'region',
    biome: 'grassland',
    colour: '#a08fa0',
  },
  ironwood: {
    type: 'LOCATION',
    name: 'The Ironwood',
    place_kind: 'region',
    biome: 'forest',
    colour: '#c99a3d',
  },
  marches: {
    type: 'LOCATION',
    name: 'Cold Marches',
    place_kind: 'region',
    biome: 'mountains',
    colour: '#7fa7a0',
  },
  fernmark: {
    type: 'LOCATION',
    name: 'Fernmark',
    place_kind: 'region',
    biome: 'farmland',
    colour: '#9ab56a',
    summary: 'Mills, hedges and one road with lamps on it.',
  },
  saltmoor: {
    type: 'LOCATION',
    name: 'Saltmoor',
    place_kind: 'region',
    biome: 'swamp',
    colour: '#c98a7a',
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
  },
  light: {
    type: 'LOCATION',
    name: 'Gullhallow Light',
    at: [-530, 430],
    place_kind: 'landmark',
    location: 'The Marrow Coast',
    summary: 'Two hundred steps, one lamp, and a keeper who counts.',
  },
  ferry: {
    type: 'LOCATION',
    name: 'Old Ferry',
    place_kind: 'village',
    location: 'The Marrow Coast',
    summary: 'The ferry is gone; the queue is not.',
  },
  fernholt: {
    type: 'LOCATION',
    name: 'Fernholt',
    at: [1700, 390],
    place_kind: 'village',
    location: 'Fernmark',
    summary: 'Smoke over the mill, and carts packed by lamplight.',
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
  },
  stair: {
    type: 'LOCATION',
    name: 'The Low Stair',
    at: [1050, 620],
    place_kind: 'landmark',
    location: 'Vessary',
    summary: 'Forty steps at low tide. Forty-two tonight.',
  },
  oar: {
    type: 'BUILDING',
    name: 'The Crooked Oar',
    at: [50, 600],
    building_kind: 'tavern',
    location: 'Vessary',
    summary: 'Warm, loud, and built around a mast nobody dares to cut.',
    patrons: [
      { id: 'odo', name: 'Odo Brisket', role: 'Innkeeper', keeper: true, desc: 'Wipes one glass.' },
      {
        id: 'pip',
        name: 'Pip',
        role: 'Pot boy',
        desc: 'Nine fingers, ten opinions.',
        knows: 'Saw the clerk go down to the water with a page, and come back without.',
      },
    ],
    rooms: [
      { id: 'mast', no: '1', name: 'The room with the mast', price: 80 },
      { id: 'attic', no: '2', name: 'Attic bed', price: 50 },
      { id: 'bay', no: '3', name: 'Bay window', price: 200, status: 'taken', who: 'Wren Saltwife' },
    ],
    stock: [
      { id: 'ale', name: 'Harbour ale', price: 4 },
      { id: 'stew', name: 'Mussel stew', price: 30 },
      { id: 'rum', name: 'Widow’s rum', price: 60, qty: 0 },
    ],
    secrets: [
      { id: 'r1', kind: 'rumour', score: 4, text: 'The harbour hears nine bells. Count them.' },
      {
        id: 's1',
        kind: 'secret',
        score: 11,
        patronId: 'odo',
        text: 'The cellar floods at low tide, not at high.',
      },
      {
        id: 'c1',
        kind: 'clue',
        score: 16,
        text: 'The mast came from the boat Edrik Thax drowned in.',
      },
    ],
  },
  office: {
    type: 'BUILDING',
    name: 'Harbour Office',
    at: [50, 740],
    building_kind: 'other',
    location: 'Vessary',
    summary: 'Every ship that came in. Fewer that went out.',
  },
  chandlery: {
    type: 'BUILDING',
    name: 'Tallow & Daughter',
    at: [800, 880],
    building_kind: 'shop',
    shop_type: 'Provisioner',
    location: 'Vessary',
    summary: 'Rope, lamp oil, and candles that burn under water.',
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
    toPoints(`0,0 750,0 714,61 701,128 670,206 683,238 608,181 511,175 558,268 543,310
    491,368 446,441 391,430 385,391 296,402 184,374 179,318 117,316 257,234 257,173 179,145 167,87
    73,145 84,223 56,292 0,292`),
  ],
  [
    'coast',
    toPoints(`543,310 516,308 491,368 446,441 474,519 536,525 547,552 540,608 603,670
    608,714 589,779 647,776 714,725 753,658 792,614 870,592 889,547 893,482 859,452 820,393 720,458
    670,463 603,491 552,463 525,424 541,357`),
  ],
  [
    'downs',
    toPoints(`750,0 1055,0 1055,56 991,112 1038,179 1080,257 1058,324 1088,396 1024,424
    1021,480 893,482 820,393 820,324 831,251 887,190 887,117 826,78 759,50`),
  ],
  [
    'ironwood',
    toPoints(`1055,0 1500,0 1500,379 1434,410 1356,329 1233,327 1183,268 1116,251
    1080,257 1038,179 991,112 1055,56`),
  ],
  [
    'marches',
    toPoints(`1080,257 1116,251 1183,268 1233,327 1356,329 1434,410 1500,379 1500,502
    1395,536 1317,591 1183,645 1127,625 1066,645 1043,603 1074,547 1027,502 1024,424 1088,396
    1058,324`),
  ],
  [
    'fernmark',
    toPoints(`893,482 1021,480 1027,502 1074,547 1043,603 1066,645 1027,725 971,770
    804,848 781,876 681,893 670,831 631,781 670,770 714,725 753,658 792,614 870,592 889,547`),
  ],
  [
    'saltmoor',
    toPoints(`681,893 781,876 804,848 971,770 1027,725 1066,645 1127,625 1147,647
    1133,681 1177,759 1194,837 1267,960 1267,1000 664,1000 670,926`),
  ],
  ['light', toPoints('316,522 335,536 374,614 357,681 324,692 242,670 251,558')],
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
