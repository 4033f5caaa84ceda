import { ScreenFrame, ScreenHeader, TitleField } from '@renderer/kit';
import { useBoard } from '@renderer/store/useBoard';
import type { DeskKindKey } from './kinds/deskKind';
import { deskKinds } from './kinds/deskKinds';
import { OptionsMenu } from './OptionsMenu';
import { DeskCandle } from './ornaments/DeskCandle';
import { WindowFrame } from './surface/WindowFrame';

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
          {Object.entries(deskKinds).map(([name, kind]) => (
            <WindowFrame key={name} name={name as DeskKindKey} kind={kind} />
          ))}
        </div>
      </main>
    </ScreenFrame>
  );
}
