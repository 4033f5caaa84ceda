import { cardColour, IconButton, useTypeColour } from '@renderer/kit';
import { isBuilt } from '@renderer/store/screens';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { LINK_KIND_LABELS, linkKind } from '@shared/board/linkLabels';
import { linkTitle, type RelationshipView } from '@shared/board/links';
import type { CardRef } from '@shared/cards/cards';
import { Pencil } from 'lucide-react';
import { type CSSProperties, useMemo } from 'react';
import { editLink } from '../links/editLink';
import { useLinksElsewhere } from '../links/useLinksElsewhere';

/** What a card is tied to: its links, and the encounters it takes part in. */
export function DirectTies({ cardId }: { cardId: string }) {
  const links = useWindow((s) => s.view!.relationships);
  const ties = useMemo(
    () => links.filter((link) => link.status === 'active' && otherEnd(link, cardId)),
    [links, cardId],
  );
  const elsewhere = useLinksElsewhere(cardId);
  const fights = useAnswer('encounters:of', { entityId: cardId }) ?? [];
  return (
    <div>
      <h3 className="field-label">Direct ties</h3>
      {ties.length + elsewhere.length + fights.length === 0 && (
        <p className="hint">
          No links yet. Turn on Links, then drag the card’s round pin to another card.
        </p>
      )}
      <ul className="ties">
        {ties.map((link) => (
          <LinkTie key={link.id} link={link} cardId={cardId} />
        ))}
        {elsewhere.map(({ link, other }) => (
          <LinkTie key={link.id} link={link} cardId={cardId} elsewhere={other} />
        ))}
        {fights.map((encounter) => (
          <EncounterTie key={encounter.id} encounter={encounter} />
        ))}
      </ul>
    </div>
  );
}

function otherEnd({ sourceId, targetId }: RelationshipView, cardId: string): string | null {
  if (sourceId === cardId) return targetId;
  return targetId === cardId ? sourceId : null;
}

interface LinkTieProps {
  link: RelationshipView;
  cardId: string;
  /** The other card, when it isn't on this board. */
  elsewhere?: CardRef;
}

function LinkTie({ link, cardId, elsewhere }: LinkTieProps) {
  const otherId = otherEnd(link, cardId)!;
  const shown = useWindow((s) => findById(s.view!.entities, otherId));
  const other = shown ?? elsewhere;
  const colourOf = useTypeColour();
  const sort = linkKind(link);
  const kind = `${sort === 'connection' ? '' : `${LINK_KIND_LABELS[sort]} · `}${linkTitle(link.type)}`;

  const show = () => {
    if (!shown) void useWindow.getState().openSheet(otherId);
    else {
      const selection = { kind: 'entity', id: otherId } as const;
      useWindow.setState({ selection, focusEntityId: otherId });
    }
  };
  return (
    <li>
      <TieButton
        title={[`Show ${other?.name ?? 'the card'}`, link.description].filter(Boolean).join('\n')}
        colour={shown ? cardColour(shown, colourOf) : other && colourOf(other.type)}
        kind={`${kind} ${link.sourceId === cardId ? '→' : '←'}`}
        name={other?.name ?? 'a card'}
        onClick={show}
      />
      <IconButton
        icon={Pencil}
        label={`Edit the link to ${other?.name ?? 'the card'}`}
        title="Edit this link"
        onClick={() => editLink(link.id)}
      />
    </li>
  );
}

function EncounterTie({ encounter: { id, name } }: { encounter: { id: string; name: string } }) {
  const colourOf = useTypeColour();
  const { openEncounter, openSheet } = useWindow.getState();
  const open = isBuilt('encounters') ? openEncounter : openSheet;
  return (
    <li>
      <TieButton
        title="Open the encounter"
        colour={colourOf('ENCOUNTER')}
        kind="Encounter →"
        name={name}
        onClick={() => void open(id)}
      />
    </li>
  );
}

interface TieButtonProps {
  title: string;
  colour?: string;
  kind: string;
  name: string;
  onClick: () => void;
}

const TieButton = ({ title, colour, kind, name, onClick }: TieButtonProps) => (
  <button type="button" className="go" title={title} onClick={onClick}>
    <i className="dot" style={{ '--tc': colour } as CSSProperties} />
    <span className="kind">{kind}</span>
    <b>{name}</b>
  </button>
);
