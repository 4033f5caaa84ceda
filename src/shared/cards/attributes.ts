import { PictureFrame } from '@shared/pictures/pictureFrame';
import { Flag, gmText, programValue, Text, type TextAttribute } from '@shared/store/cardAttribute';
import { CardToken } from '@shared/store/tokens';
import { z } from 'zod';

/** What the game master tells of a card. Which type has which field: `stats/cardFields.ts`. */
export const cardTexts = {
  summary: gmText('One-line summary'),
  bio: gmText('Bio', { long: true }),
  motivation: gmText('Motivation'),
  location: gmText('Default location'),
  description: gmText('Description', {
    long: true,
    hint: 'The main description. Shown beside the board; the AI starts from it.',
  }),
  history: gmText('History', { long: true }),
  notes: gmText('DM Notes', {
    long: true,
    hint: 'Only you see these. Never shown to players.',
  }),
  sights: gmText('Sights', { long: true }),
  sounds: gmText('Sounds'),
  smells: gmText('Smells'),

  occupation: gmText('Occupation'),
  appearance: gmText('Appearance', { long: true }),
  personality: gmText('Personality'),
  voice: gmText('Voice and manner', { hint: 'How they talk, a phrase they use' }),
  ideals: gmText('Ideals'),
  bonds: gmText('Bonds'),
  flaws: gmText('Flaws'),
  tactics: gmText('Tactics', { long: true }),
  background: gmText('Background', { long: true }),
  nickname: gmText('Nickname', {
    hint: 'The Party window can show it instead of the full name.',
  }),
  objective: gmText('Current objective', {
    hint: 'What this character is after right now. The Party window shows it.',
  }),
  gender: gmText('Gender'),
  age: gmText('Age'),
  height: gmText('Height'),
  weight: gmText('Weight'),
  eyes: gmText('Eyes'),
  hair: gmText('Hair'),
  skin: gmText('Skin'),
  faith: gmText('Faith'),
  habitat: gmText('Habitat'),
  lore: gmText('Lore', { long: true, hint: 'What legends and scholars say about it' }),

  goals: gmText('Goals'),
  leader: gmText('Leader'),
  resources: gmText('Resources'),
  symbol: gmText('Symbol and colours'),

  hook: gmText('Hook', { hint: 'How the party hears of it' }),
  stakes: gmText('Stakes', { hint: 'What happens if nobody acts' }),
  complications: gmText('Complications', { long: true }),
  reward: gmText('Reward'),

  properties: gmText('Properties'),
  value: gmText('Value'),
  leads_to: gmText('Leads to'),
  secret: gmText('Secret'),
  text: gmText('Handout text', { long: true }),
  from: gmText('Signed by'),
  details: gmText('Details', { long: true }),
} satisfies Record<string, TextAttribute>;

export const cardsAttributes = {
  ...cardTexts,

  /** The card's own; without it the type's colour holds. */
  colour: programValue(Text),
  /** The same on cards from elsewhere. */
  color: programValue(Text),
  /** Labels and values that the game master adds to this one card. */
  custom: programValue(z.array(z.looseObject({}))),
  /** Whether the card's name becomes a link wherever it is written. */
  link_name: programValue(Flag),
  /** The character who carries this item. */
  carried_by: programValue(Text),

  /** Its file under the campaign's `assets`, and where that came from. */
  picture: programValue(Text),
  picture_source: programValue(Text),
  picture_frame: programValue(PictureFrame),
  token: programValue(CardToken),

  /** The rule book that the card was copied from. */
  source: programValue(z.looseObject({})),
  /** By attribute: the AI service that wrote it. */
  ai_filled: programValue(z.record(z.string(), z.unknown())),
};
