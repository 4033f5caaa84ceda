import { type StdioOptions, spawn } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import { closeSync, existsSync, openSync, readFileSync, rmSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { basename, dirname, join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { pathToFileURL } from 'node:url';

/** A program that is still running after this long has opened the file. */
const OPENED_MS = 3000;

/**
 * Opens a file or folder with the program that this computer has for it. Answers why it could not be
 * opened, or an empty text.
 */
export async function openPath(path: string): Promise<string> {
  return existsSync(path) ? open(path) : `${basename(path)} is not there any more`;
}

/** Opens a file or folder, or fails with the reason. */
export const openOrFail = (path: string): Promise<void> => orFail(openPath(path));

/** Fails where one of these functions answers a reason. */
export async function orFail(opened: Promise<string>): Promise<void> {
  const reason = await opened;
  if (reason) throw new Error(`It could not be opened: ${reason}`);
}

/** Opens a page of the web in the browser that the game master uses. */
export async function openAddress(address: string): Promise<string> {
  return open(new URL(address).href);
}

/**
 * Opens an address that is for this user alone. Others can read what a browser is started with, so
 * on macOS a private file leads there. On Linux some browsers could not read that; there the core
 * looks who comes.
 */
export async function openSecretAddress(address: string, folder: string): Promise<string> {
  if (process.platform !== 'darwin') return openAddress(address);
  const file = join(folder, 'open.html');
  await writeFile(file, `<meta http-equiv="refresh" content="0; url=${address}">`, { mode: 0o600 });
  return open(file);
}

function open(pathOrAddress: string): Promise<string> {
  switch (process.platform) {
    case 'darwin':
      return run('open', [pathOrAddress]);
    case 'win32':
      // Ends with 1 whether or not it opened anything.
      return run('explorer.exe', [pathOrAddress], { trustsExit: false });
    default:
      return run('xdg-open', [pathOrAddress]);
  }
}

/** Shows a file in its folder, selected where the file manager can do that. */
export async function showItemInFolder(path: string): Promise<string> {
  if (!existsSync(path)) return `${basename(path)} is not there any more`;
  switch (process.platform) {
    case 'darwin':
      return run('open', ['-R', path]);
    case 'win32':
      return run('explorer.exe', [`/select,${path}`], { trustsExit: false });
    default:
      return (await askFileManager(path)) && openPath(dirname(path));
  }
}

/** The call that the file managers of Linux desktops share. */
function askFileManager(path: string): Promise<string> {
  // In a list a comma would begin the next address.
  const address = pathToFileURL(path).href.replaceAll(',', '%2C');
  return run('dbus-send', [
    '--session',
    '--print-reply',
    '--dest=org.freedesktop.FileManager1',
    '/org/freedesktop/FileManager1',
    'org.freedesktop.FileManager1.ShowItems',
    `array:string:${address}`,
    'string:',
  ]);
}

async function run(program: string, args: string[], { trustsExit = true } = {}): Promise<string> {
  // A file, as what is opened can outlive Corvane: complaining to nobody would end it.
  const complaints = join(tmpdir(), `corvane-${randomUUID()}.txt`);
  const file = openSync(complaints, 'w');
  try {
    const stdio: StdioOptions = ['ignore', 'ignore', file];
    const child = spawn(program, args, { detached: true, stdio });
    child.unref();
    const stillRuns = wait(OPENED_MS, [0], { ref: false });
    const [code] = await Promise.race([once(child, 'exit'), stillRuns]);
    if (!code || !trustsExit) return '';
    const said = readFileSync(complaints, 'utf8');
    return said.trim().split('\n').at(-1) || `${program} ended with ${code}`;
  } catch {
    return `${program} was not found on this computer`;
  } finally {
    closeSync(file);
    rmSync(complaints, { force: true });
  }
}
