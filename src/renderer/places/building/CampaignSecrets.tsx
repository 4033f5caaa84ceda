import type { MenuItem } from '@renderer/kit';
import { StoredFold } from '@renderer/kit/panels/StoredFold';
import { act, useWindow } from '@renderer/store/useWindow';
import { shortened } from '@shared/basics/shortened';
import { byScore } from '@shared/places/building';
import type { SecretPool } from '@shared/places/buildingRequests';
import { FromHistory } from './FromHistory';
import { useBuilding, withoutRemoved } from './openBuilding';
import { SecretRow } from './SecretRow';
import { type TakeSecrets, useSecretDrop } from './secretDrag';

const BRING = 'Move to “In this building”';

interface CampaignSecretsProps extends TakeSecrets {
  pool?: SecretPool;
  /** Why there is no pool. */
  failure?: string;
}

/** What is whispered in the rest of the campaign. */
export function CampaignSecrets({ pool, failure, onTake, onClue }: CampaignSecretsProps) {
  const { card } = useBuilding();
  const drop = useSecretDrop(({ from, id }) => {
    if (from === 'mine') void act('building:moveSecret', { secretId: id, from: card.id, to: null });
  });
  return (
    <StoredFold
      {...drop}
      title="All campaign secrets"
      of="BUILDING"
      brief={pool ? countOf(pool) : failure ? '!' : ''}
    >
      {failure && <p className="problem">{failure}</p>}
      {!pool && !failure && <p className="hint">Loading…</p>}
      {pool && <Pool pool={pool} onTake={onTake} onClue={onClue} />}
    </StoredFold>
  );
}

const elsewhereOf = ({ elsewhere }: SecretPool) =>
  elsewhere.filter(({ secret }) => !secret.removed);

const countOf = (pool: SecretPool): number =>
  withoutRemoved(pool.own).length + pool.clueCards.length + elsewhereOf(pool).length;

function Pool({ pool, onTake, onClue }: TakeSecrets & { pool: SecretPool }) {
  const { building } = useBuilding();
  const { openSheet } = useWindow.getState();
  const remove = (secretId: string, removed: boolean) =>
    act('building:removeCampaignSecret', { secretId, removed });
  const taken = new Set(withoutRemoved(building.secrets).map(({ cardId }) => cardId));
  const open = (label: string, id: string): MenuItem => ({
    label,
    onClick: () => void openSheet(id),
  });
  return (
    <>
      <ul>
        {withoutRemoved(pool.own)
          .sort(byScore)
          .map(({ id, kind, text, score, cardId }) => (
            <SecretRow
              key={id}
              drag={{ from: 'own', id }}
              kind={kind}
              text={text}
              about={`Campaign · ${score}`}
              hasCard={!!cardId}
              menu={() => [
                { label: BRING, onClick: () => void onTake(null, id) },
                'separator',
                { label: 'Move to History', danger: true, onClick: () => void remove(id, true) },
              ]}
            />
          ))}
        {pool.clueCards
          .filter(({ id }) => !taken.has(id))
          .map(({ id, name, text }) => (
            <SecretRow
              key={id}
              drag={{ from: 'card', id }}
              kind="clue"
              text={name}
              about={text ? `◆ Clue card · ${shortened(text, 80)}` : '◆ Clue card'}
              hasCard
              menu={() => [{ label: BRING, onClick: () => void onClue(id) }, open('Open card', id)]}
            />
          ))}
        {elsewhereOf(pool).map(({ buildingId, buildingName, secret }) => (
          <SecretRow
            key={`${buildingId} ${secret.id}`}
            drag={{ from: 'else', id: secret.id, buildingId }}
            kind={secret.kind}
            text={secret.text}
            about={`${buildingName} · ${secret.score}`}
            hasCard={!!secret.cardId}
            menu={() => [
              { label: BRING, onClick: () => void onTake(buildingId, secret.id) },
              open(`Open ${buildingName}`, buildingId),
            ]}
          />
        ))}
      </ul>
      <FromHistory
        items={pool.own}
        name={({ text }) => shortened(text, 60)}
        onRestore={(id) => remove(id, false)}
      />
    </>
  );
}
