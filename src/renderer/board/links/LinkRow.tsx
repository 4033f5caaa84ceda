import { Button, IconButton, Mark, PlainTextField } from '@renderer/kit';
import { useBoard } from '@renderer/store/useBoard';
import { linkWords, type RelationshipView } from '@shared/board/links';
import { LINK_TEXT_LENGTH } from '@shared/board/secrets';
import { Eye, EyeOff, Pencil, X } from 'lucide-react';
import { type CSSProperties, type MouseEvent, memo, useId } from 'react';
import { editLink } from './editLink';
import { kindColour } from './linkKinds';

/** The height of a row, as in the styles. */
export const LINK_ROW_PX = 74;

/** A link in the panel: the cards it joins, what is known of it, and what can be done with it. */
export const LinkRow = memo(function LinkRow({ link }: { link: RelationshipView }) {
  const { id, type, sourceId, targetId, isSecret, hidden, description } = link;
  const colour = useBoard((s) => kindColour(s.view!.settings.stringTypes, type));
  const isFocused = useBoard((s) => s.linkFocus === id);
  const isSelected = useBoard((s) => s.selection?.kind === 'string' && s.selection.id === id);
  const { act } = useBoard.getState();
  const fieldId = useId(); // a link can stand in two lists at once

  const toggleFocus = () => useBoard.setState({ linkFocus: isFocused ? null : id });
  const onClick = ({ target }: MouseEvent) => {
    if (!(target as Element).closest('button, input, label')) toggleFocus();
  };
  const look = ['link-item', hidden && 'is-hidden', (isFocused || isSelected) && 'is-picked'];
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: for keys there is the button of its kind
    <li className={look.filter(Boolean).join(' ')} onClick={onClick}>
      <div className="link-ends">
        <CardEnd cardId={sourceId} />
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
        <CardEnd cardId={targetId} />
      </div>
      <div className="link-about">
        <Mark>{isSecret ? 'Secret' : 'Known'}</Mark>
        <PlainTextField
          id={fieldId}
          label={<span className="sr">Description</span>}
          placeholder="Description (shared with prep secrets linked to it)"
          value={description}
          maxLength={LINK_TEXT_LENGTH}
          onCommit={(description) => act('relationship:update', { id, patch: { description } })}
        />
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
          onClick={() => void act('relationship:setStatus', { id, status: 'defunct' })}
        />
      </div>
    </li>
  );
});

function CardEnd({ cardId }: { cardId: string }) {
  const name = useBoard((s) => s.view!.entities[cardId]?.name ?? '?');
  return (
    <Button
      look="link"
      title="Show this card on the board"
      onClick={() => useBoard.setState({ focusEntityId: cardId })}
    >
      {name}
    </Button>
  );
}
