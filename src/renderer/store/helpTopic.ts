/** The help's parts, in their order. */
export const HELP_GROUPS = ['Getting started', 'Desk', 'Prepare', 'Play', 'Setup'] as const;

/**
 * A page of the help, in the words that stand on the buttons. It is a file `<id>.help.ts` beside the
 * screen that it tells of, and is found there by itself.
 */
export interface HelpTopic {
  group: (typeof HELP_GROUPS)[number];
  /** Its place in the group. */
  order: number;
  title: string;
  /** It tells of what only a web site has. */
  onlyOnSites?: boolean;
  /** It tells of what a phone doesn't have, such as keys. */
  notOnPhones?: boolean;
  /** Under which it is looked for, too: none of them has to stand in its lines. */
  otherWords?: string;
  /** Paragraphs; one that begins with "- " is a bullet. Names of buttons and keys stand in **asterisks**. */
  lines: string[];
}
