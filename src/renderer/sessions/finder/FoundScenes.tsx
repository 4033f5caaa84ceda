import { CheckBox, ContextMenu, type MenuItem } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { compareNames } from '@shared/basics/byName';
import { addToGroup } from '@shared/basics/groupBy';
import type { PrepView, SceneListEntry } from '@shared/sessions/prep';
import { useState } from 'react';
import { prepTitle } from '../prep/sheets';
import { archiveItem, playedLabel, takeScene } from './scenes';

interface FoundScenesProps {
  scenes: readonly SceneListEntry[];
  isSearch: boolean;
  prep: PrepView | null;
  onOpen: (prepNumber: number) => void;
}

type Grouping = 'sheet' | 'place' | 'people' | 'played';

const GROUPINGS: Record<Grouping, { label: string; of: (scene: SceneListEntry) => string[] }> = {
  sheet: { label: 'Session Prep', of: (one) => [prepTitle(one.prepNumber, one.prepTitle)] },
  place: { label: 'Location', of: (one) => [one.locationName ?? 'No location'] },
  people: {
    label: 'Characters',
    of: ({ people }) => (people.length > 0 ? people : ['No characters']),
  },
  played: { label: 'Played', of: ({ done }) => [done ? 'Played' : 'Unplayed'] },
};

/** More rows help nobody, and would slow down typing. */
const MOST_ROWS = 150;

export function FoundScenes({ scenes, isSearch, prep, onOpen }: FoundScenesProps) {
  const [grouping, setGrouping] = useState<Grouping>('sheet');
  const [hasArchived, setHasArchived] = useState(false);
  const [menu, setMenu] = useState<{ x: number; y: number; scene: SceneListEntry } | null>(null);
  const shown = scenes.filter(({ archived }) => !archived || hasArchived || isSearch);
  const groups = groupScenes(shown, grouping);
  let room = MOST_ROWS;
  return (
    <>
      <div className="scene-options">
        <label>
          Group by{' '}
          <select
            className="select is-short"
            value={grouping}
            onChange={({ target }) => setGrouping(target.value as Grouping)}
          >
            {Object.entries(GROUPINGS).map(([key, { label }]) => (
              <option key={key} value={key}>
                {label}
              </option>
            ))}
          </select>
        </label>
        <CheckBox checked={hasArchived} onChange={setHasArchived}>
          Show archived
        </CheckBox>
      </div>
      {shown.length === 0 && (
        <p className="hint">
          {scenes.length > 0 || isSearch
            ? 'No scenes found.'
            : 'No scenes yet. Add them on a Session Prep sheet.'}
        </p>
      )}
      {groups.map(([title, of]) => {
        const rows = of.slice(0, room);
        room -= rows.length;
        if (rows.length === 0) return null;
        return (
          <section key={title} className="scene-group" aria-label={title}>
            <h3>{title}</h3>
            <ul>
              {rows.map((scene) => (
                <li key={scene.id}>
                  <button
                    type="button"
                    onClick={() => onOpen(scene.prepNumber)}
                    onContextMenu={(event) => {
                      event.preventDefault();
                      setMenu({ x: event.clientX, y: event.clientY, scene });
                    }}
                  >
                    {scene.name} {scene.archived && <i className="tag">Archived</i>}
                    <small>{aboutScene(scene, grouping)}</small>
                  </button>
                </li>
              ))}
            </ul>
          </section>
        );
      })}
      {room === 0 && <p className="hint">There are more. Type a word of the one you want.</p>}
      {menu && (
        <ContextMenu
          x={menu.x}
          y={menu.y}
          items={sceneMenu(menu.scene, prep, onOpen)}
          onClose={() => setMenu(null)}
        />
      )}
    </>
  );
}

function groupScenes(scenes: readonly SceneListEntry[], grouping: Grouping) {
  const groups = new Map<string, SceneListEntry[]>();
  for (const scene of scenes) {
    for (const title of GROUPINGS[grouping].of(scene)) addToGroup(groups, title, scene);
  }
  // The sheets are in the order of their numbers.
  return grouping === 'sheet' ? [...groups] : [...groups].sort(([a], [b]) => compareNames(a, b));
}

function aboutScene(scene: SceneListEntry, grouping: Grouping): string {
  const sheet = grouping !== 'sheet' && `Session Prep ${scene.prepNumber}`;
  const place = grouping !== 'place' && scene.locationName;
  return [sheet, playedLabel(scene) || place].filter(Boolean).join(' · ');
}

function sceneMenu(
  scene: SceneListEntry,
  prep: PrepView | null,
  onOpen: FoundScenesProps['onOpen'],
): MenuItem[] {
  const { id, done, prepId, prepNumber } = scene;
  const isElsewhere = prep !== null && prepId !== prep.id;
  return [
    { label: 'Open', onClick: () => onOpen(prepNumber) },
    {
      label: done
        ? `Use again in Session Prep ${prep?.number}`
        : `Add to Session Prep ${prep?.number}`,
      hint: done ? 'Adds a copy to this plan' : 'Moves it here',
      hidden: !isElsewhere,
      onClick: () => void takeScene(scene, prep!),
    },
    archiveItem(scene),
    'separator',
    {
      label: 'Move to History',
      danger: true,
      onClick: () => void act('prepItem:setStatus', { id, status: 'defunct' }),
    },
  ];
}
