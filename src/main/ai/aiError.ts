import type { AiService } from '@shared/ai/services';
import { parseAnswer } from './parseAnswer';

/** What has to happen before an answer can be had. */
export type AiFailure =
  /** Time: the service is out of reach, busy or slow. Whoever isn't in a hurry waits and asks again. */
  | 'passing'
  /** No service, key, credit or such model: every question ends like this until one of them is changed. */
  | 'setup'
  /** The service won't take this question. It would turn down others like it, too. */
  | 'refused'
  /** There was no answer to this question. The next one may have one. */
  | 'empty'
  /** The answer was cut off, or has the wrong form: asking once more often helps. */
  | 'broken';

/**
 * Why a service gave no answer: `kind` is for the program, and the sentence for the game master. It says
 * what to do, and can be worded anew at any time.
 */
export class AiError extends Error {
  constructor(
    readonly kind: AiFailure,
    message: string,
    options?: ErrorOptions,
  ) {
    super(message, options);
  }

  /** Whoever has more to ask can stop: nobody answers any more. */
  get endsAll(): boolean {
    return this.kind === 'passing' || this.kind === 'setup';
  }
}

const LONGEST_NOTE = 200;

/** What a service's answer says of its failure. */
export function errorText(body: string): string {
  try {
    const { error, message, errors } = parseAnswer(body);
    const said =
      (typeof error === 'string' && error) ||
      error?.message ||
      message ||
      (Array.isArray(errors) && errors.filter((each) => typeof each === 'string').join('; '));
    if (typeof said === 'string' && said) return said.slice(0, LONGEST_NOTE);
  } catch {
    // A web page, or what else stands between us and the service.
  }
  return body.replace(/\s+/g, ' ').trim().slice(0, LONGEST_NOTE);
}

interface Asked {
  info: AiService;
  model: string;
}

/** What a service means that answers with such a status: what happened, and what the game master can do. */
export function statusFailure(
  status: number,
  { info, model }: Asked,
  note: string,
): [kind: AiFailure, what: string, help: string] {
  const { name, keyUrl, kind, protocol } = info;
  const draws = kind === 'image';
  if (status === 401 || status === 403 || (status === 400 && /api key/i.test(note))) {
    const from = keyUrl ? ` from ${keyUrl}` : '';
    return [
      'setup',
      `${name} refused the API key`,
      `The key is wrong, was deleted, or is not allowed to use model “${model}”. What to do: in AI services, Replace the key with a fresh one${from}, then press Test.`,
    ];
  }
  if (status === 404) {
    return [
      'setup',
      `${name} does not know model “${model}” or the address is wrong`,
      'What to do: in AI services, press Fetch list and pick a model from the drop-down, then press Test.',
    ];
  }
  if (status === 429 && protocol === 'gemini-image') {
    return [
      'setup',
      `${name} says the key has no image allowance left`,
      'Free Gemini keys cannot make images. What to do: turn on billing for the key in Google AI Studio, or wait a while and press Try again.',
    ];
  }
  if (status === 402 || status === 429) {
    return [
      status === 402 ? 'setup' : 'passing',
      `${name} says the account is out of credit or got too many requests at once (${status})`,
      `What to do: check the balance and limits on ${name}’s website, wait a minute, then press Try again.`,
    ];
  }
  if (status >= 500) {
    const picture = draws ? ' the picture' : '';
    const examples = draws
      ? '; untick some style examples or tick “Send smaller copies of the examples” (big pictures take longer)'
      : '';
    return [
      'passing',
      `${name} had a problem on its own side (${status})`,
      `Its servers were busy or took too long to finish${picture}; your key and settings are fine, and nothing was charged for a failed request on most services. What to do: wait a minute and press Try again${examples}; or pick another model or service in AI services.`,
    ];
  }
  return [
    'refused',
    `${name} turned the request down (${status})`,
    'What to do: read the service’s note in brackets; often the prompt or the model needs changing. Press Try again after changing it.',
  ];
}
