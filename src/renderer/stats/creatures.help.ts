import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Prepare',
  order: 90,
  title: 'Stat blocks: stronger, weaker, your own',
  lines: [
    'A creature’s card opens at its stat block. **Raise CR** and **Lower CR** show first what another challenge rating changes, then change every number and every attack. Back at its old rating it is the creature it was.',
    'A villain with a name and no numbers: **Copy one from the rules…** gives them those of a creature. **AI stat block…** writes one of their own from a sentence: you see it before anything changes.',
    '**Edit** opens the whole sheet: click a number and type. A dot makes a save or skill proficient; scores and the proficiency bonus move them along.',
    '**Add from the rules…** ticks several weapons or spells at once and works out their numbers. **Your own attack…** does the same for one of yours.',
  ],
};
