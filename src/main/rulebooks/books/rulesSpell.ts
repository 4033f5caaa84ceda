import type { PackSpell } from '@shared/rulebooks/homebrewPack';
import type { SrdSpell } from '@shared/rulebooks/srd';

/** A spell as books print it, in the form that the rules' own have: sheets and fights read only that. */
export function rulesSpell({ time, components, duration, higher, ...spell }: PackSpell): SrdSpell {
  const [, parts = '', material = ''] = /^([^(]*)(?:\((.*)\))?/s.exec(components) ?? [];
  const lasting = duration.replace(/^concentration,?\s*/i, '');
  return {
    ...spell,
    ...timeOf(time),
    higher: higher.replace(HIGHER, ''),
    level: Math.min(9, Math.max(0, Math.round(spell.level))),
    ritual: spell.ritual || /\britual\b/i.test(time),
    components: parts.trim(),
    ...(material && { material }),
    concentration: spell.concentration || lasting !== duration,
    duration: (lasting === duration ? lasting : lasting.replace(/^up to /i, '')).toLowerCase(),
  };
}

/** Whoever shows a spell says so itself. */
const HIGHER =
  /^[*\s]*(?:using a higher[- ]level spell slot|at higher levels|cantrip upgrade)[.:]?[*\s]*/i;

/** "1 reaction, which you take when you fall" as "reaction" and "when you fall" */
function timeOf(printed: string): Pick<SrdSpell, 'time' | 'trigger'> {
  const [time = '', ...rest] = printed.split(/,\s*/);
  const trigger = rest.join(', ').replace(/^which you (?:take|use)\s+/i, '');
  if (/\breaction\b/i.test(time)) return { time: 'reaction', trigger };
  if (/\bbonus[ -]action\b/i.test(time)) return { time: 'bonus-action', trigger: '' };
  if (/\baction\b/i.test(time)) return { time: 'action', trigger: '' };
  const [, count = '', unit = ''] = /(\d+)\s*(minute|hour|day)/i.exec(time) ?? [];
  const several = Number(count) > 1 ? 's' : '';
  return { time: count ? count + unit.toLowerCase() + several : time.toLowerCase(), trigger: '' };
}
