import { edit } from '@renderer/store/edit';
import type { Connection, SecretView } from '@shared/board/secrets';
import type { SecretKind } from '@shared/store/links';
import { useRef, useState } from 'react';
import { linkProblems } from './linkProblems';

interface SecretForm {
  kind: SecretKind;
  connections: readonly Connection[];
}

/**
 * The links of a secret as they are being changed. Every change that is valid is stored at once; one
 * that isn't waits to be mended. Changes from elsewhere take its place.
 */
export function useSecretDraft(secret: SecretView | null, first: SecretKind, prepItemId: string) {
  const stored: SecretForm = {
    kind: secret?.kind ?? first,
    connections: secret?.connections ?? [],
  };
  const [changed, setChanged] = useState<SecretForm | null>(null);
  const [sent, setSent] = useState<SecretForm | null>(null);

  const [seen, setSeen] = useState(stored);
  if (!isSame(seen, stored)) {
    setSeen(stored);
    if (!sent) setChanged(null);
  }

  // The first change of a new secret stores it; the next ones may come before its line knows it.
  const secretId = useRef<string | null>(null);
  secretId.current = secret?.id ?? secretId.current;

  const save = async (form: SecretForm) => {
    setSent(form);
    const id = await edit(`secret of ${prepItemId}`, async ({ act }) => {
      const { kind, connections } = form;
      const input = { id: secretId.current, kind, connections: [...connections], prepItemId };
      const saved = await act('secret:save', input);
      if (saved) secretId.current = saved;
      return saved;
    });
    const unlessNewer = (now: SecretForm | null) => (now === form ? null : now);
    setSent(unlessNewer);
    if (id) setChanged(unlessNewer);
  };

  const form = changed ?? stored;
  const problems = changed ? linkProblems(changed.connections) : [];
  return {
    form,
    /** Why the change can't be stored. */
    problems,
    change: (part: Partial<SecretForm>) => {
      const next = { ...form, ...part };
      setChanged(next);
      if (linkProblems(next.connections).length > 0 || isSame(next, sent ?? stored)) return;
      void save(next);
    },
    revert: () => setChanged(null),
  };
}

const isSame = (a: SecretForm, b: SecretForm) => JSON.stringify(a) === JSON.stringify(b);
