import path from 'node:path';
import { JsonFile } from '@main/basics/jsonFile';
import { z } from 'zod';

const Preferences = z.record(z.string(), z.string());
export type Preferences = JsonFile<typeof Preferences>;

/** `preferences.json`: how the screens look on this computer, as the browser keeps it. */
export function openPreferences(userData: string): Preferences {
  return new JsonFile(path.join(userData, 'preferences.json'), Preferences);
}
