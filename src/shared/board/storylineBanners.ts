interface Banner {
  key: string;
  name: string;
  /** Which height of the picture shows in a strip, in per cent from its top. */
  y: number;
}

/** The painted banners. The order decides which one a storyline without its own gets. */
export const BANNERS = [
  { key: 'forest', name: 'Ancient Forest', y: 62 },
  { key: 'sky', name: 'Storm Sky', y: 45 },
  { key: 'hills', name: 'Rolling Hills', y: 58 },
  { key: 'hell', name: 'Hellscape', y: 66 },
  { key: 'army', name: 'Black Army', y: 62 },
  { key: 'sea', name: 'Stormy Sea', y: 66 },
  { key: 'swamp', name: 'Swamp', y: 60 },
  { key: 'fey', name: 'Fey Glade', y: 62 },
  { key: 'ruins', name: 'Temple Ruins', y: 58 },
  { key: 'hall', name: 'Stone Hall', y: 62 },
  { key: 'city', name: 'City at Dusk', y: 55 },
  { key: 'lake', name: 'Still Lake', y: 48 },
  { key: 'forge', name: 'Forge', y: 66 },
  { key: 'cavern', name: 'Crystal Cavern', y: 62 },
  { key: 'desert', name: 'Desert Ruins', y: 60 },
  { key: 'tundra', name: 'Frozen Tundra', y: 55 },
  { key: 'graveyard', name: 'Graveyard', y: 58 },
  { key: 'volcano', name: 'Volcano', y: 58 },
  { key: 'festival', name: 'Festival', y: 68 },
  { key: 'fairies', name: 'Fairy Woods', y: 66 },
  { key: 'unicorns', name: 'Unicorn Glade', y: 62 },
  { key: 'spring', name: 'Springtime', y: 62 },
  { key: 'farms', name: 'Farmlands', y: 60 },
  { key: 'workshop', name: "Magician's Workshop", y: 60 },
  { key: 'walledcity', name: 'City in a Storm', y: 55 },
  { key: 'walledcity2', name: 'City by the River', y: 55 },
  { key: 'hoard', name: 'Treasure Chest', y: 62 },
  { key: 'hoard2', name: 'Tomb', y: 62 },
  { key: 'adventure1', name: 'Mountain Pass', y: 58 },
] as const satisfies Banner[];
export type BannerKey = (typeof BANNERS)[number]['key'];
export type StorylineBanner = (typeof BANNERS)[number];

/**
 * The banner of each storyline, in the order they are shown; null for one that wants none. One that
 * the DM left open gets its own by its id, but never one of the two above it.
 */
export function storylineBanners(
  storylines: readonly { id: string; banner: string | null }[],
): (StorylineBanner | null)[] {
  const recent: StorylineBanner[] = [];
  return storylines.map(({ id, banner }) => {
    if (banner === 'none') return null;
    const chosen = BANNERS.find(({ key }) => key === banner) ?? bannerFromId(id, recent);
    recent.push(chosen);
    if (recent.length > 2) recent.shift();
    return chosen;
  });
}

function bannerFromId(id: string, recent: readonly StorylineBanner[]): StorylineBanner {
  const start = fnv1a(id) % BANNERS.length;
  const inOrder = [...BANNERS.slice(start), ...BANNERS.slice(0, start)];
  return inOrder.find((banner) => !recent.includes(banner))!;
}

/** A well-spread number that is always the same for a text. */
function fnv1a(text: string): number {
  let hash = 2166136261;
  for (let at = 0; at < text.length; at++)
    hash = Math.imul(hash ^ text.charCodeAt(at), 16777619) >>> 0;
  return hash;
}
