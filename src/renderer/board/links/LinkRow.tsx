import { Button, IconButton, Mark, PlainTextField } from '@renderer/kit';
import { takeAway } from '@renderer/store/takeAway';
import { act, useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { LINK_KIND_LABELS, linkKind } from '@shared/board/linkLabels';
import { linkWords, type RelationshipView } from '@shared/board/links';
import { LINK_TEXT_LENGTH } from '@shared/board/secrets';
import type { CardRef } from '@shared/cards/cards';
import { Eye, EyeOff, Pencil, X } from 'lucide-react';
import { type CSSProperties, type MouseEvent, memo, useId } from 'react';
import { editLink } from './editLink';
import { kindColour } from './linkKinds';

/** The heights of rows: of a plain link, and with what else there is to tell of one. */
export const LINK_ROW_PX = { plain: 44, whole: 74 };

interface LinkRowProps {
  link: RelationshipView;
  /** The party knows it. */
  isKnown: boolean;
  /** Nothing more is to be told of it. */
  isPlain: boolean;
  /** The card at one of its ends, when that isn't on this board. */
  elsewhere?: CardRef;
}

/** A link in the panel: the cards it joins, what is known of it, and what can be done with it. */
export const LinkRow = memo(function LinkRow({ link, isKnown, isPlain, elsewhere }: LinkRowProps) {
  const { id, type, sourceId, targetId, hidden, description } = link;
  const colour = useWindow((s) => kindColour(s.info!.boards.stringTypes, type));
  const isFocused = useWindow((s) => s.linkFocus === id);
  const isSelected = useWindow((s) => s.selection?.kind === 'string' && s.selection.id === id);
  const fieldId = useId(); // a link can stand in two lists at once

  const toggleFocus = () => useWindow.setState({ linkFocus: isFocused ? null : id });
  const onClick = ({ target }: MouseEvent) => {
    if (!(target as Element).closest('button, input, label')) toggleFocus();
  };
  const look = [
    'link-item',
    isPlain && 'is-plain',
    hidden && 'is-hidden',
    (isFocused || isSelected) && 'is-picked',
  ];
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: for keys there is the button of its kind
    <li
      className={look.filter(Boolean).join(' ')}
      style={{ '--row': `${LINK_ROW_PX[isPlain ? 'plain' : 'whole']}px` } as CSSProperties}
      onClick={onClick}
    >
      <div className="link-ends">
        <CardEnd cardId={sourceId} elsewhere={elsewhere} />
        <button
          type="button"
          className="link-kind"
          style={{ '--c': colour } as CSSProperties}
          aria-pressed={isFocused}
          title={isFocused ? 'Show the whole board again' : 'Grey out the rest of the board'}
          onClick={toggleFocus}
        >
          {linkWords(type)} →
        </button>
        <CardEnd cardId={targetId} elsewhere={elsewhere} />
      </div>
      <div className="link-about">
        {!isPlain && (
          <>
            {linkKind(link) !== 'connection' && <Mark>{LINK_KIND_LABELS[linkKind(link)]}</Mark>}
            {isKnown && <Mark tone="good">Party knows</Mark>}
            <PlainTextField
              id={fieldId}
              label={<span className="sr">Description</span>}
              placeholder="Description (shared with prep secrets linked to it)"
              value={description}
              maxLength={LINK_TEXT_LENGTH}
              onCommit={(description) => act('relationship:update', { id, patch: { description } })}
            />
          </>
        )}
        <IconButton
          icon={Pencil}
          label="Open"
          title="Opens the link to edit its kind, ends, secret or clue"
          onClick={() => editLink(id)}
        />
        <IconButton
          icon={hidden ? Eye : EyeOff}
          label={hidden ? 'Unhide' : 'Hide'}
          onClick={() => void act('board:setHidden', { kind: 'string', id, hidden: !hidden })}
        />
        <IconButton
          icon={X}
          label="Remove"
          onClick={() => void takeAway('relationship:setStatus', { id, status: 'defunct' })}
        />
      </div>
    </li>
  );
});

function CardEnd({ cardId, elsewhere }: { cardId: string; elsewhere?: CardRef }) {
  const name = useWindow((s) => findById(s.view!.entities, cardId)?.name);
  if (elsewhere?.id === cardId) {
    return (
      <Button
        look="link"
        title="Not on this board: open the sheet"
        onClick={() => void useWindow.getState().openSheet(cardId)}
      >
        {elsewhere.name}
      </Button>
    );
  }
  return (
    <Button
      look="link"
      title="Show this card on the board"
      onClick={() => useWindow.setState({ focusEntityId: cardId })}
    >
      {name ?? '?'}
    </Button>
  );
}
