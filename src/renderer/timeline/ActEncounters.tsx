import { Chip, type MenuItem, useMenu } from '@renderer/kit';
import { isBuilt } from '@renderer/store/screens';
import { act as send, useWindow } from '@renderer/store/useWindow';
import type { ActView } from '@shared/timeline/view';

/** The encounters that belong to an act, and the way to plan one for it. */
export function ActEncounters({ act }: { act: ActView }) {
  const cards = useWindow((s) => s.wordLinks?.cards);
  const encounters = cards?.filter((card) => card.encounter) ?? [];
  const isTied = (id: string) => act.cards.some((card) => card.id === id);
  const { openEncounter } = useWindow.getState();
  const tie = (entityId: string, on: boolean) => send('act:mark', { entityId, actId: act.id, on });

  const plan = async () => {
    const name = `${act.title} encounter`.slice(0, 200);
    const id = await send('encounter:create', { name });
    if (!id || (await tie(id, true)) === undefined) return;
    if (isBuilt('encounters')) await openEncounter(id);
  };
  const items = (): MenuItem[] => [
    { label: 'New encounter…', onClick: () => void plan() },
    'separator',
    ...encounters.map(({ id, name }) => ({
      label: name,
      checked: isTied(id),
      onClick: () => void tie(id, !isTied(id)),
    })),
  ];
  const { menu, button } = useMenu('Encounters', items);

  return (
    <div className="field">
      <span className="field-label">Encounters</span>
      <div className="btn-row act-encounters">
        {encounters
          .filter(({ id }) => isTied(id))
          .map(({ id, name }) => (
            <Chip
              key={id}
              colour="var(--type-encounter)"
              name={name}
              onOpen={isBuilt('encounters') ? () => void openEncounter(id) : undefined}
              openTitle="Open in Encounters"
              removeLabel={`Untie ${name} from this act`}
              removeTitle="Untie from this act"
              onRemove={() => void tie(id, false)}
            />
          ))}
        <button
          type="button"
          className="icon-btn"
          aria-label="Tie an encounter or make a new one"
          title="Link an encounter, or create a new one"
          {...button}
        >
          +
        </button>
        {menu}
      </div>
    </div>
  );
}
