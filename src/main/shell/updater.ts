import { execFile, spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { createReadStream, createWriteStream, existsSync } from 'node:fs';
import { mkdir, readdir, rename, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import type { ReadableStream } from 'node:stream/web';
import { promisify } from 'node:util';
import { replaceFile } from '@main/basics/replaceFile';
import { z } from 'zod';

/** What stands in "latest.json" of the feed. */
const Latest = z.object({
  version: z.string().regex(/^\d+\.\d+\.\d+$/),
  /** The address of the new program, a ".tgz", seen from the feed. */
  file: z.string().min(1),
  sha256: z.string().regex(/^[0-9a-f]{64}$/),
});
type Latest = z.infer<typeof Latest>;

interface UpdaterOptions {
  /** The version that runs. */
  version: string;
  /** The folder that Corvane runs from. */
  program: string;
  /** Where a new version waits. */
  folder: string;
  onReady(version: string): void;
  fetch?: typeof fetch;
}

/**
 * Fetches a new version in the background and puts it in place of this one when Corvane ends. Feed
 * and file come over https only, and the file must have the digest that the feed names.
 */
export class Updater {
  readonly #options: UpdaterOptions;
  readonly #file: string;
  #ready: Latest | null = null;
  #startsAgain = false;

  constructor(options: UpdaterOptions) {
    this.#options = options;
    this.#file = join(options.folder, 'corvane.tgz');
  }

  /** `site` is the address of whoever publishes this Corvane. */
  async check(site: string): Promise<void> {
    const { version, program, folder, onReady } = this.#options;
    // A developer's checkout gets its changes another way.
    if (existsSync(join(program, '.git'))) return;

    const [major] = version.split('.');
    const feed = new URL(`/updates/${major}/latest.json`, site);
    const latest = Latest.parse(await (await this.#load(feed)).json());
    if (!isNewer(latest.version, version)) return;

    const { body } = await this.#load(new URL(latest.file, feed));
    await mkdir(folder, { recursive: true });
    await replaceFile(this.#file, (file) =>
      pipeline(Readable.fromWeb(body as ReadableStream), createWriteStream(file)),
    );
    await this.#demandDigest(latest);
    this.#ready = latest;
    onReady(latest.version);
  }

  /** For "Restart now": the new version starts by itself once this one has ended. */
  startAgain(): void {
    this.#startsAgain = true;
  }

  /** The last thing that Corvane does. */
  async install(): Promise<void> {
    const { program } = this.#options;
    if (this.#ready) {
      await this.#demandDigest(this.#ready);
      await replaceProgram(program, this.#file);
      await rm(this.#file);
    }
    if (this.#startsAgain) {
      const args = process.argv.slice(1);
      spawn(process.execPath, args, { cwd: program, detached: true, stdio: 'inherit' }).unref();
    }
  }

  async #load(address: URL): Promise<Response> {
    const { fetch: load = fetch } = this.#options;
    demandHttps(address.href);
    const response = await load(address);
    demandHttps(response.url);
    if (!response.ok) throw new Error(`${address} answered ${response.status}`);
    return response;
  }

  async #demandDigest({ version, sha256 }: Latest): Promise<void> {
    const hash = createHash('sha256');
    await pipeline(createReadStream(this.#file), hash);
    if (hash.digest('hex') === sha256) return;
    this.#ready = null;
    await rm(this.#file);
    throw new Error(`The file of version ${version} is not the one that was published`);
  }
}

function demandHttps(address: string): void {
  if (!address.startsWith('https://')) throw new Error(`Updates come over https, not ${address}`);
}

function isNewer(version: string, than: string): boolean {
  const [a, b] = [version, than].map((text) => text.split('.').map(Number));
  const at = a!.findIndex((part, i) => part !== b![i]);
  return at >= 0 && a![at]! > b![at]!;
}

/**
 * Puts every file and folder of the packed program in place of the one of that name. What it does
 * not hold stays, such as the installed packages. When one can't be replaced, all old ones come back.
 */
async function replaceProgram(program: string, packed: string): Promise<void> {
  const waiting = join(program, '.update', 'new');
  const old = join(program, '.update', 'old');
  await rm(join(program, '.update'), { recursive: true, force: true });
  await mkdir(waiting, { recursive: true });
  await mkdir(old);
  await promisify(execFile)('tar', ['-xzf', packed, '-C', waiting, '--strip-components=1']);

  const moved: [from: string, to: string][] = [];
  const move = async (from: string, to: string) => {
    await rename(from, to);
    moved.push([from, to]);
  };
  try {
    for (const name of await readdir(waiting)) {
      if (existsSync(join(program, name))) await move(join(program, name), join(old, name));
      await move(join(waiting, name), join(program, name));
    }
  } catch (failure) {
    for (const [from, to] of moved.reverse()) await rename(to, from);
    throw failure;
  }
  await rm(join(program, '.update'), { recursive: true, force: true });
}
