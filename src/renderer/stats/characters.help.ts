import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Play',
  order: 60,
  title: 'Character sheets',
  otherWords: 'pcs hp experience inspiration exhaustion armour summons companions pets',
  lines: [
    'Type an amount and press **Enter** for damage, **Shift Enter** to heal. Temporary hit points go first.',
    'A full box is left, a ticked one is spent: spell slots, limited uses, death saves. **Cast** ticks the slot for you.',
    '**Classes** › **Level up** raises hit points, spell slots, saves and skills in one step. **Ctrl Z** takes it back whole.',
    'A higher score or level moves the attacks, spells and macros along. A text that you changed stays as you left it.',
    'Familiars and mounts are cards of their own: tie them to a character under **Extras**.',
  ],
};
