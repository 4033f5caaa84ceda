import { readPref, writePref } from '@renderer/store/preferences/storage';
import { useWindow } from '@renderer/store/useWindow';

/**
 * Whether this computer never warns in this campaign that a played scene isn't recorded; with a value,
 * from now on.
 */
export function warnNever(value?: boolean): boolean {
  const key = `cv-warn-never:${useWindow.getState().info?.folder ?? ''}`;
  if (value !== undefined) writePref(key, value ? '1' : '');
  return readPref(key) === '1';
}
