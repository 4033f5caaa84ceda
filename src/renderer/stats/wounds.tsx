import { Icon } from '@renderer/kit';
import { woundOf } from '@shared/stats/hitPoints';
import { Droplet } from 'lucide-react';

const CLASSES = { hurt: 'is-hurt', low: 'is-hurt is-low' };

/** For the part of a screen that shows somebody's hit points. Nothing needs to be said of the healthy. */
export function woundClass(current: number | null, max: number | null): string {
  const wound = woundOf(current, max);
  return wound ? CLASSES[wound] : '';
}

/** Stands beside hit points; seen only where its surroundings are `is-hurt`. */
export const WoundDrop = () => <Icon icon={Droplet} size={13} className="wound-drop" />;
