import { abilityOperations } from './abilities';
import { boardItemOperations } from './boardItems';
import { boardPictureOperations } from './boardPictures';
import { boardsTogetherOperations } from './boardsTogether';
import { boardViewOperations } from './boardView';
import { byIdOperations } from './byId';
import { cardPictureOperations } from './cardPictures';
import { cardOperations } from './cards';
import { cardsInPlayOperations } from './cardsInPlay';
import { cardViewOperations } from './cardViews';
import { linkKindOperations } from './linkKinds';
import { linkOperations } from './links';
import { linkWindowOperations } from './linkWindow';
import { moveOperations } from './moves';
import { partyKnowledgeOperations } from './partyKnowledge';
import { searchOperations } from './search';
import { secretOperations } from './secrets';
import { severalOperations } from './several';
import { sheetOperations } from './sheet';
import { storylineOperations } from './storylines';
import { storyMarkOperations } from './storyMarks';
import { timelinePart } from './timeline/operations';

/** What this subsystem can do to the open campaign; `Campaign` gathers it. */
export const boardOperations = {
  ...byIdOperations,
  ...cardsInPlayOperations,
  ...cardViewOperations,
  ...cardOperations,
  ...cardPictureOperations,
  ...abilityOperations,
  ...partyKnowledgeOperations,
  ...sheetOperations,
  ...searchOperations,
  ...boardViewOperations,
  ...boardItemOperations,
  ...boardPictureOperations,
  ...moveOperations,
  ...severalOperations,
  ...linkOperations,
  ...linkKindOperations,
  ...linkWindowOperations,
  ...secretOperations,
  ...boardsTogetherOperations,
  ...storylineOperations,
  ...storyMarkOperations,
  ...timelinePart,
};
export type BoardOperations = typeof boardOperations;
