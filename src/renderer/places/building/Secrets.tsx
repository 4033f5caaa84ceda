import { GroupedPicker, type PickGroup } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { useAnswerOrFailure } from '@renderer/store/useAnswer';
import { act } from '@renderer/store/useWindow';
import { shortened } from '@shared/basics/shortened';
import {
  type BuildingSecret,
  type BuildingSecretKind,
  byScore,
  clueText,
  newItemId,
  SECRET_KIND_LABELS,
  SECRET_SCORES,
} from '@shared/places/building';
import type { SecretPool } from '@shared/places/buildingRequests';
import { useState } from 'react';
import { CampaignSecrets } from './CampaignSecrets';
import { HouseSecrets } from './HouseSecrets';
import { HouseSection } from './HouseSection';
import { useBuilding, useBuildingList, withoutRemoved } from './openBuilding';
import type { TakeSecrets } from './secretDrag';

/** A clue that somebody made a card of is harder to come by than gossip. */
const CARD_SCORE = 15;

/** What can be learned here, and what could be brought here from the rest of the campaign. */
export function Secrets() {
  const { card, building, fieldId } = useBuilding();
  const { answer: pool, failure } = useAnswerOrFailure('building:secretPool', {
    buildingId: card.id,
  });
  const [edited, edit] = useState<string | null>(null);
  const { add } = useBuildingList('secrets');

  const take = (from: string | null, secretId: string) =>
    act('building:moveSecret', { secretId, from, to: card.id });
  const takeClue = async (cardId: string) => {
    const clue = pool?.clueCards.find(({ id }) => id === cardId);
    if (clue) await add(clueOf(clue));
  };
  const addNew = (kind: BuildingSecretKind) =>
    typeIntoNew(async () => {
      const id = newItemId();
      const text = `New ${SECRET_KIND_LABELS[kind].toLowerCase()}`;
      const stored = await add({ id, kind, score: SECRET_SCORES[kind], text });
      if (stored === undefined) return undefined;
      edit(id);
      return fieldId(`secret-${id}`);
    });
  return (
    <HouseSection
      title="Secrets & clues"
      brief={withoutRemoved(building.secrets).length}
      action={<AddSecret pool={pool} onNew={addNew} onClue={takeClue} onTake={take} />}
    >
      <HouseSecrets edited={edited} onEdit={edit} onTake={take} onClue={takeClue} />
      <CampaignSecrets pool={pool} failure={failure} onTake={take} onClue={takeClue} />
    </HouseSection>
  );
}

const clueOf = ({ id, name, text }: SecretPool['clueCards'][number]): BuildingSecret => ({
  id: newItemId(),
  kind: 'clue',
  score: CARD_SCORE,
  text: clueText(name, text),
  cardId: id,
});

interface AddSecretProps extends TakeSecrets {
  pool?: SecretPool;
  onNew: (kind: BuildingSecretKind) => Promise<unknown>;
}

function AddSecret({ pool, onNew, onClue, onTake }: AddSecretProps) {
  const { fieldId } = useBuilding();
  const choices = new Map<string, () => Promise<unknown>>();
  const item = (label: string, onPick: () => Promise<unknown>, words?: string) => {
    const value = String(choices.size);
    choices.set(value, onPick);
    return { value, label, words };
  };
  const groups: PickGroup[] = [
    {
      items: (['secret', 'clue', 'rumour'] as const).map((kind) =>
        item(`New ${kind}`, () => onNew(kind)),
      ),
    },
    {
      title: 'From a Clue card on the board',
      items: (pool?.clueCards ?? []).map(({ id, name }) => item(name, () => onClue(id))),
    },
    {
      title: 'From All campaign secrets',
      items: [
        ...withoutRemoved(pool?.own ?? [])
          .sort(byScore)
          .map(({ id, text }) => item(shortened(text, 70), () => onTake(null, id), text)),
        ...(pool?.elsewhere ?? [])
          .filter(({ secret }) => !secret.removed)
          .map(({ buildingId, buildingName, secret: { id, text } }) =>
            item(
              `${shortened(text, 60)} (${buildingName})`,
              () => onTake(buildingId, id),
              `${text} ${buildingName}`,
            ),
          ),
      ],
    },
  ];
  return (
    <GroupedPicker
      id={fieldId('add-secret')}
      button="+ Add"
      label="Search secrets and clues"
      groups={groups}
      onPick={(value) => void choices.get(value)!()}
    />
  );
}
