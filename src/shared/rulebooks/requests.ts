import { type RequestTable, request } from '@shared/basics/contract';
import { Id, Position } from '@shared/basics/schemas';
import type { EntityView } from '@shared/cards/cards';
import { z } from 'zod';
import { bookReadRequests } from './bookReads';
import { bookRequests } from './bookRequests';
import { handbookRequests } from './handbookRequests';
import { importRequests } from './importRequests';
import { scanRequests } from './scanRequests';
import {
  type MonsterRow,
  type MonsterView,
  type RulesTexts,
  type SrdAttacks,
  SrdFilters,
  type SrdItem,
  type SrdSearchAnswer,
} from './srd';

/** The rules' spells, creatures, items and chapters. All but "srd:addCopy" answer without a campaign, too. */
export const rulebooksRequests = {
  ...bookReadRequests,
  ...bookRequests,
  ...importRequests,
  ...handbookRequests,
  ...scanRequests,

  'srd:search': request(SrdFilters).answers<SrdSearchAnswer>(),
  'srd:monster': request(z.object({ key: z.string().max(200) })).answers<MonsterView | null>(),
  'srd:monsters': request().answers<readonly MonsterRow[]>(),
  'srd:items': request().answers<readonly SrdItem[]>(),
  'srd:attacks': request().answers<SrdAttacks>(),
  'rules:srd': request().answers<RulesTexts>(),
  /** Makes a card of the campaign's own from an entry. */
  'srd:addCopy': request(
    z.object({
      key: z.string().min(1).max(200),
      boardId: Id,
      position: Position.optional(),
    }),
  ).answers<EntityView>(),
} satisfies RequestTable;
