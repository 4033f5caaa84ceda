import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Desk',
  order: 20,
  title: 'Rules, Spells, Items and Other',
  otherWords: 'srd magic items conditions poisoned exhaustion inspiration grappled armour dc',
  lines: [
    'Type a word into the **Rules** window: the best match lies open at once. **↓** and **↑** open the next, **Enter** shows it in its tab, **Esc** empties the field. One search goes through **Rules**, **Spells**, **Monsters**, **Items** and **Other**. Ask as you would at the table: “how far can I jump”, “drink potion”.',
    'Underlined words say what they mean when the pointer rests on them. **Show Tips** hides the advice under spells, or shows it again.',
    '**Add rule book** in the bar reads a book of your own or a homebrew file: what is in it stands in the same lists, and **Edit this homebrew entry** changes its words where you read them.',
    '**Find or do** (**Ctrl K**) knows the rules, too: from any screen it opens them on the desk.',
  ],
};
