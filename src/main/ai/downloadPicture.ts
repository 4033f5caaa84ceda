import { setTimeout as wait } from 'node:timers/promises';
import { AiError } from './aiError';
import { bodyOf } from './answerBody';
import { type PictureData, TEXT_TIMEOUT } from './generateText';
import { noImage } from './pictureAnswer';
import { type ResolvedService, reachedAt } from './service';

const MOST_REDIRECTS = 3;
/** It is paid for by now, so a moment without a connection doesn't count. */
const TRIES = 3;
const PAUSE_MS = 1000;

/** Fetches a finished picture, from its service's hosts alone and without the key. */
export async function downloadPicture(
  address: string | undefined,
  service: ResolvedService,
  signal?: AbortSignal,
): Promise<PictureData> {
  for (let tries = 1; ; tries++) {
    try {
      return await fetchFromHosts(address ?? '', service, signal);
    } catch (cause) {
      if (signal?.aborted) throw signal.reason;
      if (cause instanceof AiError) throw cause;
      if (tries === TRIES) {
        const { name } = service.info;
        throw new AiError(
          'passing',
          `${name} made the picture, but it could not be fetched. What to do: check the internet connection, then press Try again.`,
          { cause },
        );
      }
      await wait(PAUSE_MS, undefined, { signal });
    }
  }
}

async function fetchFromHosts(
  from: string,
  service: ResolvedService,
  signal: AbortSignal | undefined,
): Promise<PictureData> {
  const timeUp = AbortSignal.timeout(TEXT_TIMEOUT);
  const ends = signal ? AbortSignal.any([signal, timeUp]) : timeUp;
  let address = from;
  for (let redirects = 0; redirects <= MOST_REDIRECTS; redirects++) {
    if (!isOwnHost(address, service)) throw noImage(service);
    const answer = await fetch(reachedAt(service.info, address), {
      redirect: 'manual',
      signal: ends,
    });
    const location = answer.status >= 300 && answer.status < 400 && answer.headers.get('location');
    if (location) {
      address = new URL(location, address).href;
      continue;
    }
    if (!answer.ok) {
      throw new AiError(
        'empty',
        `Could not download the image from ${service.info.name} (${answer.status}).`,
      );
    }
    return {
      bytes: await bodyOf(answer, service),
      mime: answer.headers.get('content-type') ?? 'image/png',
    };
  }
  throw noImage(service);
}

function isOwnHost(address: string, { info: { downloadHosts = [] } }: ResolvedService): boolean {
  if (!URL.canParse(address)) return false;
  const url = new URL(address);
  return (
    url.protocol === 'https:' &&
    downloadHosts.some((host) => url.hostname === host || url.hostname.endsWith(`.${host}`))
  );
}
