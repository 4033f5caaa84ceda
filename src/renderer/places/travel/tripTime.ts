import { useUnits } from '@renderer/store/useWindow';
import { paceKmh, TRAVEL_PACES, toKm, type Units } from '@shared/basics/units';
import type { MapScreenView } from '@shared/places/mapScreen';
import { pathKm } from '@shared/places/travel/road';
import { tripMinutes } from '@shared/places/travel/travel';
import { useState } from 'react';
import type { PendingMove } from './pendingMove';

/** How far it is: along the way that was drawn, else straight. Null on a map without a scale. */
export function moveKm({ map, party }: MapScreenView, { path, to, estimate }: PendingMove) {
  if (!path || !party) return estimate.km;
  return pathKm([[party.x, party.y], ...path, to], map);
}

export const OWN_SPEED = 'own';
/** As it is typed into a field of the travel window. */
type Typed = string;

interface Chosen {
  /** The name of a pace, or OWN_SPEED. */
  pace: string;
  /** In miles or kilometres per hour. */
  speed: Typed;
  /** Null: as long as it takes at that pace. */
  time: { km: number | null; hours: Typed; minutes: Typed } | null;
}

/**
 * How long a trip takes. A time that was typed holds until another pace is chosen, or another way.
 * `estimate`: the minutes where no speed tells them, null when nobody knows.
 */
export function useTripTime(km: number | null, estimate: number | null) {
  const units = useUnits();
  const [chosen, setChosen] = useState<Chosen>({
    pace: 'Normal walk',
    speed: units === 'imperial' ? '3' : '5',
    time: null,
  });
  const change = (patch: Partial<Chosen>) => setChosen((now) => ({ ...now, ...patch }));

  const atPace = minutesAt(km, kmhOf(chosen, units)) ?? estimate;
  const { time } = chosen;
  const { hours, minutes } = time && isSameWay(time.km, km) ? time : inFields(atPace);
  return {
    hours,
    minutes,
    atPace,
    pace: chosen.pace,
    speed: chosen.speed,
    /** What the fields say. */
    total: tripMinutes(read(hours) * 60 + read(minutes)),
    isKnown: hours !== '' || minutes !== '',
    isTyped: time !== null,
    choosePace: (pace: string) => change({ pace, time: null }),
    typeSpeed: (speed: Typed) => change({ speed: digits(speed), time: null }),
    typeTime: (field: 'hours' | 'minutes', text: Typed) =>
      change({ time: { km, hours, minutes, [field]: digits(text) } }),
  };
}

function kmhOf({ pace, speed }: Chosen, units: Units): number {
  const known = TRAVEL_PACES.find(({ name }) => name === pace);
  return known ? paceKmh(known, units) : toKm(read(speed), units);
}

export function minutesAt(km: number | null, kmh: number): number | null {
  return km !== null && kmh > 0 ? Math.max(1, tripMinutes((km / kmh) * 60)) : null;
}

const inFields = (total: number | null): { hours: Typed; minutes: Typed } =>
  total === null
    ? { hours: '', minutes: '' }
    : { hours: String(Math.floor(total / 60)), minutes: String(total % 60) };

/** Lengths are told to the metre. */
const isSameWay = (a: number | null, b: number | null): boolean =>
  a === b || (a !== null && b !== null && Math.abs(a - b) < 0.001);

const read = (text: Typed): number => Number(text) || 0;

/** Only what is part of a number: "2h" would else count as no time at all. */
function digits(text: string): Typed {
  const [whole = '', ...rest] = text
    .replaceAll(',', '.')
    .replace(/[^\d.]/g, '')
    .split('.');
  return rest.length > 0 ? `${whole}.${rest.join('')}` : whole;
}
