import {
  askNewFolder,
  Button,
  FolderTree,
  IconButton,
  InlineField,
  SideMenu,
  useMenu,
} from '@renderer/kit';
import { useJobs, waitingJob } from '@renderer/store/jobs';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { readPref, writePref } from '@renderer/store/preferences/storage';
import { act, useWindow } from '@renderer/store/useWindow';
import type { EncountersView, EncounterView } from '@shared/combat/encounters';
import { FolderPlus } from 'lucide-react';
import { type CSSProperties, type ReactNode, useState } from 'react';
import { BattleMapPanel } from './BattleMapPanel';
import { EncounterBuilder } from './builder/EncounterBuilder';
import { useBuild } from './builder/useBuild';
import { EncounterFold } from './EncounterFold';
import { encounterMenu, newEncounter } from './encounterActions';
import { encounterTree, groupByPlace } from './encounterTree';

interface EncounterListProps {
  view: EncountersView;
  shown: EncounterView | undefined;
  style: CSSProperties;
  grip: ReactNode;
}

/** The planned encounters, in folders or by place. */
export function EncounterList({ view, shown, style, grip }: EncounterListProps) {
  const { encounters, folders } = view;
  const [isByPlace, setByPlace] = useGrouping();
  const build = useBuild();
  const { openEncounter } = useWindow.getState();
  const open = (id: string) => void openEncounter(id);
  const plan = (folder = '') => void newEncounter(`Encounter ${encounters.length + 1}`, folder);
  const { menu, button } = useMenu('Show the encounters', () => [
    { label: 'Folders', checked: !isByPlace, onClick: () => setByPlace(false) },
    { label: 'Places', checked: isByPlace, onClick: () => setByPlace(true) },
  ]);
  return (
    <SideMenu label="Planned encounters" className="plans" style={style} grip={grip}>
      <Button onClick={() => plan()}>+ New encounter</Button>
      <div className="plans-head">
        <span className="caps">Planned · {encounters.length}</span>
        <Button look="bar" title="Show the encounters in folders or by place" {...button}>
          {isByPlace ? 'Places' : 'Folders'} ▾
        </Button>
        {menu}
        {!isByPlace && (
          <IconButton
            look="bar"
            icon={FolderPlus}
            label="New folder"
            onClick={() => askNewFolder('encounter')}
          />
        )}
      </div>
      {(encounters.length > 0 || folders.folders.length > 0) && (
        <FolderTree
          {...encounterTree}
          folders={folders}
          items={encounters}
          groups={isByPlace ? groupByPlace(encounters) : undefined}
          currentId={shown?.id}
          onOpen={({ id }) => open(id)}
          itemMenu={(encounter) => encounterMenu(encounter, view, open)}
          newItem={plan}
        />
      )}
      {encounters.length > 1 && !isByPlace && !phoneLayout && (
        <p className="hint">
          Drag onto a folder or between rows to arrange; Shift or Ctrl-click picks several.
          Right-click for more.
        </p>
      )}
      {view.encounters.length > 0 && (
        <EncounterFold title="Suggest a new encounter" isOpen={isDraftWaiting()}>
          <EncounterBuilder build={build} view={view} />
        </EncounterFold>
      )}
      {shown && <BattleMapPanel key={shown.id} encounter={shown} battleMaps={view.battleMaps} />}
      <HouseRules text={view.houseRules} />
    </SideMenu>
  );
}

/** What an AI service put together is seen at once. */
const isDraftWaiting = () => waitingJob(useJobs.getState(), 'ai:draftEncounter') !== undefined;

const GROUP_KEY = 'cv-enc-group';

function useGrouping() {
  const [isByPlace, setByPlace] = useState(() => readPref(GROUP_KEY) === 'place');
  const choose = (next: boolean) => {
    setByPlace(next);
    writePref(GROUP_KEY, next ? 'place' : 'folder');
  };
  return [isByPlace, choose] as const;
}

function HouseRules({ text }: { text: string }) {
  return (
    <EncounterFold title="House rules" isOpen={text !== ''}>
      <InlineField
        id="house-rules"
        label="What holds at your table"
        multiline
        rows={5}
        maxLength={20_000}
        placeholder="Flanking gives advantage, a natural 20 always succeeds on a check, minions die in one hit…"
        value={text}
        onCommit={(text) => act('encounter:houseRules', { text })}
      />
    </EncounterFold>
  );
}
