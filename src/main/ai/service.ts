import type { AiChoice } from '@shared/ai/requests';
import { type AiService, providerById } from '@shared/ai/services';
import { AiError } from './aiError';

/** A service that can be asked. */
export interface ResolvedService {
  info: AiService;
  model: string;
  /** Without a slash at its end. */
  baseUrl: string;
  key: string | null;
}

/** The service that was chosen, or why it can't be asked yet. */
export function resolve(choice: AiChoice, key: string | null): ResolvedService {
  const info = providerById(choice.provider);
  if (!info) throw new AiError('setup', 'No AI service is chosen. Open Setup › AI services.');
  const { name, needsKey, protocol } = info;
  if (needsKey && !key) {
    throw new AiError('setup', `${name} needs an API key. Add it in Setup › AI services.`);
  }
  const model = choice.model.trim();
  if (!model && protocol !== 'sd-webui') {
    throw new AiError('setup', `Choose a model for ${name} in Setup › AI services.`);
  }
  const baseUrl = choice.baseUrl.replace(/\/+$/, '');
  if (!/^https?:\/\/[^/]/.test(baseUrl)) {
    throw new AiError('setup', `The address for ${name} is not a web address.`);
  }
  return { info, model, baseUrl: reachedAt(info, baseUrl), key };
}

/**
 * Where an address of a service is really asked.
 *
 * With `CV_AI_STAND_IN` nobody else is asked: tests and screenshots have a server on this computer that
 * speaks for all services. An address anywhere else is refused, for the keys would go there.
 */
export function reachedAt({ id }: AiService, baseUrl: string): string {
  const address = process.env.CV_AI_STAND_IN;
  if (!address) return baseUrl;
  const { hostname, origin } = new URL(address);
  if (!['127.0.0.1', 'localhost', '[::1]'].includes(hostname)) {
    throw new AiError('setup', 'CV_AI_STAND_IN must be an address of this computer.');
  }
  return `${origin}/${id}${new URL(baseUrl).pathname.replace(/\/$/, '')}`;
}

/** The stand-in takes any key, also where a computer has no store for them. Null without one. */
export const standInKey = (): string | null => (process.env.CV_AI_STAND_IN ? 'any-key' : null);
