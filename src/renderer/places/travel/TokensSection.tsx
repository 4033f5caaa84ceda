import { Button } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import type { PcMove } from '@shared/places/travel/requests';
import type { PcTokenView } from '@shared/places/travel/travel';
import { Users } from 'lucide-react';
import type { MouseEvent } from 'react';
import { useMapSheet } from '../sheet/mapPart';
import { SideFold } from '../sheet/SideFold';

/** The characters, and who of them is on the way alone. */
export function TokensSection() {
  const { map, party, pcs } = useMapSheet().view;
  // Where the one button was the other comes up: a double click is one press.
  const moves = (move: PcMove) => (event: MouseEvent) => {
    if (event.detail < 2) void act('pc:move', move);
  };
  const alone = pcs.filter(({ split }) => split).length;
  return (
    <SideFold
      icon={Users}
      title="Tokens"
      brief={alone > 0 ? `${alone} on their own` : 'all with the party'}
    >
      {pcs.length === 0 && (
        <p>No player characters yet: add them on the desk to give each a token.</p>
      )}
      {pcs.length > 0 && (
        <ul className="map-pcs">
          {pcs.map(({ entityId, name, split }) => (
            <li key={entityId}>
              <span>
                <b>{name}</b> {whereIs(split, map.id)}
              </span>
              {split ? (
                <Button look="link" onClick={moves({ entityId, mapId: split.mapId, joined: true })}>
                  Merge with party
                </Button>
              ) : (
                <Button
                  look="link"
                  disabled={!party}
                  title={
                    party ? 'Gives them their own token next to the party' : 'Place the party first'
                  }
                  onClick={moves({ entityId, mapId: map.id })}
                >
                  Split from party
                </Button>
              )}
            </li>
          ))}
        </ul>
      )}
      <p className="hint">
        A split character moves on their own: drag their token. Only the party’s travel moves the
        clock.
      </p>
    </SideFold>
  );
}

function whereIs(split: PcTokenView['split'], mapId: string): string {
  if (!split) return 'with the party';
  if (split.mapId !== mapId) return `on their own on ${split.mapName ?? 'another map'}`;
  return split.locationName ? `on their own in ${split.locationName}` : 'on their own';
}
