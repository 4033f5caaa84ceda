import { PrepSecretPicker } from '@renderer/board/links/PrepSecretPicker';
import { Button, useOnce } from '@renderer/kit';
import { useBoxTools } from '@renderer/kit/boxes/useBoxTools';
import { act, say } from '@renderer/store/useWindow';
import type { PrepKind } from '@shared/store/sessionKinds';
import type { ReactNode } from 'react';
import { SceneSearch } from '../../finder/SceneSearch';
import { BibleLine } from '../lines/BibleLine';
import type { LineProps } from '../lines/lineProps';
import { NpcLine } from '../lines/NpcLine';
import { SceneLine } from '../lines/SceneLine';
import { SecretLine } from '../lines/SecretLine';
import { ThreadLine } from '../lines/ThreadLine';
import { addLine, startLine } from '../openLine';
import { usePrep } from '../prepContext';
import { isFilled, PREP_SECTIONS, type PrepSection, usePrepSectionOrder } from '../prepSections';
import { AddScene } from './AddScene';
import { Opening } from './Opening';
import { PopOut } from './PopOut';
import { Recap } from './Recap';

/** One of the page's sections: its heading, its lines and the way to add one. */
export function SheetSection({ section }: { section: PrepSection }) {
  const { prep, view, isAlone } = usePrep();
  const { name, hint } = PREP_SECTIONS[section];
  const number = usePrepSectionOrder().indexOf(section) + 1;
  const { box, tools } = useBoxTools(name);
  const isEmpty = !isFilled(section, prep);
  return (
    <section {...box} aria-labelledby={`prep-${section}`} className="prep-section">
      <header className="prep-section-head pointable" title={isEmpty ? undefined : hint}>
        <h2 id={`prep-${section}`}>
          <span>{number}</span>
          {name}
        </h2>
        {tools}
        {!isAlone && <PopOut part={section} />}
        <AddToSection section={section} />
      </header>
      {isEmpty && <p className="hint">{hint}</p>}
      <Content section={section} />
      {section === 'scene' && <SceneSearch prep={prep} />}
      {section === 'thread' && view.sheets.some(({ number }) => number < prep.number) && (
        <BringThreads />
      )}
    </section>
  );
}

function AddToSection({ section }: { section: PrepSection }) {
  const { prep, view } = usePrep();
  const add = (kind: PrepKind, label: string) => (
    <button type="button" className="prep-add" onClick={() => void addLine(prep.id, kind)}>
      {label}
    </button>
  );
  switch (section) {
    case 'scene':
      return <AddScene />;
    case 'discovery':
      return <PrepSecretPicker prepId={prep.id} secrets={view.secrets} startLine={startLine} />;
    case 'npc':
      return add('npc', '+ NPC');
    case 'thread':
      return add('thread', '+ Thread');
    case 'bible':
      return add('bible', '+ Line');
    default:
      return null;
  }
}

function BringThreads() {
  const { id } = usePrep().prep;
  const [bring] = useOnce(async () => {
    const count = await act('prep:bringThreads', { prepId: id });
    if (count === 0) say('Nothing new to bring in from last session.');
  });
  return (
    <Button
      look="link"
      className="bring-threads"
      title="Copies last session’s “what the players seem to want next” and its threads not ticked off"
      onClick={() => void bring()}
    >
      Bring in from last session
    </Button>
  );
}

function Content({ section }: { section: PrepSection }) {
  const { items } = usePrep().prep;
  if (section === 'opening') return <Opening />;
  if (section === 'recap') return <Recap />;
  const lines = items.filter(({ kind }) => kind === section);
  if (lines.length === 0) return null;
  return (
    <ol className={section === 'npc' ? 'prep-people' : 'prep-lines'}>
      {lines.map((line, at) => LINES[section]({ line, at, count: lines.length }))}
    </ol>
  );
}

const LINES: Record<Exclude<PrepSection, 'opening' | 'recap'>, (line: LineProps) => ReactNode> = {
  scene: (props) => <SceneLine key={props.line.id} {...props} />,
  discovery: (props) => <SecretLine key={props.line.id} {...props} />,
  npc: (props) => <NpcLine key={props.line.id} {...props} />,
  thread: (props) => <ThreadLine key={props.line.id} {...props} />,
  bible: (props) => <BibleLine key={props.line.id} {...props} />,
};
