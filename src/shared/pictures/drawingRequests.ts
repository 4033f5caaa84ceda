import { question } from '@shared/ai/question';
import { type RequestTable, request } from '@shared/basics/contract';
import { Id } from '@shared/basics/schemas';
import { z } from 'zod';
import { drawing } from './drawn';
import { PromptTemplate, TemplateUse } from './promptFields';
import { ALL_STYLE_USES, type StyleExampleView, StyleIds, StyleTags } from './styles';

/** The words that a picture is drawn to. */
export const LONGEST_PROMPT = 4000;
export const SHORTEST_PROMPT = 10;
export const PicturePrompt = z.string().trim().min(SHORTEST_PROMPT).max(LONGEST_PROMPT);

export const LONGEST_CHANGE = 2000;
export const SHORTEST_CHANGE = 3;

export const PendingId = z.string().max(80);
const OneCard = z.object({ entityId: Id });
const Png64 = z.string().max(8_000_000);

/** A rough layout that goes along: a drawn one, or a picture under the campaign's assets. */
export const OutlineSend = z.union([
  z.object({ png: Png64 }),
  z.object({ path: z.string().min(1).max(500) }),
]);
export type OutlineSend = z.infer<typeof OutlineSend>;

/** What the core knows to say of a card's looks. */
export interface PictureSuggestion {
  subject: string;
  description: string;
  /** How much of a person is to be seen; "" for other cards. */
  figure: string;
}

const TemplateName = PromptTemplate.shape.name;
const OneTemplate = z.object({ name: TemplateName, use: TemplateUse });

/** Pictures that AI services draw and change, and the styles that they are drawn in. */
export const drawingRequests = {
  'entity:picturePrompt': request(OneCard).answers<PictureSuggestion>(),
  'entity:drawPicture': drawing(
    OneCard.extend({
      prompt: PicturePrompt,
      styleIds: StyleIds,
      smaller: z.boolean(),
      outline: OutlineSend.nullable(),
    }),
  ),
  /**
   * Changes a picture that waits, or a copy of a card's picture, to these words. What comes waits in
   * place of the one that waited.
   */
  'image:update': drawing(
    z.object({
      of: z.union([z.object({ pendingId: PendingId }), OneCard]),
      change: z.string().trim().min(SHORTEST_CHANGE).max(LONGEST_CHANGE),
      /** Leaves everything that is there as it is. */
      add: z.boolean(),
      /** Drawn on a clear ground, as large as it likes; and what each colour means. */
      marks: z
        .object({
          png: Png64,
          labels: z
            .array(z.object({ colour: z.string().max(20), label: z.string().max(200) }))
            .max(10),
        })
        .nullable(),
    }),
  ),
  'entity:keepPicture': request(
    OneCard.extend({ pendingId: PendingId, source: z.string().max(200) }),
  ),
  /** Throws a drawn picture away, whatever it was drawn for. */
  'image:discard': request(z.object({ pendingId: PendingId })),

  'style:list': request(z.object({ use: z.enum(ALL_STYLE_USES) })).answers<StyleExampleView[]>(),
  /** Asks for a picture to take the layout from; its path under the assets, or null. */
  'outline:upload': request().answers<string | null>(),
  /** Has the writing service put the style of a Library picture into words. */
  'pictures:readStyle': question(z.object({ path: z.string().min(1).max(500) }), {
    answer: z.object({ tags: StyleTags }),
    size: { sent: 1600, received: 200 },
  }),

  'promptTemplates:list': request(z.object({ use: TemplateUse })).answers<PromptTemplate[]>(),
  'promptTemplates:save': request(PromptTemplate.extend({ use: TemplateUse })),
  'promptTemplates:rename': request(OneTemplate.extend({ next: TemplateName })),
  'promptTemplates:remove': request(OneTemplate),
} satisfies RequestTable;
