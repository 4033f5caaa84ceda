import path from 'node:path';
import { z } from 'zod';
import { JsonFile } from './platform/jsonFile';

const Preferences = z.record(z.string(), z.string());
export type Preferences = JsonFile<typeof Preferences>;

/** `preferences.json`: how the screens look on this computer, as the browser keeps it. */
export function openPreferences(userData: string): Preferences {
  return new JsonFile(path.join(userData, 'preferences.json'), Preferences);
}
