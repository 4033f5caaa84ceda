import { Button, PlayDate, ShortField } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import { romanNumeral } from '@shared/board/storylineLooks';
import type { PrepPatch, PrepView } from '@shared/sessions/prep';
import { hm, isPlanned, parseHm, scenesMin } from '@shared/sessions/prepTimes';
import { type CSSProperties, useState } from 'react';
import { usePrep } from './prepContext';
import { SheetPicker } from './SheetPicker';
import { sealText, titleId } from './sheets';

const SHORTEST_MIN = 15;

/** Which session this is, when it is played, and how its evening is filled. */
export function PageHead() {
  const { prep, view } = usePrep();
  const { id, number, title, playDate, pacingMinutes } = prep;
  const [isPacingWrong, setPacingWrong] = useState(false);
  const change = (patch: PrepPatch) => act('prep:update', { id, patch });
  const acceptPacing = (text: string) => {
    const minutes = parseHm(text);
    const isTime = typeof minutes === 'number' && minutes >= SHORTEST_MIN;
    setPacingWrong(!isTime && text !== hm(pacingMinutes));
    return isTime ? hm(minutes) : null;
  };
  return (
    <>
      <header className="page-head">
        <span className="seal" aria-hidden="true">
          {sealText(number)}
        </span>
        <div>
          <SheetPicker view={view} number={number} />
          <h1>
            <TitleOfSheet
              id={titleId(number)}
              title={title}
              onCommit={(title) => change({ title })}
            />
          </h1>
        </div>
        <div className="facts">
          <label
            htmlFor="prep-date"
            title="The real-life date of this session; it labels the session’s notes. Type it or pick it from the calendar."
          >
            Played on
          </label>
          <PlayDate value={playDate} onChange={(playDate) => change({ playDate })} />
          <label
            htmlFor="prep-pacing"
            title="How long you plan the session to be, hours:minutes. Yours to set: the scenes’ times are added up under it."
          >
            Pacing
          </label>
          <ShortField
            id="prep-pacing"
            className="fact"
            value={hm(pacingMinutes)}
            accept={acceptPacing}
            onCommit={(text) => change({ pacingMinutes: parseHm(text)! })}
          />
          {isPacingWrong && (
            <span className="problem" role="alert">
              Type hours and minutes, like 1:30 (at least 0:15).
            </span>
          )}
        </div>
      </header>
      <Ribbon prep={prep} />
    </>
  );
}

interface TitleOfSheetProps {
  id: string;
  title: string;
  onCommit: (title: string) => unknown;
}

function TitleOfSheet({ id, title, onCommit }: TitleOfSheetProps) {
  return (
    <ShortField
      id={id}
      label="Title"
      className="page-title"
      placeholder="Title"
      title="Click to rename"
      maxLength={300}
      value={title}
      onCommit={onCommit}
    />
  );
}

/** The planned evening, with the scenes that have their times. */
function Ribbon({ prep: { id, items, pacingMinutes } }: { prep: PrepView }) {
  const scenes = items.filter(({ kind }) => kind === 'scene');
  const planned = scenes.filter(isPlanned);
  const length = Math.max(pacingMinutes, ...planned.map(({ targetEnd }) => targetEnd ?? 0));
  const at = (minutes: number) => `${(minutes / length) * 100}%`;
  const hours = Array.from({ length: Math.ceil(length / 60) }, (_, hour) => hour * 60);
  const step = Math.ceil(hours.length / 6);
  return (
    <>
      <div className="ribbon" aria-hidden="true">
        {planned.map((scene) => {
          const { id, title, done, targetStart, targetEnd } = scene;
          if (targetStart === null || targetEnd === null || targetEnd <= targetStart) return null;
          return (
            <i
              key={id}
              className={done ? 'is-done' : undefined}
              style={{ left: at(targetStart), width: at(targetEnd - targetStart) }}
              title={title || 'Scene'}
            >
              {romanNumeral(scenes.indexOf(scene) + 1)}
            </i>
          );
        })}
      </div>
      <p className="hours">
        {hours
          .filter((minutes, index) => index % step === 0 && minutes < length * 0.64)
          .map((minutes) => (
            <span key={minutes} style={{ '--at': at(minutes) } as CSSProperties}>
              {hm(minutes)}
            </span>
          ))}
        <span title="Your scenes’ times added up, against the length you plan for the session">
          {planned.length > 0
            ? `Scenes: ${hm(scenesMin(planned))} of ${hm(pacingMinutes)}`
            : 'Add scenes below'}
          {planned.length > 1 && (
            <Button
              look="link"
              title="Gives each scene an equal share of the evening"
              onClick={() => void act('prep:spread', { prepId: id })}
            >
              Share the time
            </Button>
          )}
        </span>
      </p>
    </>
  );
}
