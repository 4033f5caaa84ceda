import { expect, test } from 'vitest';
import { readBookText } from './readBookText';

const block = (head: string, actions: string) => `#### Salt Dragon
${head}
**Armor Class** 11
**Hit Points** 68 (8d10 + 24)
**Speed** 40 ft., swim 20 ft.
**STR DEX CON INT WIS CHA**
18 (+4) 8 (−1) 16 (+3) 5 (−3) 12 (+1) 7 (−2)
**Senses** darkvision 60 ft., passive Perception 11
**Languages** Draconic
**Challenge** 3 (700 XP)
###### Actions
${actions}
**Bite.** Melee Weapon Attack: +6 to hit, reach 5 ft., one target. Hit: 8 (1d8 + 4) piercing damage.`;

const read = (head: string, actions: string) =>
  readBookText([{ locator: 'page 1', text: block(head, actions) }], 'Tides').creatures[0]!;

const BREATHS = `The dragon uses one of the following breath weapons.
**Salt Breath.** The dragon exhales salt at one creature.
**Slowing Breath (Huge Dragon Only).** The dragon exhales gas.`;
const RAYS = `The dragon shoots two of the following rays at random, choosing targets it can see:
**1. Panic Ray.** The target is frightened.
**2. Push Ray.** The target is pushed away.`;

test.each([
  ['bold names', 'Breath Weapons (Recharge 5–6)', BREATHS],
  ['a word cut in two', 'Breath Weapons', BREATHS.replace('following', 'fol-\nlowing')],
  ['numbers', 'Eye Rays', RAYS],
  ['numbers in bold letters alone', 'Eye Rays', RAYS.replace(/(\d\.) (.*?)\*\*/g, '$1** $2')],
  ['plain numbers', 'Eye Rays', RAYS.replaceAll('**', '')],
])('a list that an action announces is a part of it: %s', (_, name, text) => {
  const { monster, problems } = read('Large dragon, neutral evil', `**${name}.** ${text}`);
  expect(problems).toEqual([]);
  expect(monster.abilities).toMatchObject([
    { name, description: text.replaceAll('**', '').replace('-\n', '').replaceAll('\n', ' ') },
    { name: 'Bite' },
  ]);
});

test('an action whose list is missing is not called checked', () => {
  const { problems } = read('Large dragon, neutral evil', `**Breath.** ${BREATHS.split('\n')[0]}`);
  expect(problems).toEqual(['Breath: its list is not whole']);
});

test.each([
  ['Large dragon, neutral evil 700 XP', 'dragon', 'neutral evil', true],
  [
    'Large dragon (salt), any non-good alignment 1,100 XP',
    'dragon (salt)',
    'any non-good alignment',
    true,
  ],
  [
    'Large swarm of Tiny beasts, neutral good (50%) or neutral evil (50%)',
    'swarm of Tiny beasts',
    'neutral good (50%) or neutral evil (50%)',
    true,
  ],
  ['Large dragon, neutral evil page 7', 'dragon', 'neutral evil page 7', false],
  ['Large dragon 12, neutral evil', 'dragon 12', 'neutral evil', false],
])(
  'what is no kind and no alignment is not called checked: %s',
  (head, creatureType, alignment, isChecked) => {
    const { monster, problems } = read(head, '**Roar.** The dragon roars.');
    expect(monster.statblock).toMatchObject({ size: 'Large', creatureType, alignment });
    expect(problems.length === 0).toBe(isChecked);
  },
);

test('a story and a trap below a stat block are none of its actions', () => {
  const { monster } = readBookText(
    [
      {
        locator: 'page 1',
        text: `${block('Large dragon, neutral evil', '**Claw.** The dragon scratches a Prone creature.')}

Characters who search the bodies learn that the gang has a patron. When the bells ring, the gates are barred.

**Trap.** A tripwire opens a pit. It can be disarmed with a successful DC 14 Dexterity check.`,
      },
    ],
    'Tides',
  ).creatures[0]!;
  expect(monster.abilities.map(({ name }) => name)).toEqual(['Claw', 'Bite']);
  expect(monster.abilities[1]!.description).toMatch(/piercing damage\.$/);
});
