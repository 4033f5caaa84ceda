import { Candle } from '@renderer/calendar/Candle';
import { TypeEmblem } from '@renderer/kit';
import type { EntityType } from '@shared/store/cardTypes';
import type { ReactNode } from 'react';
import { stepPicture } from './Ways';

const INVITATIONS = {
  map: {
    title: 'Your world goes here',
    text: 'Import a map of your world. Mark its regions. Add a party token to track travel times.',
    sketch: <OnTheMap />,
  },
  board: {
    title: 'Your board goes here',
    text: 'Pin people, places and secrets on the board and link them together.',
    sketch: <OnTheBoard />,
  },
};

interface EmptySceneProps {
  kind: keyof typeof INVITATIONS;
  /** A few buttons, the main one first. */
  children: ReactNode;
}

/** A town that anybody would like to walk into, where there is no map or no card yet. */
export function EmptyScene({ kind, children }: EmptySceneProps) {
  const { title, text, sketch } = INVITATIONS[kind];
  return (
    <div className="empty-scene">
      <img src={stepPicture('city')} alt="" />
      <svg viewBox="0 0 1920 1200" preserveAspectRatio="xMidYMid slice" aria-hidden="true">
        {sketch}
      </svg>
      <section className="scene-slip on-paper">
        <Candle className="scene-candle" />
        <div>
          <h2>{title}</h2>
          <p>{text}</p>
        </div>
        <div className="btn-row">{children}</div>
      </section>
    </div>
  );
}

const DISTRICTS = [
  {
    colour: '#d9a02e',
    d: 'M414 500L432 392L520 278L624 196L760 150L836 146L842 262L822 372L838 520L742 636L590 634L462 600Z',
  },
  {
    colour: '#b0587a',
    d: 'M1300 232L1396 268L1478 372L1530 488L1528 586L1290 588L1216 566L1196 470L1222 342Z',
  },
  {
    colour: '#5f9450',
    d: 'M1290 622L1524 628L1500 726L1394 812L1290 862L1170 800L1196 706Z',
  },
];
const WALKED = 'M1916 608C1800 596 1700 612 1566 606';
const AHEAD = 'M1500 600C1400 590 1300 610 1236 660S1150 740 1120 756';

/** Regions, and a party on its way through them. */
function OnTheMap() {
  return (
    <>
      {DISTRICTS.map(({ colour, d }) => (
        <g key={d}>
          <path className="casing" d={d} />
          <path className="district" style={{ '--sc': colour } as object} d={d} />
        </g>
      ))}
      <path className="under" d={WALKED + AHEAD} />
      <path className="walked" d={WALKED} />
      <path className="ahead" d={AHEAD} />
      <g transform="translate(1532 590) scale(1.5)">
        <circle r="24" fill="#edc468" />
        <circle r="24" fill="none" stroke="var(--party)" strokeWidth="3.2" />
        <path d="M-7.5 14.5V-14" stroke="#4a1710" strokeWidth="2.4" strokeLinecap="round" />
        <path
          d="M-6.3-13.2C-1-16 3-9.6 11.5-12L7.4-5.6 11.5.6C3 3-1-3.4-6.3-.6Z"
          fill="var(--party)"
        />
      </g>
      <g transform="translate(1112 762) scale(1.75)">
        <path
          d="M0 0C-5-12-14-18-14-29a14 14 0 0 1 28 0C14-18 5-12 0 0z"
          fill="#8f2a21"
          stroke="#fff3da"
          strokeWidth="2"
        />
        <circle cy="-29" r="5.2" fill="#fff3da" />
      </g>
    </>
  );
}

const CARDS: { type: EntityType; words: string; x: number; y: number }[] = [
  { type: 'NPC', words: 'A person', x: 560, y: 210 },
  { type: 'LOCATION', words: 'A place', x: 1160, y: 170 },
  { type: 'FACTION', words: 'A faction', x: 1230, y: 560 },
  { type: 'CLUE', words: 'A secret', x: 520, y: 600 },
];

/** Four cards and what joins them. */
function OnTheBoard() {
  const middles = CARDS.map(({ x, y }) => `${x + 140} ${y + 60}`);
  const links = `M${middles.join('L')}ZM${middles[0]}L${middles[2]}`;
  return (
    <>
      <path className="under" d={links} />
      <path className="ahead" d={links} />
      {CARDS.map(({ type, words, x, y }) => (
        <g key={type} transform={`translate(${x} ${y})`}>
          <rect className="scene-card" width="280" height="120" rx="10" />
          <svg x="18" y="24" width="72" height="72" viewBox="0 0 72 72" aria-hidden="true">
            <TypeEmblem type={type} size={72} />
          </svg>
          <text x="104" y="70">
            {words}
          </text>
        </g>
      ))}
    </>
  );
}
