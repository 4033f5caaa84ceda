import { packOperations } from './books/packs';
import { bookPageOperations } from './handbook/bookPages';

export const rulebooksOperations = { ...packOperations, ...bookPageOperations };
