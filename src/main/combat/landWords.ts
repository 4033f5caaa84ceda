/** Words in a place's name that tell its land. Each also stands for longer words that begin so. */
const WORD_LANDS: readonly (readonly [words: string, land: string])[] = [
  ['field|plain|meadow|grass|prairie|steppe', 'grassland'],
  ['farm|mill|orchard|crossroad|road', 'farmland'],
  ['forest|wood|grove|thicket', 'forest'],
  ['jungle', 'jungle'],
  ['hill|moor|downs', 'hills'],
  ['mountain|peak|cliff|pass\\b|crag', 'mountains'],
  ['desert|dune|sand', 'desert'],
  ['badland|canyon|mesa', 'badlands'],
  ['swamp|marsh|bog|fen|mire', 'swamp'],
  ['tundra', 'tundra'],
  ['snow|ice|frozen|glacier', 'snow'],
  ['coast|beach|shore|harbour|harbor|port|dock|cove', 'coast'],
  ['sea|lake|river|ocean', 'water'],
  ['waste|blight|ash', 'wasteland'],
  ['village|town|city|street|alley|market|tavern|inn|hamlet', 'settlement'],
  ['dungeon|ruin|crypt|tomb|cave|cavern|catacomb|abandoned|keep|tower|mine', 'dungeon'],
];

const RULES = WORD_LANDS.map(([words, land]) => ({ test: new RegExp(`\\b(?:${words})`), land }));

/** "Mill by the river" → farmland, water */
export function landsFromWords(text: string): string[] {
  const lower = text.toLowerCase();
  return RULES.filter(({ test }) => test.test(lower)).map(({ land }) => land);
}
