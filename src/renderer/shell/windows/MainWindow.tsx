import { EventNotices } from '@renderer/calendar/events/EventNotices';
import { TokenPainter } from '@renderer/pictures/tokens/TokenPainter';
import type { ScreenKey } from '@renderer/store/screens';
import { query, say, useWindow } from '@renderer/store/useWindow';
import { whereaboutsOf } from '@renderer/store/whereabouts';
import { type ComponentType, useEffect, useLayoutEffect, useState } from 'react';
import { StartScreen } from '../start/StartScreen';
import { KeptScreen } from './KeptScreen';
import { offerLostTexts } from './lostTexts';
import { PoppedOutNote } from './PoppedOutNote';
import { loadAllScreens, loadScreen, ShownScreen, whenUsed } from './ShownScreen';
import { showAsked } from './showAsked';

/** Who comes back to one of these goes on where it was left: what is half written is still there. */
const KEPT: ScreenKey[] = ['desk', 'board', 'timeline', 'map'];

export function MainWindow({ Start = StartScreen }: { Start?: ComponentType }) {
  const isLoaded = useWindow((s) => s.isReady);
  const campaign = useWindow((s) => s.info?.globalBoardId);
  const screen = useWindow((s) => s.screen);
  const popped = useWindow((s) => s.popped);
  const [isHere, setHere] = useState(false);
  useEffect(listenToCore, []);
  useEffect(() => {
    void comeBack().then(() => {
      setHere(true);
      loadAllScreens();
    });
  }, []);

  useLayoutEffect(() => {
    if (isHere) document.getElementById('first-words')?.remove();
  }, [isHere]);

  useEffect(() => {
    if (isLoaded && campaign) void offerLostTexts();
  }, [isLoaded, campaign]);

  // Who goes to the board finds it there.
  useEffect(() => {
    if (isLoaded) whenUsed(() => void useWindow.getState().loadBoard());
  }, [isLoaded]);

  if (!isHere) return null;
  if (!isLoaded) return <Start />;
  return (
    <>
      {KEPT.map((kept) => (
        <KeptScreen
          key={`${campaign} ${kept}`}
          screen={kept}
          isShown={screen === kept}
          isPopped={popped.includes(kept)}
        />
      ))}
      {popped.includes(screen) ? (
        <PoppedOutNote screen={screen} />
      ) : (
        !KEPT.includes(screen) && <ShownScreen screen={screen} />
      )}
      <EventNotices key={campaign} />
      <TokenPainter key={`tokens ${campaign}`} />
    </>
  );
}

/** A campaign is open already when the page was reloaded or its browser was killed: go on there. */
async function comeBack(): Promise<void> {
  const { openCampaign, openSheet } = useWindow.getState();
  const info = await query('campaign:info');
  if (info) {
    const opening = openCampaign(info, (await query('window:wasAt')) ?? {});
    await Promise.all([opening, loadScreen(useWindow.getState().screen)]);
  }

  // What another window had shown here meanwhile comes after where this one was.
  window.corvane.onOpenSheet((id) => void openSheet(id));
  window.corvane.onShow(showAsked);

  let told = '';
  useWindow.subscribe((state) => {
    const place = whereaboutsOf(state);
    const text = JSON.stringify(place);
    if (!state.info || text === told) return;
    told = text;
    void window.corvane.invoke('window:isAt', place);
  });
}

function listenToCore(): () => void {
  const { refresh } = useWindow.getState();
  const setPopped = (popped: string[]) => useWindow.setState({ popped });
  void query('window:popped').then((popped) => popped && setPopped(popped));
  const endings = [
    window.corvane.onChanged(() => void refresh()),
    window.corvane.onPopped(setPopped),
    window.corvane.onUpdateReady(offerRestart),
  ];
  return () => {
    for (const end of endings) end();
  };
}

function offerRestart(version: string): void {
  const restart = { label: 'Restart now', run: () => void query('app:restartToUpdate') };
  say(`Corvane ${version} is ready: it installs when you close Corvane.`, false, restart);
}
