/** The ready-made questions about the moment at the table, in the order of their buttons. */
export const ASK_PRESETS = {
  npc: 'An NPC here',
  scene: 'A scene here',
  complication: 'Complications',
  rumours: 'Rumours',
  loot: 'Something to find',
  names: 'Names',
} as const;

export type AskPreset = keyof typeof ASK_PRESETS;

/** "An NPC here: she sells bells": how a question is called wherever its answer is kept. */
export const askTitle = (preset: AskPreset | null, words: string): string =>
  [preset && ASK_PRESETS[preset], words.trim()].filter(Boolean).join(': ');
