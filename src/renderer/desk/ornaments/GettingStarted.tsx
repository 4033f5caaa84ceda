import { Button } from '@renderer/kit';
import { openNotesImport } from '@renderer/notes/import/openImport';
import { guidePlace } from '@renderer/places/guidePlace';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, useWindow } from '@renderer/store/useWindow';

interface Step {
  title: string;
  hint: string;
  isDone?: boolean;
  go: () => Promise<void>;
}

/** What to do first in a new campaign, beside its desk, until the game master hides it. */
export function GettingStarted() {
  const hasMap = useAnswer('desk:view')?.map != null;
  const hasCards = useWindow((s) => s.wordLinks?.cards.some(({ type }) => type !== 'PC') ?? false);
  const hasPrep = (useAnswer('prep:sheets')?.sheets.length ?? 0) > 0;
  const { goTo } = useWindow.getState();
  const steps: Step[] = [
    {
      title: 'Add a map of your world',
      hint: 'Import one, make one here or have the AI draw it',
      isDone: hasMap,
      go: () => guidePlace.goTo({ step: 'map', isFurther: false }),
    },
    {
      title: 'Mark its regions',
      hint: 'Kingdoms, forests, cities: each becomes a card',
      go: () => guidePlace.goTo({ step: 'regions', isFurther: false }),
    },
    {
      title: 'Bring in your notes',
      hint: 'The AI turns them into cards, links and dates for you to check',
      go: openNotesImport,
    },
    {
      title: 'Make cards and link them',
      hint: 'On the Board: people, places, secrets and the links between them',
      isDone: hasCards,
      go: () => goTo('board'),
    },
    {
      title: 'Plan the first session',
      hint: 'Session Tracker shows it here on the desk',
      isDone: hasPrep,
      go: () => goTo('prep'),
    },
  ];
  return (
    <aside className="getting-started on-paper" aria-label="Getting started">
      <h2>Getting started</h2>
      <ol>
        {steps.map((step, at) => (
          <li key={step.title} data-done={step.isDone || undefined}>
            <b>{step.isDone ? '✓' : at + 1}</b>
            <Button look="link" onClick={() => void step.go()}>
              {step.title}
            </Button>
            <p>{step.hint}</p>
          </li>
        ))}
      </ol>
      <Button
        title="Hide these tips (Setup › Getting started opens the guide again)"
        onClick={() => void hideTips()}
      >
        Hide tips
      </Button>
    </aside>
  );
}

const hideTips = () => act('guide:finish');
