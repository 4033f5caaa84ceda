import { Button, useMenu, WindowTools } from '@renderer/kit';
import type { SessionLogView } from '@shared/sessions/sessionLog';
import type { ReactNode } from 'react';
import { SessionMeter } from '../record/SessionMeter';
import { askWhichLog } from '../record/sessionLogs';
import { MENU_LOGS, sessionTabLabel } from '../record/sessionSummary';
import { LogPaper } from './LogPaper';
import { chooseLogView, useLogViewChoice, useSessionLog } from './logViewChoice';

interface LogLinesProps {
  windowId: string;
  /** Shown before the first log. */
  fallback: ReactNode;
}

/** A session log, with the DM's notes between its lines. Its menu stands in the window's bar. */
export function LogLines({ windowId, fallback }: LogLinesProps) {
  const { sessionId, gone } = useLogViewChoice(windowId);
  const log = useSessionLog(sessionId);
  if (!log) return null;
  const { session, sessions } = log;
  if (!session) return fallback;
  const kept = sessions.find(({ id }) => id === session.id)?.lines ?? 0;
  return (
    <div className="log-window">
      <WindowTools>
        <ShowMenu windowId={windowId} log={log} gone={gone} />
      </WindowTools>
      <SessionMeter log={log} />
      <LogPaper
        key={session.id}
        sessionId={session.id}
        isRunning={log.running?.id === session.id}
        count={gone ? session.allLines : kept}
        gone={gone}
      />
    </div>
  );
}

function ShowMenu({
  windowId,
  log: { session, sessions },
  gone,
}: {
  windowId: string;
  log: SessionLogView;
  gone: boolean;
}) {
  const newest = sessions.slice(0, MENU_LOGS);
  const older = sessions.slice(MENU_LOGS).filter(({ id }) => id === session!.id);
  const { button, menu } = useMenu('Show', () => [
    ...[...newest, ...older].map((log) => ({
      label: `${log.running ? '● ' : ''}${sessionTabLabel(log)}${log.title && ` · ${log.title}`}`,
      checked: log.id === session!.id,
      onClick: () => chooseLogView(windowId, { sessionId: log.id }),
    })),
    {
      label: 'More…',
      onClick: async () => {
        const picked = await askWhichLog('Open');
        if (picked) chooseLogView(windowId, { sessionId: picked });
      },
    },
    'separator',
    {
      label: 'Put away lines',
      checked: gone,
      onClick: () => chooseLogView(windowId, { gone: !gone }),
    },
  ]);
  return (
    <>
      <Button look="bar" title="Which session, and whether put-away lines show" {...button}>
        Show ▾
      </Button>
      {menu}
    </>
  );
}
