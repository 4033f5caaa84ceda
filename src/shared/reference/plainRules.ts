import { type RulesBlock, rulesBlocks } from './rulesBlocks';

/** A text in our light Markdown for a field that shows letters only, such as a card's description. */
export const plainRules = (text: string): string =>
  rulesBlocks(text).map(lettersOf).join('\n\n').replaceAll('*', '');

function lettersOf(block: RulesBlock): string {
  if (block.kind === 'head') return block.text;
  if (block.kind === 'list') return block.items.map((item) => `• ${item}`).join('\n');
  if (block.kind === 'text') return block.lead + block.text;
  return [block.heads, ...block.rows].map((cells) => cells.join(' · ')).join('\n');
}
