import { SecretEditor } from '@renderer/board/links/SecretEditor';
import { Button, InlineField } from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import { LINK_KIND_LABELS } from '@shared/board/linkLabels';
import { useIsOpen } from '../openLine';
import { usePrep } from '../prepContext';
import { changeLine, type LineProps } from './lineProps';
import { PrepLine } from './PrepLine';

/** A secret, clue or link, whose text its card and other sheets share. */
export function SecretLine(props: LineProps) {
  const { id, title, body, secretId, entityId, entityName } = props.line;
  const isOpen = useIsOpen(id);
  const secret = usePrep().view.secrets.find((one) => one.id === secretId) ?? null;
  const cards = useWindow((s) => s.wordLinks?.cards) ?? [];
  const kind = secret?.kind ?? 'secret';
  const { openSheet } = useWindow.getState();
  return (
    <PrepLine
      {...props}
      tick={{ word: 'Revealed', set: (done) => void act('prepItem:done', { id, done }) }}
    >
      {(title || isOpen) && (
        <InlineField
          id={`${id}-title`}
          className="reads line-name is-optional"
          label="Short name (optional)"
          maxLength={300}
          placeholder="Short name (optional)"
          value={title}
          onCommit={(title) => changeLine(id, { title })}
        />
      )}
      {(body || !title || isOpen) && (
        <InlineField
          id={`${id}-body`}
          className={title ? 'reads line-more' : 'reads'}
          label={`${LINK_KIND_LABELS[kind]} ${props.at + 1}`}
          multiline
          rows={1}
          maxLength={10_000}
          placeholder="The harbourmaster was paid to keep quiet."
          value={body}
          onCommit={(body) => changeLine(id, { body })}
        />
      )}
      {isOpen && !secretId && entityId && (
        <p className="hint">
          Shares its text with the Clue card{' '}
          <Button look="link" onClick={() => void openSheet(entityId)}>
            {entityName ?? 'a card'}
          </Button>{' '}
          <Button
            look="link"
            title="This line keeps its text; the card keeps its description"
            onClick={() => void changeLine(id, { entityId: null })}
          >
            Untie
          </Button>
        </p>
      )}
      {isOpen && <SecretEditor secret={secret} kind={kind} cards={cards} prepItemId={id} />}
    </PrepLine>
  );
}
