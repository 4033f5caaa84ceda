import { type LinkRequest, useWindow } from '@renderer/store/useWindow';
import { createContext } from 'react';
import type { MenuItem } from '../menus/MenuItem';

type About = LinkRequest['mustInclude'];

/** The card from whose texts the game master makes clues and secrets. */
export const SecretsFromContext = createContext<About>(undefined);

const MOST_LETTERS = 2000;

/** Makes a clue or a secret from words; `what` stands for them in the menu. */
export const secretItems = (words: string, what: string, about: About): MenuItem[] =>
  (['clue', 'secret'] as const).map((kind) => ({
    label: `Make a ${kind} from ${what}…`,
    hint: about ? `Tied to ${about.name} and a card you pick` : 'Tied to the cards you pick',
    onClick: () => {
      const text = words.trim().slice(0, MOST_LETTERS);
      useWindow.getState().openLink({ kind, text, mustInclude: about });
    },
  }));
