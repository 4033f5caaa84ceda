import type { RelationshipView } from '@shared/board/links';
import { type BoardNode, cardOf } from '../nodes/boardNodes';
import type { BoardString } from '../paint/strings';
import { Greying, type Spotlight } from './greying';
import { Kept } from './kept';

/** The links between the cards that the canvas shows. */
export function buildStrings(spotlight: Spotlight, nodes: readonly BoardNode[]): BoardString[] {
  const { view, prefs } = spotlight;
  if (!prefs.showLinks) return [];
  const greying = new Greying(spotlight);
  const nodeOf = nodesOfCards(nodes);
  const colours = new Map(view.settings.stringTypes.map(({ type, colour }) => [type, colour]));

  const lit = JSON.stringify([spotlight.search, spotlight.links, spotlight.storyFocus]);

  return view.relationships.flatMap((link) => {
    const from = nodeOf.get(link.sourceId);
    const to = nodeOf.get(link.targetId);
    if (!from || !to || (link.hidden && !prefs.showHidden)) return [];
    const source = view.entities[link.sourceId]!;
    const target = view.entities[link.targetId]!;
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
