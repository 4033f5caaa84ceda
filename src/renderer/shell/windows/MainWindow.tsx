import { Activity, useEffect, useState } from 'react';
import { StartScreen } from '../start/StartScreen';
import { useBoard, whereaboutsOf } from '../useBoard';
import { PoppedOutNote } from './PoppedOutNote';
import { loadAllScreens, loadScreen, ShownScreen } from './ShownScreen';

export function MainWindow() {
  const isLoaded = useBoard((s) => s.info !== null && s.view !== null);
  const campaign = useBoard((s) => s.info?.globalBoardId);
  const screen = useBoard((s) => s.screen);
  const popped = useBoard((s) => s.popped);
  const [isHere, setHere] = useState(false);
  useEffect(listenToCore, []);
  useEffect(() => {
    void comeBack().then(() => {
      setHere(true);
      loadAllScreens();
    });
  }, []);

  if (!isHere) return null;
  if (!isLoaded) return <StartScreen />;
  return (
    <>
      <KeptBoard key={campaign} isShown={screen === 'board'} isPopped={popped.includes('board')} />
      {popped.includes(screen) ? (
        <PoppedOutNote screen={screen} />
      ) : (
        screen !== 'board' && <ShownScreen screen={screen} />
      )}
    </>
  );
}

/**
 * The board stays behind the other screens with its state and its page as they were. Its effects end
 * while it is hidden, and start anew when it is shown.
 */
function KeptBoard({ isShown, isPopped }: { isShown: boolean; isPopped: boolean }) {
  const [isKept, setKept] = useState(false);
  const shouldKeep = !isPopped && (isKept || isShown);
  if (shouldKeep !== isKept) setKept(shouldKeep);
  if (!shouldKeep) return null;
  return (
    <Activity mode={isShown ? 'visible' : 'hidden'}>
      <ShownScreen screen="board" />
    </Activity>
  );
}

/** A campaign is open already when the page was reloaded or its browser was killed: go on there. */
async function comeBack(): Promise<void> {
  const { query, openCampaign } = useBoard.getState();
  const info = await query('campaign:info');
  if (info) {
    const opening = openCampaign(info, (await query('window:wasAt')) ?? {});
    await Promise.all([opening, loadScreen(useBoard.getState().screen)]);
  }

  let told = '';
  useBoard.subscribe((state) => {
    const place = whereaboutsOf(state);
    const text = JSON.stringify(place);
    if (!state.info || text === told) return;
    told = text;
    void window.corvane.invoke('window:isAt', place);
  });
}

function listenToCore(): () => void {
  const { query, refresh, openSheet } = useBoard.getState();
  const setPopped = (popped: string[]) => useBoard.setState({ popped });
  void query('window:popped').then((popped) => popped && setPopped(popped));
  const endings = [
    window.corvane.onChanged(() => void refresh()),
    window.corvane.onPopped(setPopped),
    window.corvane.onOpenSheet((id) => void openSheet(id)),
  ];
  return () => {
    for (const end of endings) end();
  };
}
