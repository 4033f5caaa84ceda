import { Button } from '@renderer/kit';
import { useEffect } from 'react';
import { OutlineBar } from '../regions/OutlineBar';
import { useMapClicks, useMapKeys, useMapSheet } from '../sheet/mapPart';
import { useCamera } from '../view/useCamera';
import { addPartyToken } from './tokenActions';

/** A further token comes beside the party. Where the party itself begins is asked for: no trip leads there. */
export function useAddToken(): () => void {
  const { view, setMode } = useMapSheet();
  return () => (view.party ? void addPartyToken(view) : setMode('token'));
}

/** The next click says where the party is. */
export function PlaceToken() {
  const { view, setMode } = useMapSheet();
  const camera = useCamera();
  useEffect(() => camera.focus(), [camera]);
  const leave = () => setMode('view');
  const place = (...at: Parameters<typeof addPartyToken>) => {
    leave();
    void addPartyToken(...at);
  };
  useMapClicks((point) => place(view, point));
  useMapKeys(({ key }) => {
    if (key === 'Enter') place(view);
    else if (key === 'Escape') leave();
    else return false;
    return true;
  });
  return (
    <OutlineBar title="The party:" hint="click where they are.">
      <Button onClick={() => place(view)}>In the middle (Enter)</Button>
      <Button onClick={leave}>Cancel (Esc)</Button>
    </OutlineBar>
  );
}
