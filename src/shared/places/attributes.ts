import { gmText, programValue, Text, type TextAttribute } from '@shared/store/cardAttribute';
import { z } from 'zod';

const Entries = z.array(z.looseObject({}));

export const placeTexts = {
  size: gmText('Size', { hint: 'Market town · about 2,400' }),
  mood: gmText('Mood right now'),
  atmosphere: gmText('Atmosphere', {
    long: true,
    hint: 'How the townsfolk behave.',
  }),
  dangers: gmText('Dangers', { long: true }),
  player_notes: gmText('What the players see', {
    long: true,
    hint: 'Shown in the players’ view',
  }),
} satisfies Record<string, TextAttribute>;

export const placesAttributes = {
  ...placeTexts,

  place_kind: programValue(Text),
  biome: programValue(Text),
  /** In per cent. */
  price_scale: programValue(z.number()),

  /** What a building keeps; `building.ts` reads it. */
  building_kind: programValue(Text),
  shop_type: programValue(Text),
  floors: programValue(Entries),
  patrons: programValue(Entries),
  secrets: programValue(Entries),
  rooms: programValue(Entries),
  stock: programValue(Entries),
  /** The players' latest skill check in a building. */
  players_roll: programValue(z.number()),
};
