import { ScreenFrame, ScreenHeader, TitleField } from '@renderer/kit';
import { useBoard } from '@renderer/store/useBoard';
import { DeskCandle } from './DeskCandle';
import { DeskMapWindow } from './DeskMapWindow';
import { OptionsMenu } from './OptionsMenu';
import { PartyWindow } from './PartyWindow';
import { StorylinesWindow } from './StorylinesWindow';

/** Where a campaign opens: its party, its map and its stories at a glance. */
export function DeskScreen() {
  const name = useBoard((s) => s.info?.name ?? '');
  const desk = useBoard((s) => s.desk);
  const { act } = useBoard.getState();
  return (
    <ScreenFrame>
      <ScreenHeader
        eyebrow="The campaign of"
        title={
          <TitleField
            className="screen-title"
            label="Campaign name"
            value={name}
            onCommit={(name) => act('campaign:update', { name })}
          />
        }
        candle={<DeskCandle />}
      >
        <OptionsMenu />
      </ScreenHeader>
      <main className="desk-area" aria-label="DM desk">
        {desk && (
          <div className="desk-windows">
            <PartyWindow party={desk.party} />
            <StorylinesWindow storylines={desk.storylines} />
            <DeskMapWindow map={desk.map} maps={desk.maps} />
          </div>
        )}
      </main>
    </ScreenFrame>
  );
}
