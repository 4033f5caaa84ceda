import type { CardKey } from './index';

type Tie = [source: CardKey, type: string, target: CardKey];

/** Kinds of link with a colour of their own. */
export const linkColours = {
  LOCATED_AT: '#5f9c7d',
  ALLIED_WITH: '#c98a2b',
  GUARDS: '#c98a2b',
  OWES: '#2f7f86',
  KIN_OF: '#a8476a',
};

export const links: Tie[] = [
  ['oriel', 'KNOWS', 'quest'],
  ['oriel', 'GUARDS', 'lantern'],
  ['oriel', 'KNOWS', 'dunstan'],
  ['oriel', 'KIN_OF', 'edrik'],
  ['oriel', 'LOCATED_AT', 'light'],
  ['dunstan', 'HOSTILE_TO', 'tamsin'],
  ['dunstan', 'KNOWS', 'ysolde'],
  ['dunstan', 'KIN_OF', 'jory'],
  ['dunstan', 'KNOWS', 'corvin'],
  ['ringer', 'LOCATED_AT', 'nave'],
  ['nave', 'LOCATED_AT', 'vessary'],
  ['ambush', 'LOCATED_AT', 'stair'],
  ['lampDark', 'LOCATED_AT', 'light'],
  ['collectors', 'LOCATED_AT', 'oar'],
  ['marl', 'MEMBER_OF', 'bell'],
  ['cultist', 'MEMBER_OF', 'bell'],
  ['bell', 'HOSTILE_TO', 'house'],
  ['nan', 'MEMBER_OF', 'saltwives'],
  ['wren', 'MEMBER_OF', 'saltwives'],
  ['tamsin', 'OWES', 'saltwives'],
  ['tithe', 'TIED_TO_QUEST', 'saltwives'],
  ['perrin', 'MEMBER_OF', 'house'],
  ['isaude', 'MEMBER_OF', 'house'],
  ['perrin', 'TIED_TO_QUEST', 'heirQuest'],
  ['house', 'ALLIED_WITH', 'light'],
  ['agnes', 'LOCATED_AT', 'fernholt'],
  ['tobin', 'KNOWS', 'agnes'],
  ['kesh', 'KNOWS', 'signet'],
  ['brannoch', 'ALLIED_WITH', 'corvin'],
];

interface ExampleSecret {
  kind: 'secret' | 'clue' | 'connection';
  text: string;
  ties: Tie[];
  known?: true;
}

export const secrets: ExampleSecret[] = [
  {
    kind: 'clue',
    text: 'Nine notches, one worn smooth. Oriel keeps the matching fork behind the lamp glass.',
    ties: [
      ['notches', 'POINTS_TO', 'oriel'],
      ['notches', 'TIED_TO_QUEST', 'quest'],
    ],
  },
  {
    kind: 'secret',
    text: 'Oriel rang the ninth bell once, to call Edrik home. Something else answered.',
    ties: [['oriel', 'MEMBER_OF', 'bell']],
  },
  {
    kind: 'secret',
    text: 'Pell sold his own name to the cult for his brother’s boat.',
    ties: [
      ['dunstan', 'WROTE', 'letter'],
      ['dunstan', 'OWES', 'bell'],
    ],
  },
  {
    kind: 'clue',
    text: 'Whatever comes up the Low Stair visits the clerk first.',
    ties: [['footprints', 'POINTS_TO', 'dunstan']],
  },
  {
    kind: 'secret',
    text: 'The crest on Kesh’s signet is Gullhallow’s. He is the elder heir.',
    ties: [
      ['signet', 'POINTS_TO', 'house'],
      ['kesh', 'KIN_OF', 'perrin'],
    ],
  },
  {
    kind: 'connection',
    text: 'She pays for the lamp oil, and has never asked what it is for.',
    ties: [['isaude', 'KNOWS', 'oriel']],
    known: true,
  },
];
