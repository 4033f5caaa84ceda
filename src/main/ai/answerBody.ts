import type { AiKind } from '@shared/ai/services';
import { MB } from '@shared/basics/bytes';
import { AiError } from './aiError';
import type { ResolvedService } from './service';

/** However small it was packed. The longest lists of models have 2 MB; a picture can come as a text of 40. */
const MOST_MB = { text: 10, image: 64 } satisfies Record<AiKind, number>;

/** What a service answers, as long as that is no more than an answer can have. */
export async function bodyOf(answer: Response, { info }: ResolvedService): Promise<Buffer> {
  const most = MOST_MB[info.kind];
  const parts: Uint8Array[] = [];
  let bytes = 0;
  for await (const part of answer.body ?? []) {
    bytes += part.length;
    if (bytes > most * MB) {
      throw new AiError(
        'empty',
        `${info.name} sent over ${most} MB, more than any answer needs. What to do: press Try again, or choose another model or service in AI services.`,
      );
    }
    parts.push(part);
  }
  return Buffer.concat(parts);
}
