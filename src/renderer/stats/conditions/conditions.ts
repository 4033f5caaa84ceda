import type { SpriteIcon } from '@shared/shell/spriteIcon';

const DRAWINGS: Record<string, SpriteIcon> = {
  blinded: 'cond-blinded',
  charmed: 'cond-charmed',
  deafened: 'cond-deafened',
  exhaustion: 'cond-exhaustion',
  frightened: 'cond-frightened',
  grappled: 'cond-grappled',
  incapacitated: 'cond-incapacitated',
  invisible: 'cond-invisible',
  paralyzed: 'cond-paralyzed',
  petrified: 'cond-petrified',
  poisoned: 'cond-poisoned',
  prone: 'cond-prone',
  restrained: 'cond-restrained',
  stunned: 'cond-stunned',
  unconscious: 'cond-unconscious',
  concentrating: 'cond-concentrating',
  bloodied: 'cond-bloodied',
};

/** The drawing for a condition as somebody has typed it, such as "exhaustion (3)"; not all have one. */
export function conditionDrawing(typed: string): SpriteIcon | null {
  const name = typed
    .trim()
    .toLowerCase()
    .replace(/\s*\(?\d+\)?$/, '');
  if (Object.hasOwn(DRAWINGS, name)) return DRAWINGS[name]!;
  return name.startsWith('exhaust') ? 'cond-exhaustion' : null;
}
