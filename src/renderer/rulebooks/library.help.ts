import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Prepare',
  order: 80,
  title: 'Library: your cards and the rules',
  lines: [
    'One search looks through all your cards and, beside them, the creatures and items of the rules. Older names are found, too: **thug** finds the Tough.',
    '**Add copy** puts a creature or an item on your board as a card of your own. **Browse all monsters** sorts and filters all of them, and adds several at once.',
    '**Add rule book** reads a book of your own (PDF, Word or text) and proves its numbers; classes, feats and what doesn’t add up an AI can read, and you see the price before. You can also take as it is printed what doesn’t add up. Or it reads a homebrew file (5etools or a Roll20 list, .json). Its creatures, items, spells and rules then stand beside the rules’ own in every list, encounter and fight, in all your campaigns. The book stands on the shelf below your cards: click it to look inside, to rename it or to put it away.',
    'A **scanned** book is read on this computer, without a network: a few seconds a page, and only once. Pages that are too faded, and stat blocks whose numbers still fail, an AI can read from their pictures.',
    'What the free rules lack comes last, with the name of the book that has it. Its rules stay in that book.',
    '**Challenge** and **Hit points** take numbers and fractions such as 1/4.',
  ],
};
