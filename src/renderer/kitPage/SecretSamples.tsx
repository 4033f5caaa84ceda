import { PrepSecretPicker } from '@renderer/board/links/PrepSecretPicker';
import { SecretEditor } from '@renderer/board/links/SecretEditor';
import { windowStore } from '@renderer/store/stores';
import { useWindow } from '@renderer/store/useWindow';
import type { SecretInput } from '@shared/board/linkRequests';
import type { SecretView } from '@shared/board/secrets';
import { Section } from './Section';

const useSecret = windowStore<{ secret: SecretView }>(() => ({
  secret: {
    id: 'bells',
    kind: 'clue',
    text: 'The ninth bell is rung from below.',
    label: 'Oriel knows Dunstan Pell',
    connections: [{ id: 'first', sourceId: 'Oriel', type: 'KNOWS', targetId: 'Dunstan Pell' }],
  },
}));

/** Stands in for the core. */
export function saveSampleSecret({ kind, connections }: SecretInput): string {
  const { secret } = useSecret.getState();
  const stored = connections.map((link, at) => ({ ...link, id: link.id ?? `new ${at}` }));
  useSecret.setState({ secret: { ...secret, kind, connections: stored } });
  return secret.id;
}

/** How a prep sheet shows the secrets of its session. */
export function SecretSamples({ skin }: { skin: string }) {
  const { secret } = useSecret();
  const cards = useWindow((s) => s.wordLinks!.cards);
  return (
    <Section name="Secrets on a prep sheet">
      <SecretEditor secret={secret} kind="secret" cards={cards} prepItemId={`${skin}-line`} />
      <p className="w-more">
        <PrepSecretPicker
          prepId={`${skin}-sheet`}
          secrets={[secret]}
          startLine={async (add) => void (await add())}
        />
      </p>
    </Section>
  );
}
