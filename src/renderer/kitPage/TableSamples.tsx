import { Candle } from '@renderer/calendar/Candle';
import { CompassProp, D20Prop } from '@renderer/calendar/props';
import { Button, Icon, type SpriteIcon, Toast } from '@renderer/kit';
import { Lamp } from 'lucide-react';
import type { CSSProperties, ReactNode } from 'react';
import { Section } from './Section';

/** What lies on the dark table: bar buttons, the rail and the bars of windows. */
export function BarSamples() {
  return (
    <div className="w-table">
      <Section name="On the table">
        <div className="btn-row">
          <Button look="bar">Jump to now</Button>
          <Button look="bar" className="over">
            Fold all
          </Button>
          <Button look="bar" icon={Lamp} pressed>
            Lighting
          </Button>
          <Button look="bar" className="focus">
            View
          </Button>
          <Button look="bar" disabled>
            Zoom
          </Button>
          <span className="clock">14 Marrowtide 1123 · 21:40</span>
        </div>
        <div className="btn-row w-more">
          <Button>Add world map</Button>
          <Button look="main">Start log</Button>
          <Button look="danger">End session</Button>
          <input
            className="input w-short"
            aria-label="Storyline title"
            placeholder="Storyline title"
          />
        </div>
        <div className="w-rail">
          <RailSample icon="rail-desk">Rest</RailSample>
          <RailSample icon="rail-board" look="over">
            Pointer
          </RailSample>
          <RailSample icon="rail-timeline" isHere>
            Here
          </RailSample>
          <RailSample icon="rail-map" look="is-popped">
            Own window
          </RailSample>
          <RailSample icon="rail-notes" look="focus">
            Focus
          </RailSample>
        </div>
        <div className="w-wins">
          <section className="dw-win">
            <header className="dw-bar">
              <span className="dw-title">Window</span>
            </header>
            <div className="dw-body">At rest: tools appear under the pointer.</div>
          </section>
          <section className="dw-win is-active">
            <header className="dw-bar">
              <span className="dw-title">Active</span>
              <span className="grow" />
              <span className="dw-ctl">
                {['⧉', '□', '–', '✕'].map((sign) => (
                  <button key={sign} type="button" className="dw-btn">
                    {sign}
                  </button>
                ))}
              </span>
            </header>
            <div className="dw-body">The last one pressed: a darker bar.</div>
          </section>
          <section className="dm-panel">
            <h2 className="panel-title">Panel</h2>A screen’s own panel: the same bar, lower.
          </section>
        </div>
      </Section>
    </div>
  );
}

interface RailSampleProps {
  icon: SpriteIcon;
  look?: string;
  isHere?: boolean;
  children: string;
}

function RailSample({ icon, look, isHere, children }: RailSampleProps) {
  return (
    <button
      type="button"
      className={look ? `rail-btn ${look}` : 'rail-btn'}
      aria-current={isHere ? 'page' : undefined}
    >
      <Icon icon={icon} size={22} />
      {children}
    </button>
  );
}

/** The storyline cards of the desk. */
export function DeskSamples() {
  return (
    <div className="w-desk">
      <StorylineSample
        colour="#c08a1e"
        numeral="I"
        emblem="story-moon"
        name="The Ninth Bell"
        cards={14}
      >
        Major · Players active
      </StorylineSample>
      <StorylineSample
        colour="#2f7f86"
        numeral="II"
        emblem="story-key"
        name="A Debt to the Saltwives"
        cards={6}
      >
        Running on its own
      </StorylineSample>
      <StorylineSample
        colour="#a8476a"
        numeral="III"
        emblem="story-crown"
        name="Old Debts"
        cards={9}
        isOver
      >
        Concluded
      </StorylineSample>
      <div className="w-propbox">
        <Candle />
        <Candle lit={false} />
        <D20Prop />
        <span className="seal">XIII</span>
        <CompassProp />
      </div>
    </div>
  );
}

interface StorylineSampleProps {
  colour: string;
  numeral: string;
  emblem: SpriteIcon;
  name: string;
  cards: number;
  isOver?: boolean;
  children: string;
}

function StorylineSample({
  colour,
  numeral,
  emblem,
  name,
  cards,
  isOver,
  children,
}: StorylineSampleProps) {
  return (
    <button
      type="button"
      className={isOver ? 'tarot is-dimmed' : 'tarot'}
      style={{ '--sc': colour } as CSSProperties}
    >
      <span className="numeral">{numeral}</span>
      <Icon icon={emblem} className="art" size={62} />
      <b>{name}</b>
      <span>{children}</span>
      <i>{cards} cards</i>
    </button>
  );
}

/** Cards and strings of the board, in their states. */
export function BoardSamples() {
  return (
    <div className="w-canvas canvas">
      <CardSample type="npc" at={[24, 26, 150]} name="Dunstan Pell" about="Harbour clerk." />
      <CardSample
        type="npc"
        at={[196, 26, 150]}
        look="is-selected"
        name="Selected"
        about="Blue frame, corner grips."
      >
        {['tl', 'tr', 'bl', 'br'].map((corner) => (
          <i key={corner} className={`grip ${corner}`} />
        ))}
      </CardSample>
      <CardSample
        type="quest"
        at={[370, 26, 140]}
        look="is-match"
        name="Found"
        about="Amber frame."
      />
      <CardSample
        type="scene"
        at={[530, 26, 130]}
        look="is-dimmed"
        name="Greyed out"
        about="30 per cent."
      />
      <CardSample
        type="npc"
        at={[24, 132, 170]}
        look="card-resolved"
        name="Resolved"
        about="No shadow, no colour."
      >
        <span className="card-state">Resolved</span>
      </CardSample>
      <CardSample
        type="clue"
        at={[212, 132, 140]}
        look="is-hidden"
        name="Hidden"
        about="Shown on demand."
      />
      <article
        className="card card-name-only"
        style={{ '--tc': 'var(--type-building)', left: 370, top: 138, width: 160 } as CSSProperties}
      >
        <span className="card-flag">
          <Icon icon="type-building" />
        </span>
        <h3 className="card-name">Harbour Office</h3>
      </article>
      <div className="note" style={{ left: 548, top: 130, width: 112 }}>
        A note: torn from a yellow pad.
      </div>
      <div className="w-strs">
        <StringSample colour="var(--string)" label="KNOWS" state="Known" />
        <StringSample colour="var(--string)" label="SECRET · OWES" state="Secret" isSecret />
        <StringSample colour="var(--string-clue)" label="CLUE · POINTS TO" state="Clue" isSecret />
        <StringSample colour="var(--string-picked)" label="KNOWS" state="Selected" isPicked />
      </div>
    </div>
  );
}

interface CardSampleProps {
  type: 'npc' | 'quest' | 'scene' | 'clue';
  /** Left, top and width in pixels. */
  at: [number, number, number];
  look?: string;
  name: string;
  about: string;
  children?: ReactNode;
}

function CardSample({
  type,
  at: [left, top, width],
  look,
  name,
  about,
  children,
}: CardSampleProps) {
  const isResolved = look === 'card-resolved';
  return (
    <article
      className={look ? `card card-full ${look}` : 'card card-full'}
      style={
        { ...(!isResolved && { '--tc': `var(--type-${type})` }), left, top, width } as CSSProperties
      }
    >
      <span className="card-flag">
        <Icon icon={`type-${type}`} />
        {type.toUpperCase()}
      </span>
      {children}
      <div className="card-body">
        <h3 className="card-name">{name}</h3>
        <p className="card-sub">{about}</p>
      </div>
    </article>
  );
}

interface StringSampleProps {
  colour: string;
  label: string;
  state: string;
  isSecret?: boolean;
  isPicked?: boolean;
}

function StringSample({ colour, label, state, isSecret, isPicked }: StringSampleProps) {
  const path = 'M4 6Q75 32 146 6';
  const width = isPicked ? 3 : 2;
  return (
    <div className="w-str">
      <svg viewBox="0 0 150 26" aria-hidden="true" fill="none">
        <path d={path} stroke="var(--string-casing)" strokeWidth={width + 2.5} />
        <path
          d={path}
          stroke={colour}
          strokeWidth={width}
          strokeLinecap="round"
          strokeDasharray={isSecret ? '8 6' : undefined}
        />
        <circle cx="4" cy="6" r="3.2" fill={colour} />
        <circle cx="146" cy="6" r="3.2" fill={colour} />
      </svg>
      <span
        className={isSecret ? 'string-label is-secret' : 'string-label'}
        style={{ '--c': colour, left: 75, top: 19 } as CSSProperties}
      >
        {label}
      </span>
      <em>{state}</em>
    </div>
  );
}

export function ToastSamples() {
  return (
    <div className="w-toasts">
      <Toast text="Saved the layout My table" />
      <Toast text="Empty card removed" action={{ label: 'Undo', run: () => {} }} />
      <Toast text="The end must come after the start." isError />
      <div className="toast busy-chip">
        <span className="spin" />
        <span>Fill blanks: waiting for the AI… ·</span>
        <Button look="link">Show</Button>
      </div>
    </div>
  );
}
