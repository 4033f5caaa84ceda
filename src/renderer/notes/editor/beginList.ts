const MARKS: [RegExp, command: string][] = [
  [/^[-*•]$/, 'insertUnorderedList'],
  [/^1[.)]$/, 'insertOrderedList'],
];

/**
 * A blank after "-" or "1." at the start of a line begins a list, as it does in a plain text; Ctrl+Z
 * takes it back. Answers whether it did.
 */
export function beginList(): boolean {
  const { isCollapsed, anchorNode, anchorOffset } = getSelection()!;
  if (!isCollapsed || !(anchorNode instanceof Text) || !isLineStart(anchorNode)) return false;
  const mark = anchorNode.data.slice(0, anchorOffset);
  const command = MARKS.find(([pattern]) => pattern.test(mark))?.[1];
  if (!command || anchorNode.parentElement!.closest('li, table, h1, h2, h3')) return false;
  for (const _ of mark) document.execCommand('delete');
  return document.execCommand(command);
}

const BLOCKS = 'p, div, blockquote, [contenteditable]';

function isLineStart(text: Text): boolean {
  let node: Node = text;
  while (!node.previousSibling) {
    if (!node.parentElement || node.parentElement.matches(BLOCKS)) return true;
    node = node.parentElement;
  }
  const before = node.previousSibling;
  return before.nodeName === 'BR' || (before instanceof Element && before.matches(BLOCKS));
}
