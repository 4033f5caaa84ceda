import { Button, IconButton } from '@renderer/kit';
import { giveFocusBack, whereFocusIs } from '@renderer/kit/layers/openLayers';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { useWindow } from '@renderer/store/useWindow';
import { useWayBack } from '@renderer/store/wayBack';
import { groupBy } from '@shared/basics/groupBy';
import { X } from 'lucide-react';
import { type KeyboardEvent, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { HELP_EVENT } from './openHelp';
import { boldRuns, searchHelp } from './searchHelp';
import { type FoundTopic, HELP_TOPICS } from './topics';

/** The help beside the screen: it stays there while the game master goes on. F1 opens and closes it. */
export function HelpPanel() {
  /** The topic it was opened for, and which time that was; null while it is closed. */
  const [asked, setAsked] = useState<{ topic?: string; time: number } | null>(null);
  const isOpen = asked !== null;

  useEffect(() => {
    const onAsked = (event: Event) =>
      setAsked((before) => ({
        topic: (event as CustomEvent<string | undefined>).detail,
        time: (before?.time ?? 0) + 1,
      }));
    const onKeyDown = (event: globalThis.KeyboardEvent) => {
      if (event.key !== 'F1') return;
      event.preventDefault();
      // The players look at the screen.
      if (useWindow.getState().mode === 'players') return;
      setAsked((asked) => (asked ? null : { time: 0 }));
    };
    window.addEventListener(HELP_EVENT, onAsked);
    document.addEventListener('keydown', onKeyDown);
    return () => {
      window.removeEventListener(HELP_EVENT, onAsked);
      document.removeEventListener('keydown', onKeyDown);
    };
  }, []);

  // The screens make room for it.
  useEffect(() => {
    document.documentElement.toggleAttribute('data-help', isOpen);
  }, [isOpen]);

  return asked && <OpenHelp key={asked.time} topic={asked.topic} onClose={() => setAsked(null)} />;
}

interface OpenHelpProps {
  topic?: string;
  onClose: () => void;
}

function OpenHelp({ topic, onClose }: OpenHelpProps) {
  const [query, setQuery] = useState('');
  const [shownId, setShownId] = useState(topic);
  const shown = HELP_TOPICS.find(({ id }) => id === shownId);
  const found = searchHelp(query);
  const panel = useFocusBack();
  useWayBack('help', onClose);
  const body = useRef<HTMLDivElement>(null);
  // What was pressed to come here is gone. Now the keys scroll the text.
  // biome-ignore lint/correctness/useExhaustiveDependencies: it only tells when
  useLayoutEffect(() => {
    if (!panel.current!.contains(document.activeElement)) body.current!.focus();
  }, [shown]);

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Escape') return;
    event.preventDefault(); // a dialog that is open as well stays
    onClose();
  };
  return (
    <aside ref={panel} className="side help" aria-label="Help" onKeyDown={onKeyDown}>
      <header className="side-head">
        <h2>Help</h2>
        <IconButton icon={X} label="Close" title="Close (F1)" onClick={onClose} />
      </header>
      <div className="help-search">
        <input
          className="input"
          type="text"
          aria-label="Search the help"
          placeholder="Search the help…"
          autoFocus={!phoneLayout}
          value={query}
          onChange={(event) => {
            setQuery(event.target.value);
            setShownId(undefined);
          }}
          onKeyDown={({ key }) => key === 'Enter' && setShownId(found[0]?.id)}
        />
      </div>
      <div ref={body} key={shown?.id} className="side-body" tabIndex={-1}>
        {shown ? (
          <Topic topic={shown} onBack={() => setShownId(undefined)} />
        ) : (
          <TopicList topics={found} onShow={setShownId} />
        )}
      </div>
    </aside>
  );
}

/** When the panel closes, the focus returns to where it was. */
function useFocusBack() {
  const panel = useRef<HTMLElement>(null);
  const [cameFrom] = useState(whereFocusIs);
  useLayoutEffect(() => {
    const element = panel.current!;
    return () => giveFocusBack({ element, cameFrom });
  }, [cameFrom]);
  return panel;
}

interface TopicListProps {
  topics: FoundTopic[];
  onShow: (id: string) => void;
}

function TopicList({ topics, onShow }: TopicListProps) {
  if (topics.length === 0) return <p role="status">Nothing found. Try another word.</p>;
  return [...groupBy(topics, ({ group }) => group)].map(([group, topics]) => (
    <section key={group} aria-label={group}>
      <h3 className="section">{group}</h3>
      <ul>
        {topics.map(({ id, title }) => (
          <li key={id}>
            <button type="button" className="help-topic" onClick={() => onShow(id)}>
              {title}
            </button>
          </li>
        ))}
      </ul>
    </section>
  ));
}

function Topic({ topic, onBack }: { topic: FoundTopic; onBack: () => void }) {
  return (
    <article className="help-text">
      <Button look="link" onClick={onBack}>
        All topics
      </Button>
      <h3>{topic.title}</h3>
      {topic.lines.map((line) => (
        <HelpLine key={line} line={line} />
      ))}
    </article>
  );
}

function HelpLine({ line }: { line: string }) {
  const isBullet = line.startsWith('- ');
  const runs = boldRuns(isBullet ? `• ${line.slice(2)}` : line);
  return (
    <p className={isBullet ? 'is-bullet' : undefined}>
      {runs.map(({ text, isBold }, at) => {
        const Run = isBold ? 'b' : 'span';
        // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a line never change places
        return <Run key={at}>{text}</Run>;
      })}
    </p>
  );
}
