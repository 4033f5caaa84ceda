import { storylineBannerUrl } from '@renderer/kit';
import type { StorylineBanner } from '@shared/board/storylineBanners';
import { PLAIN_STORYLINE_COLOUR, STORYLINE_STATUS_LABELS } from '@shared/board/storylineLooks';
import type { CalendarDef } from '@shared/calendar/definition';
import type { StorylineStatus } from '@shared/store/story';
import type { CSSProperties, MouseEvent } from 'react';
import { ActBlock } from './ActBlock';
import { Grip } from './Grip';
import { type ActBlock as Block, clamp, type DayScale, LANE_HEIGHT, type Lane } from './laneLayout';
import type { DrawnPart } from './useDrawnPart';

interface LaneRowProps {
  lane: Lane;
  /** What of the lanes is drawn. */
  part: DrawnPart;
  calendar: CalendarDef | undefined;
  scale: DayScale;
  selectedId: string | null;
  onSelect: (actId: string) => void;
  onFold: () => void;
  onUnfold: () => void;
  onHeight: (height: number) => void;
  onEdit: () => void;
  /** Without a day: behind its last act. */
  onAdd: (day?: number) => void;
}

const ADD_TIP = 'Double-click an empty spot to add an act there';

/** One storyline with its acts. */
export function LaneRow(props: LaneRowProps) {
  const { lane, part, calendar, scale, selectedId, onSelect, onUnfold, onHeight, onAdd } = props;
  const { storyline, height } = lane;
  const { title, colour } = storyline;
  const style = { height, '--sc': colour ?? PLAIN_STORYLINE_COLOUR } as CSSProperties;
  if (lane.isFolded) {
    return (
      <section className="lane lane-folded" style={style}>
        <header className="lane-head">
          <button
            type="button"
            className="lane-title"
            aria-label={`Open ${title}`}
            title="Open"
            onClick={onUnfold}
          >
            ▸ {title}
          </button>
        </header>
        <div className="track" />
      </section>
    );
  }

  const isInView = lane.top < part.bottom && lane.top + height > part.top;
  const addThere = (event: MouseEvent<HTMLElement>) => {
    if ((event.target as HTMLElement).closest('.act')) return;
    const { left } = event.currentTarget.getBoundingClientRect();
    onAdd(scale.firstDay + Math.floor((event.clientX - left) / scale.pxPerDay));
  };
  return (
    <section className="lane" style={style}>
      <LaneHead {...props} />
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the head has a button for it */}
      <div className="track" title={ADD_TIP} onDoubleClick={addThere}>
        {isInView && lane.banner && <Banner banner={lane.banner} />}
        {isInView &&
          drawnBlocks(lane.blocks, part, selectedId).map((block) => (
            <ActBlock
              key={block.act.id}
              block={block}
              storyline={storyline}
              calendar={calendar}
              scale={scale}
              isSelected={block.act.id === selectedId}
              onSelect={onSelect}
            />
          ))}
      </div>
      <Grip
        className="lane-grip"
        title="Drag to change the height"
        axis="y"
        value={height}
        onGrab={() => (distance) => onHeight(clamp(height + distance, LANE_HEIGHT))}
      />
    </section>
  );
}

/** It fills what is seen of the lane, and stays there while the acts move past. */
function Banner({ banner: { key, name, y } }: { banner: StorylineBanner }) {
  const url = storylineBannerUrl(key);
  if (!url) return null;
  const style = {
    backgroundImage: `var(--lane-veil), url("${url}")`,
    backgroundPosition: `center, 50% ${y}%`,
  };
  return <div className="lane-banner" title={`${name}\n${ADD_TIP}`} style={style} />;
}

const STATUS_LOOKS: Record<StorylineStatus, string> = {
  inactive: 'st-idle',
  autonomous: 'st-auto',
  player_active: 'st-go',
  concluded: 'st-over',
};

function LaneHead({ lane: { storyline }, onFold, onEdit, onAdd }: LaneRowProps) {
  const { title, isMajor, status, projectedStatus } = storyline;
  return (
    <header className="lane-head">
      <div>
        <button
          type="button"
          className="icon-btn"
          aria-label={`Collapse ${title}`}
          title="Collapse to a thin row"
          onClick={onFold}
        >
          ▾
        </button>
        <button
          type="button"
          className="lane-title"
          title={`${title} (edit storyline)`}
          onClick={onEdit}
        >
          {title}
        </button>
        <button
          type="button"
          className="icon-btn"
          aria-label={`Add an act to ${title}`}
          title={`Add an act to ${title}`}
          onClick={() => onAdd()}
        >
          +
        </button>
      </div>
      <p>
        {isMajor ? 'Major' : 'Minor'} ·{' '}
        <span className={STATUS_LOOKS[projectedStatus]}>
          {STORYLINE_STATUS_LABELS[projectedStatus]}
        </span>
        {projectedStatus !== status && (
          <> after a trigger (now: {STORYLINE_STATUS_LABELS[status]})</>
        )}
      </p>
    </header>
  );
}

/** Beside the acts in view, the next one at either side: so the Tab key reaches every act. */
function drawnBlocks(blocks: Block[], part: DrawnPart, selectedId: string | null): Block[] {
  const isBefore = ({ left, width }: Block) => left + width < part.left;
  const isAfter = ({ left }: Block) => left > part.right;
  const next = [blocks.findLast(isBefore), blocks.find(isAfter)];
  return blocks.filter(
    (block) =>
      !(isBefore(block) || isAfter(block)) || next.includes(block) || block.act.id === selectedId,
  );
}
