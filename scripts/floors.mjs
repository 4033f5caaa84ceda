import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

/**
 * The rooms of each half, from the ground up. A room builds on those of the lines above it, never on
 * its own line or on one below: what two rooms need stands further up, or a later room hands it over.
 * Types may cross, since nothing of them is left when the program runs.
 */
const FLOORS = {
  shared: [
    'basics',
    'ai calendar desk folders jobs store',
    'board pictures shell',
    'cards exports notes timeline',
    'places rulebooks',
    'battleMaps reference worlds',
    'stats',
    'combat',
    'sessions',
    'attributes requests',
  ],
  main: [
    'basics',
    'ai timeline desk folders',
    'jobs',
    'store',
    'pictures',
    'places',
    'cards worlds battleMaps',
    'calendar board',
    'sessions',
    'notes',
    'rulebooks',
    'combat exports stats',
    'campaign',
    'shell',
  ],
  renderer: [
    'store styles',
    'kit',
    'ai calendar reference',
    'stats pictures',
    'battleMaps rulebooks exports',
    'notes',
    'places',
    'cards',
    'board combat',
    'sessions timeline',
    'desk',
    'shell',
    'phone kitPage',
  ],
};

const IMPORT =
  /^(?:import|export)\s(?!type\b)(?:([^;'"]*?)\sfrom\s)?'([^']+)'|\bimport\('([^']+)'\)/gm;
const src = path.join(path.dirname(fileURLToPath(import.meta.url)), '..', 'src');
const wrong = Object.entries(FLOORS).flatMap(([half, floors]) => wrongImports(half, floors));
for (const line of new Set(wrong)) console.error(line);
if (wrong.length > 0) {
  console.error('\nRooms build on those before them: scripts/floors.mjs has their order.');
  process.exit(1);
}

function wrongImports(half, floors) {
  const floorOf = (room) => floors.findIndex((rooms) => rooms.split(' ').includes(room));
  const files = readdirSync(path.join(src, half), { recursive: true });
  return files.flatMap((name) => {
    const file = name.replaceAll(path.sep, '/');
    if (!/\/.*\.tsx?$/.test(file) || /\.(test|bench)\.tsx?$/.test(file)) return [];
    const room = file.split('/')[0];
    const floor = floorOf(room);
    if (floor === -1) return [`src/${half}/${room} has no floor yet`];
    const text = readFileSync(path.join(src, half, file), 'utf8');
    return [...text.matchAll(IMPORT)].flatMap(([, names = '', from, later]) => {
      const isOnlyTypes = /^\{(\s*type\s[^,}]+,?)+\s*\}$/.test(names);
      const other = roomOf(half, file, from ?? later);
      if (isOnlyTypes || !other || other === room) return [];
      const isBefore = floorOf(other) < floor;
      return isBefore ? [] : [`src/${half}/${file}: "${room}" can't build on "${other}"`];
    });
  });
}

/** The first folder of what is imported; null for a package or another half. */
function roomOf(half, file, from) {
  const alias = `@${half}/`;
  if (from.startsWith(alias)) return from.slice(alias.length).split('/')[0];
  if (!from.startsWith('.')) return null;
  return path.posix.join(path.posix.dirname(file), from).split('/')[0];
}
