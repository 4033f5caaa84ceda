import { Dialog, PickList } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { LINK_KIND_LABELS, LINK_KINDS } from '@shared/board/linkLabels';
import type { SecretView } from '@shared/board/secrets';
import type { SecretKind } from '@shared/store/links';
import { useMemo, useState } from 'react';

const EXISTING = 'existing';

interface PrepSecretPickerProps {
  prepId: string;
  /** Every secret, clue and connection there is. */
  secrets: readonly SecretView[];
  /** Adds the line that is to be filled now. */
  startLine: (add: () => Promise<string | undefined>) => Promise<void>;
}

/** Adds a line to a prep sheet: for a new secret, clue or link, or for one that is there. */
export function PrepSecretPicker({ prepId, secrets, startLine }: PrepSecretPickerProps) {
  const [isPicking, setPicking] = useState(false);

  const addNew = (kind: SecretKind) => startLine(() => act('prepItem:addSecret', { prepId, kind }));
  const addExisting = (secretId: string) => {
    setPicking(false);
    const { text: body } = secrets.find(({ id }) => id === secretId)!;
    void act('prepItem:add', { prepId, kind: 'discovery', fields: { secretId, body } });
  };
  return (
    <>
      <select
        className="select is-short"
        aria-label="Add new"
        value=""
        onChange={({ target }) =>
          target.value === EXISTING ? setPicking(true) : void addNew(target.value as SecretKind)
        }
      >
        <option value="" hidden>
          Add new…
        </option>
        {LINK_KINDS.map((kind) => (
          <option key={kind} value={kind}>
            {LINK_KIND_LABELS[kind]}
          </option>
        ))}
        <option value={EXISTING}>Select existing…</option>
      </select>
      {isPicking && (
        <ExistingSecretDialog
          secrets={secrets}
          onPick={addExisting}
          onClose={() => setPicking(false)}
        />
      )}
    </>
  );
}

interface ExistingSecretDialogProps {
  secrets: readonly SecretView[];
  onPick: (secretId: string) => void;
  onClose: () => void;
}

function ExistingSecretDialog({ secrets, onPick, onClose }: ExistingSecretDialogProps) {
  const groups = useMemo(
    () =>
      LINK_KINDS.map((kind) => ({
        title: `${LINK_KIND_LABELS[kind]}s`,
        isCounted: true,
        items: secrets
          .filter((secret) => secret.kind === kind)
          .map(({ id, text, label, connections }) => ({
            value: id,
            label: text || label,
            hint: text && connections.length > 0 ? label : undefined,
            words: `${label} ${text}`,
          })),
      })),
    [secrets],
  );
  return (
    <Dialog
      open
      wide
      title="Select an existing link, secret or clue"
      kind="secret-picker"
      onClose={onClose}
    >
      <PickList
        label="Search links, secrets and clues"
        groups={groups}
        onPick={onPick}
        none="Nothing matches."
      />
    </Dialog>
  );
}
