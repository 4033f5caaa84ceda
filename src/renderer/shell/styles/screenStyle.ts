import { onStoredElsewhere } from '@renderer/store/preferences/storage';
import { isRecord } from '@shared/basics/isRecord';
import { STYLE_RULES } from './styleRules';
import {
  effectiveStyle,
  groupMode,
  loadScreenStyle,
  STYLE_GROUPS,
  STYLES_KEY,
  type StoredStyles,
  type StyleGroup,
  type StyleSettings,
} from './styleSettings';
import { STYLE_PRESETS, STYLE_TARGETS, type StyleTarget } from './styleTargets';

/** What this computer says of it, in the place of its whole preset. */
export function styleSettingsFor(key: string, stored: StoredStyles): StyleSettings {
  return isRecord(stored[key]) ? stored[key] : (STYLE_PRESETS[key] ?? {});
}

/** The style rules of one screen, window or dialog; an empty text where nothing is set. */
export function screenStyleRules({ kind, root }: StyleTarget, settings: StyleSettings): string {
  const style = effectiveStyle(settings);
  const rules = (Object.keys(STYLE_GROUPS) as StyleGroup[])
    .filter((group) => ['desk', 'custom'].includes(groupMode(settings, group)))
    .map((group) => STYLE_RULES[kind][group]?.(style))
    .filter(Boolean);
  return rules.length > 0 ? `${root} {\n${rules.join('\n')}\n}` : '';
}

export function buildScreenStyle(stored: StoredStyles): string {
  return STYLE_TARGETS.map((target) =>
    screenStyleRules(target, styleSettingsFor(target.key, stored)),
  )
    .filter(Boolean)
    .join('\n');
}

/** Gives the window the looks that are set on this computer, now and whenever they change. */
export function installScreenStyle(): void {
  const sheet = document.createElement('style');
  sheet.id = 'cv-screen-style';
  document.head.append(sheet);
  const fill = () => {
    // Among the screens' own rules, where a button's hover still outweighs it.
    sheet.textContent = `@layer screens {\n${buildScreenStyle(loadScreenStyle())}\n}`;
  };
  fill();
  window.addEventListener('cv-screen-style', fill);
  onStoredElsewhere([STYLES_KEY], fill);
}
