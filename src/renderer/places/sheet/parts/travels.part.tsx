import { Tool } from '@renderer/kit';
import { Flag, Footprints } from 'lucide-react';
import { useEffect, useLayoutEffect } from 'react';
import { ConfirmTravel } from '../../travel/ConfirmTravel';
import { PathBar, PathDrawing, pathKeys } from '../../travel/PathDrawing';
import { PlaceToken, useAddToken } from '../../travel/PlaceToken';
import { pathDraft } from '../../travel/pathDraft';
import { RoadStrip } from '../../travel/RoadStrip';
import { TokensSection } from '../../travel/TokensSection';
import { TravelLog } from '../../travel/TravelLog';
import { Travellers } from '../../travel/Travellers';
import { addPartyToken } from '../../travel/tokenActions';
import { openTravels, proposeMove, useMoveOn } from '../../travel/travels';
import { useNewEstimate } from '../../travel/useNewEstimate';
import { WhereNow } from '../../travel/WhereNow';
import { mapPart, useMapClicks, useMapKeys, useMapSheet } from '../mapPart';

export const part = mapPart({
  order: 60,
  Labels: OnTheMap,
  InFrame: Planning,
  tools: { PARTY: TravelTools },
  modes: { path: DrawPath, token: PlaceToken },
  pages: { travels: Log },
  Side: TokensSection,
  help: ({ map }) =>
    map.kind !== 'battle' &&
    'Drag the party token to move them: confirm the trip, and they walk as the clock moves.',
  menu: (sheet, { point }, on) => {
    const { view, turnTo } = sheet;
    if (view.map.kind === 'battle' || on.closest('.scale-key')) return [];
    return [
      { label: '+ Add party token here', onClick: () => void addPartyToken(view, point) },
      ...(view.party
        ? [{ label: 'Move party here', onClick: () => void proposeMove(view, point) }]
        : []),
      { label: 'Travel log', onClick: () => turnTo('travels') },
    ];
  },
});

function OnTheMap() {
  const { view, mode, page, pointer, turnTo } = useMapSheet();
  const { party, map } = view;
  return (
    <>
      <Travellers
        on="sheet"
        view={view}
        canMove={mode === 'view'}
        hasLog={page === 'travels'}
        onLog={() => turnTo('travels')}
      />
      {mode === 'path' && party && (
        <PathDrawing map={map} start={[party.x, party.y]} pointer={pointer} />
      )}
    </>
  );
}

function Planning() {
  const { view, mode, setMode } = useMapSheet();
  const { map, party } = view;
  const move = useMoveOn('sheet');
  useLayoutEffect(() => openTravels(map.id, 'sheet'), [map.id]);
  useNewEstimate(view);
  return (
    <>
      {mode === 'view' && !move && <RoadStrip mapId={map.id} party={party} />}
      {mode === 'view' && !move && <WhereNow />}
      {move && (
        <ConfirmTravel
          key={move.id}
          view={view}
          move={move}
          hidden={mode !== 'view'}
          onSetScale={() => setMode('scale')}
          onDrawPath={() => setMode('path')}
        />
      )}
    </>
  );
}

function TravelTools() {
  const { view, mode, setMode, page, turnTo } = useMapSheet();
  const addToken = useAddToken();
  const isPlacing = mode === 'token';
  if (view.map.kind === 'battle') return null;
  return (
    <>
      <Tool
        icon={Flag}
        pressed={isPlacing}
        disabled={mode !== 'view' && !isPlacing}
        title={
          view.party
            ? 'Another party token with its own trips (Party 2, Party 3…; rename it in the Travel log). The clock follows only the main party.'
            : 'Puts the party’s token where you click next'
        }
        // A double click places the party, and no second one, and the keys stay with the map.
        onMouseDown={(event) => isPlacing && event.preventDefault()}
        onClick={({ detail }) => detail > 1 || (isPlacing ? setMode('view') : addToken())}
      >
        + Token
      </Tool>
      <Tool
        icon={Footprints}
        pressed={page === 'travels'}
        disabled={mode !== 'view'}
        title="Every trip of every party token: time, distance, date; rename, delete, bring back"
        onClick={() => turnTo(page === 'travels' ? 'place' : 'travels')}
      >
        Travel log
      </Tool>
    </>
  );
}

function DrawPath() {
  const { view, setMode } = useMapSheet();
  const bar = { view, onEnd: () => setMode('view'), onGoOn: () => setMode('path') };
  useMapClicks(pathDraft.add);
  useMapKeys((event) => pathKeys(event, bar));
  useEffect(() => {
    const finish = (event: MouseEvent) => {
      if (!(event.target as Element).closest('.map-main')) return;
      event.preventDefault();
      pathDraft.finish();
    };
    document.addEventListener('contextmenu', finish);
    return () => document.removeEventListener('contextmenu', finish);
  }, []);
  return <PathBar {...bar} />;
}

function Log() {
  const { view, turnTo } = useMapSheet();
  return <TravelLog view={view} onAddToken={useAddToken()} onClose={() => turnTo('place')} />;
}
