import { ScreenFrame, ScreenHeader } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { useLayoutEffect, useState } from 'react';
import { TimelineDayList } from './TimelineDayList';
import { TimelineLanes } from './TimelineLanes';
import { useBoxWidth } from './useBoxWidth';

export function TimelineScreen() {
  return (
    <ScreenFrame>
      <Timeline />
    </ScreenFrame>
  );
}

/** The timeline in a window of the desk. */
export function TimelineInWindow() {
  return <Timeline embedded />;
}

/** Narrower than this, a screen is a phone's: the days stand below each other. */
const LEAST_FOR_LANES = 480;

function Timeline({ embedded = false }: { embedded?: boolean }) {
  const view = useAnswer('timeline:view');
  const { box, width } = useBoxWidth();
  const focus = useFocus();

  const content = () => {
    if (!view) {
      return (
        <>
          {!embedded && <ScreenHeader title="Timeline" />}
          <p className="tl-loading">Unrolling the timeline…</p>
        </>
      );
    }
    if (!embedded && width < LEAST_FOR_LANES) {
      return <TimelineDayList key={focus.times} view={view} focusId={focus.id} />;
    }
    return (
      <TimelineLanes
        key={focus.times}
        view={view}
        focusId={focus.id}
        embedded={embedded}
        width={width}
      />
    );
  };
  return (
    <div ref={box} className="timeline on-table">
      {width > 0 && content()}
    </div>
  );
}

/** The storyline that another screen wanted to be seen here. Each time, the timeline opens anew for it. */
function useFocus() {
  const [focus, setFocus] = useState<{ id: string | null; times: number }>({ id: null, times: 0 });
  // Runs whenever the screen is shown.
  useLayoutEffect(() => {
    const { timelineFocus: id } = useWindow.getState();
    if (!id) return;
    setFocus(({ times }) => ({ id, times: times + 1 }));
    useWindow.setState({ timelineFocus: null });
  }, []);
  return focus;
}
