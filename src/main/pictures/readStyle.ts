import { AiError } from '@main/ai/aiError';
import { askAi } from '@main/ai/askAi';
import { copyToRead } from '@main/ai/preparePictures';
import { extractJson, textOf } from '@main/ai/readJson';
import type { Asked } from '@main/shell/handlers';
import { LONGEST_TAG, readStyleTags, STYLE_TAGS, type StyleTags } from '@shared/pictures/styles';

const LONG_SIDE_PX = 1024;

const SYSTEM = `You are an art historian who helps an image AI to copy the look of a picture. \
Describe its art style, not what it shows. Reply with JSON only, in this form: \
{"artist": "...", "period": "...", "medium": "...", "palette": "...", "light": "...", "detail": "...", "composition": "..."}. \
artist: the artist whose work it resembles most, or the school or tradition, such as "Arthur Rackham" or \
"vintage Scandinavian fairy-tale illustrators"; name a historical artist only where the resemblance is strong. \
period: the era and the movement. medium: materials and technique, such as "fine pen and ink cross-hatching, sepia watercolour wash". \
palette: the main colours. light: how light and shadow fall. detail: textures and surface details worth copying. \
composition: how the picture is framed, such as "asymmetric, rule of thirds, detailed foreground, hazy background". \
Short phrases, each under 25 words; an empty text ("") where you are unsure.`;

/** Has the writing service put a picture's style into words, as tags that wait to be kept. */
export function readStyle({ path }: { path: string }, asked: Asked) {
  const { campaign } = asked;
  const { name } = campaign.libraryPictureAt(path);
  const title = `Reading the style of ${name}`;
  return askAi(asked, { kind: 'pictures:readStyle', key: path, title }, async (generate) => {
    const file = campaign.assetFile(path) ?? '';
    const picture = await copyToRead(file, LONG_SIDE_PX).catch((cause) => {
      throw new Error('Could not read this picture', { cause });
    });
    const reply = await generate({
      system: SYSTEM,
      prompt: `Describe the art style of this picture ("${name}").`,
      images: [picture],
      json: true,
      maxTokens: 800,
    });
    return { tags: parseStyleTags(reply) };
  });
}

export function parseStyleTags(reply: string): StyleTags {
  if (!/\{[\s\S]*\}/.test(reply))
    throw new AiError('broken', 'The AI did not answer with style tags');
  const answer = extractJson(reply);
  const texts = STYLE_TAGS.flatMap((tag) => {
    const value = answer[tag];
    const isText = typeof value === 'string' || Array.isArray(value);
    return isText ? [[tag, textOf(value, LONGEST_TAG)]] : [];
  });
  return readStyleTags(Object.fromEntries(texts));
}
