import { findById } from '@shared/basics/findById';
import { Kept } from '@shared/basics/kept';
import type { RelationshipView } from '@shared/board/links';
import { shallow } from 'zustand/shallow';
import { type BoardNode, cardOf } from '../nodes/boardNodes';
import type { BoardString } from '../paint/strings';
import { Greying, type Spotlight } from './greying';

let last = {
  from: [] as unknown[],
  nodes: [] as readonly BoardNode[],
  strings: [] as BoardString[],
};

/** The links between the cards that the canvas shows. A rename, as most changes, touches none of them. */
export function buildStrings(spotlight: Spotlight, nodes: readonly BoardNode[]): BoardString[] {
  const { view, kinds, prefs, search, links, storyFocus } = spotlight;
  if (!prefs.showLinks) return [];
  const lit = JSON.stringify([search, links, storyFocus]);
  const from = [view.relationships, kinds, prefs, lit];
  const isLit = search !== '' || storyFocus !== null;
  if (isLit || !shallow(from, last.from) || !isSameToStrings(nodes, last.nodes)) {
    last = { from, nodes, strings: tieStrings(spotlight, nodes, lit) };
  }
  return last.strings;
}

function isSameToStrings(nodes: readonly BoardNode[], before: readonly BoardNode[]): boolean {
  if (nodes.length !== before.length) return false;
  return nodes.every((node, at) => {
    const other = before[at]!;
    if (node === other) return true;
    const [card, was] = [cardOf(node), cardOf(other)];
    const isSame = card?.id === was?.id && card?.status === was?.status;
    return node.id === other.id && isSame && card?.hidden === was?.hidden;
  });
}

function tieStrings(spotlight: Spotlight, nodes: readonly BoardNode[], lit: string): BoardString[] {
  const { view, kinds, prefs } = spotlight;
  const greying = new Greying(spotlight);
  const nodeOf = nodesOfCards(nodes);
  const colours = new Map(kinds.map(({ type, colour }) => [type, colour]));

  return view.relationships.flatMap((link) => {
    const from = nodeOf.get(link.sourceId);
    const to = nodeOf.get(link.targetId);
    if (!from || !to || (link.hidden && !prefs.showHidden)) return [];
    const source = findById(view.entities, link.sourceId)!;
    const target = findById(view.entities, link.targetId)!;
    // Places keep their names on a map also when cards of their type are left out.
    if ([source, target].some(({ type }) => prefs.hiddenTypes.includes(type))) return [];
    const colour = colours.get(link.type) ?? null;
    return kept.of(link, [from, to, source, target, colour, prefs, lit], () => {
      const isClue = link.secretKind === 'clue';
      const isHidden = link.hidden || source.hidden || target.hidden;
      return {
        id: link.id,
        from,
        to,
        label: stringLabel({ ...link, isClue, isHidden }),
        colour,
        isSecret: link.isSecret,
        isClue,
        isResolved: source.status === 'resolved' || target.status === 'resolved',
        isDimmed: greying.isDimmedLink(link),
        isHidden,
      };
    });
  });
}
const kept = new Kept<RelationshipView, BoardString>();

/** Where a card is shown twice, its strings go to the later place; a name on a map comes first. */
function nodesOfCards(nodes: readonly BoardNode[]): Map<string, string> {
  const nodeOf = new Map<string, string>();
  for (const type of ['card', 'region']) {
    for (const node of nodes) {
      if (node.type === type) nodeOf.set(cardOf(node)!.id, node.id);
    }
  }
  return nodeOf;
}

function stringLabel(link: {
  type: string;
  isSecret: boolean;
  isClue: boolean;
  isHidden: boolean;
}) {
  const kind = link.type.replaceAll('_', ' ');
  const sort = link.isClue ? 'CLUE · ' : link.isSecret ? 'SECRET · ' : '';
  return `${sort}${kind}${link.isHidden ? ' (hidden)' : ''}`;
}
