import { Button, speak, useOnce } from '@renderer/kit';
import { useOnNew } from '@renderer/kit/useOnNew';
import { act, useWindow } from '@renderer/store/useWindow';
import { countdownText } from '@shared/calendar/clock';
import { walkedShare } from '@shared/places/travel/road';
import type { PartyPlace } from '@shared/places/travel/travel';
import type { CSSProperties } from 'react';

/** Where the party is heading, while it is on the road. */
export function RoadStrip({ mapId, party }: { mapId: string; party: PartyPlace | null }) {
  const now = useWindow((s) => s.info?.clockMin ?? 0);
  const [stop, isStopping] = useOnce(() => act('party:stop', { mapId }));
  const road = party?.road;
  useOnNew(road, (before) => {
    if (!before || road || now < before.arriveMin) return;
    speak(`The party has arrived: ${before.toName ?? 'a spot on the map'}`);
  });
  if (!road) return null;
  const { arriveMin } = road;
  const done = Math.min(1, Math.max(0, walkedShare(road, now)));
  return (
    <div className="road-strip on-table" role="status">
      <span>
        On the road to <b>{road.toName ?? 'a spot on the map'}</b>
      </span>
      <em>{countdownText(Math.max(0, arriveMin - now))} to go</em>
      <div className="progress" style={{ '--v': `${done * 100}%` } as CSSProperties} />
      <Button
        title="Ends the trip where the party is now"
        disabled={isStopping}
        onClick={() => void stop()}
      >
        Stop here
      </Button>
      <Button
        look="main"
        title="Moves the clock on to arrival"
        onClick={() => void act('clock:set', { minutes: arriveMin })}
      >
        Arrive now
      </Button>
    </div>
  );
}
