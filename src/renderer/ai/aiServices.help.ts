import type { HelpTopic } from '@renderer/store/helpTopic';

export const help: HelpTopic = {
  group: 'Setup',
  order: 30,
  title: 'AI services',
  otherWords: 'api key chatgpt privacy offline internet cost tokens',
  lines: [
    'Corvane works without an AI. If you want one to write or draw for you, choose it under **Setup**, **AI services…**: an online service with a key of your own, or one that runs on this computer and costs nothing.',
    '- **Nothing is sent before you press a button that says so.** Who gets the question, what goes along and about what it costs stand beside it. For online services you pay their maker, not us.',
    '- **Test** sends one short question. **Fetch list** asks which models your key can use. If a price is missing or wrong, type your own.',
    '- The key lies encrypted in the key store of this computer, never in your campaign.',
    '- An answer waits until you keep or discard it, also when you go elsewhere meanwhile: **Done** at the lower left leads back to it. **Cancel** ends the wait.',
    'On **Live**, an AI writes the text you read aloud and answers questions about where the party is; after play, it tells the evening as a story. On **Encounters** it plans fights with you, and in a fight it says what a creature would do. On a card it fills empty fields, writes stat blocks and draws its picture.',
  ],
};
