import { Button, type MenuItem } from '@renderer/kit';
import { StoredFold } from '@renderer/kit/panels/StoredFold';
import { act, useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { shortened } from '@shared/basics/shortened';
import {
  type BuildingSecret,
  byScore,
  SECRET_KIND_LABELS,
  withinScore,
} from '@shared/places/building';
import { FromHistory } from './FromHistory';
import { useBuilding, useBuildingList, useRoll, withoutRemoved } from './openBuilding';
import { SecretForm } from './SecretLine';
import { SecretRow } from './SecretRow';
import { type TakeSecrets, useSecretDrop } from './secretDrag';

interface HouseSecretsProps extends TakeSecrets {
  edited: string | null;
  onEdit: (id: string | null) => void;
}

/** Everything that can be learned in this building, lowest roll first. */
export function HouseSecrets({ edited, onEdit, onTake, onClue }: HouseSecretsProps) {
  const { building, card, fieldId } = useBuilding();
  const { all, set } = useBuildingList('secrets');
  const roll = useRoll();
  const drop = useSecretDrop((secret) => {
    if (secret.from === 'own') void onTake(null, secret.id);
    else if (secret.from === 'else') void onTake(secret.buildingId, secret.id);
    else if (secret.from === 'card') void onClue(secret.id);
  });
  const secrets = withoutRemoved(all).sort(byScore);
  const open = secrets.filter((secret) => withinScore(secret, roll)).length;

  const about = (secret: BuildingSecret) =>
    [
      (secret.patronId && findById(withoutRemoved(building.patrons), secret.patronId)?.name) ||
        'No patron',
      secret.cardId && `◆ ${SECRET_KIND_LABELS[secret.kind]} card`,
      withinScore(secret, roll) ? 'revealed' : 'hidden',
      secret.score,
    ]
      .filter(Boolean)
      .join(' · ');
  const menuOf = ({ id, patronId, cardId }: BuildingSecret): MenuItem[] => {
    const give = (patronId: string | undefined) => () => void set(id, { patronId });
    return [
      {
        label: 'Move to “All campaign secrets”',
        onClick: () => void act('building:moveSecret', { secretId: id, from: card.id, to: null }),
      },
      {
        label: 'Give to a patron',
        items: [
          { label: 'No one', checked: !patronId, onClick: give(undefined) },
          ...withoutRemoved(building.patrons).map((patron) => ({
            label: patron.name,
            checked: patron.id === patronId,
            onClick: give(patron.id),
          })),
        ],
      },
      {
        label: 'Open card',
        hidden: !cardId,
        onClick: () => void useWindow.getState().openSheet(cardId!),
      },
      'separator',
      { label: 'Edit', onClick: () => onEdit(id) },
      { label: 'Move to History', danger: true, onClick: () => void set(id, { removed: true }) },
    ];
  };
  return (
    <StoredFold
      {...drop}
      title="In this building"
      of="BUILDING"
      isForced={edited !== null}
      brief={open > 0 ? `${secrets.length}, ${open} of them open` : secrets.length}
    >
      {secrets.length === 0 && <p className="hint">None yet. Add one, or give patrons secrets.</p>}
      <ul>
        {secrets.map((secret) =>
          secret.id === edited ? (
            <li key={secret.id} className="secret-edited">
              <ul>
                <SecretForm
                  fieldId={fieldId(`secret-${secret.id}`)}
                  secret={secret}
                  onChange={(patch) => set(secret.id, patch)}
                />
              </ul>
              <Button onClick={() => onEdit(null)}>Done</Button>
            </li>
          ) : (
            <SecretRow
              key={secret.id}
              drag={{ from: 'mine', id: secret.id }}
              kind={secret.kind}
              text={secret.text}
              about={about(secret)}
              hasCard={!!secret.cardId}
              menu={() => menuOf(secret)}
            />
          ),
        )}
      </ul>
      <FromHistory
        items={all}
        name={({ text }) => shortened(text, 60)}
        onRestore={(id) => set(id, { removed: false })}
      />
    </StoredFold>
  );
}
