import { ScreenFrame, ScreenHeader, TitleField } from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import { useState } from 'react';
import { deskKinds } from './kinds/deskKinds';
import { DeskCandle } from './ornaments/DeskCandle';
import { GettingStarted } from './ornaments/GettingStarted';
import { useRibbon } from './ribbon/useRibbon';
import { DeskWindows } from './surface/DeskWindows';
import { PageTabs } from './surface/PageTabs';
import { createDesk, DeskContext, useDesk } from './surface/useDesk';
import { useDeskRequests } from './surface/useDeskRequests';

/** The game master's table: all that is needed at once, each in a window of its own. */
export function DeskScreen() {
  const [desk] = useState(() => createDesk(deskKinds));
  return (
    <DeskContext value={desk}>
      <ScreenFrame>
        <DeskView />
      </ScreenFrame>
    </DeskContext>
  );
}

function DeskView() {
  const name = useWindow((s) => s.info?.name ?? '');
  const hasTips = useWindow((s) => s.info?.gettingStarted ?? false);
  const { background, corners } = useDesk((s) => s.state.look);
  const ribbon = useRibbon();
  useDeskRequests();
  return (
    <>
      <ScreenHeader
        title={
          <>
            <h1 className="sr">Desk</h1>
            <span className="eyebrow">The campaign of</span>
            <TitleField
              className="screen-title"
              label="Campaign name"
              value={name}
              onCommit={(name) => act('campaign:update', { name })}
            />
          </>
        }
        candle={<DeskCandle />}
      >
        <PageTabs />
        {ribbon.buttons}
      </ScreenHeader>
      <main
        className="desk-area"
        aria-label="DM desk"
        data-background={background}
        data-corners={corners}
      >
        {ribbon.row}
        <div
          className="desk-beside"
          style={{ translate: ribbon.pushPx ? `0 ${ribbon.pushPx}px` : undefined }}
        >
          {hasTips && <GettingStarted />}
          <div className="desk-column">
            <DeskWindows />
          </div>
        </div>
      </main>
    </>
  );
}
