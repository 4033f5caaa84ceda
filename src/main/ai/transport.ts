import { AiError, errorText, statusFailure } from './aiError';
import { bodyOf } from './answerBody';
import { parseAnswer } from './parseAnswer';
import type { ResolvedService } from './service';

const MOST_REDIRECTS = 3;

interface Sending {
  /** How long the whole exchange may take. */
  withinMs: number;
  /** Ends the exchange when the game master stops the work. */
  signal?: AbortSignal;
}

/**
 * Sends one request to a service and reads its answer. Whatever goes wrong fails with a sentence that
 * says what to do.
 */
export async function send<Answer>(
  service: ResolvedService,
  address: string,
  options: RequestInit,
  { withinMs, signal }: Sending,
  read: (answer: Response) => Promise<Answer>,
): Promise<Answer> {
  const timeUp = AbortSignal.timeout(withinMs);
  const ends = signal ? AbortSignal.any([signal, timeUp]) : timeUp;
  try {
    const answer = await withinHost(service, address, { ...options, signal: ends });
    if (answer.ok) return await read(answer);
    // Before it is shortened: of a key that is cut, the rest would stay.
    const body = await bodyOf(answer, service).catch(() => '');
    const note = errorText(withoutKey(String(body), service.key));
    const [kind, what, help] = statusFailure(answer.status, service, note);
    throw new AiError(kind, `${what}${note && ` (${note})`}. ${help}`);
  } catch (cause) {
    if (signal?.aborted) throw signal.reason;
    if (cause instanceof AiError) throw cause;
    const sentence = timeUp.aborted ? tooLate(service, withinMs) : unreachable(service);
    throw new AiError('passing', sentence, { cause });
  }
}

/** As `send`, for an answer in JSON. */
export async function call<Answer>(
  service: ResolvedService,
  address: string,
  options: RequestInit,
  sending: Sending,
): Promise<Answer> {
  const body = await send(service, address, options, sending, (answer) => bodyOf(answer, service));
  try {
    return parseAnswer(String(body));
  } catch {
    throw new AiError(
      'empty',
      `${service.info.name} sent back something that Corvane could not read.`,
    );
  }
}

/** `fetch` hands the key on to wherever it is led: so only the service's own host may lead it. */
async function withinHost(
  { info }: ResolvedService,
  address: string,
  options: RequestInit,
): Promise<Response> {
  let at = address;
  for (let redirects = 0; redirects <= MOST_REDIRECTS; redirects++) {
    const answer = await fetch(at, { ...options, redirect: 'manual' });
    const location = answer.status >= 300 && answer.status < 400 && answer.headers.get('location');
    if (!location) return answer;
    const next = new URL(location, at);
    if (next.origin !== new URL(at).origin) {
      throw new AiError(
        'setup',
        `${info.name} sent the request on to ${next.host}. Your key was not sent there. What to do: check the Address in AI services.`,
      );
    }
    at = next.href;
  }
  throw new AiError(
    'setup',
    `${info.name} sent the request round in circles. Check the Address in AI services.`,
  );
}

function tooLate({ info }: ResolvedService, withinMs: number): string {
  const extra =
    info.kind === 'image'
      ? '; untick some style examples or tick “Send smaller copies of the examples”'
      : '';
  return `${info.name} did not answer in time (Corvane waited ${Math.round(withinMs / 1000)} seconds). Busy services and big requests can take that long. What to do: press Try again in a minute${extra}; or pick another model or service in AI services.`;
}

function unreachable({ info, baseUrl }: ResolvedService): string {
  return info.local
    ? `Could not reach ${info.name} at ${baseUrl}. Is it running? What to do: start it, check the Address in AI services, then press Test.`
    : `Could not reach ${info.name}. The computer may be offline, or a firewall blocks it. What to do: check the internet connection, then press Try again.`;
}

/** Some services repeat the key that they refuse. */
function withoutKey(note: string, key: string | null): string {
  return key ? note.replaceAll(key, '(your key)') : note;
}
