import { Button, Dialog, DialogFoot } from '@renderer/kit';
import { LINK_KIND_LABELS } from '@shared/board/linkLabels';
import type { SecretView } from '@shared/board/secrets';
import { SecretKind } from '@shared/store/links';
import { useRef, useState } from 'react';
import type { LinkableCard } from './CardChip';
import { LinksField } from './LinksField';
import { useHeldInPlace } from './useHeldInPlace';
import { useSecretDraft } from './useSecretDraft';

interface SecretEditorProps {
  /** What the line on the prep sheet is about; null until something of it is stored. */
  secret: SecretView | null;
  /** The kind of a new one. */
  kind: SecretKind;
  cards: readonly LinkableCard[];
  /** The line on the prep sheet, whose text it shares. */
  prepItemId: string;
}

/**
 * Edits the links of a secret, a clue or a connection where it stands on a prep sheet. What is valid
 * is stored at once. What isn't keeps the game master here until it is mended or given up.
 */
export function SecretEditor({ secret, kind, cards, prepItemId }: SecretEditorProps) {
  const { form, problems, change, revert } = useSecretDraft(secret, kind, prepItemId);
  const home = useRef<HTMLDivElement>(null);
  const [isAsking, setAsking] = useState(false);
  const isHeld = problems.length > 0;
  useHeldInPlace(home, isHeld, () => setAsking(true));
  const close = () => setAsking(false);
  return (
    <div ref={home} className={isHeld ? 'secret-editor is-held' : 'secret-editor'}>
      <LinksField
        links={form.connections}
        cards={cards}
        onChange={(connections) => change({ connections })}
      >
        <select
          className="select is-short"
          aria-label="Secret, clue or link"
          value={form.kind}
          onChange={({ target }) => change({ kind: target.value as SecretKind })}
        >
          {SecretKind.options.map((kind) => (
            <option key={kind} value={kind}>
              {LINK_KIND_LABELS[kind]}
              {kind === 'connection' && ' (known)'}
            </option>
          ))}
        </select>
      </LinksField>
      {isAsking && (
        <Dialog open title="This link is not valid" kind="ask-box" onClose={close}>
          <p>{problems.join(' ')}</p>
          <DialogFoot>
            <Button
              look="danger"
              onClick={() => {
                close();
                revert();
              }}
            >
              Do not save changes
            </Button>
            <Button look="main" autoFocus onClick={close}>
              Update now
            </Button>
          </DialogFoot>
        </Dialog>
      )}
    </div>
  );
}
