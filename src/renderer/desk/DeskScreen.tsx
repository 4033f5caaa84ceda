import { ScreenFrame, ScreenHeader, TitleField } from '@renderer/kit';
import { useBoard } from '@renderer/store/useBoard';
import { DeskCandle } from './DeskCandle';
import { deskWindows } from './deskWindows';
import { OptionsMenu } from './OptionsMenu';

/** Where a campaign opens: its party, its map and its stories at a glance. */
export function DeskScreen() {
  const name = useBoard((s) => s.info?.name ?? '');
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
        <div className="desk-windows">
          {Object.entries(deskWindows).map(([kind, Window]) => (
            <Window key={kind} />
          ))}
        </div>
      </main>
    </ScreenFrame>
  );
}
