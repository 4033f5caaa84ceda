/** Said with every question, and telling nothing of what it is about. */
const SMALL_WORDS = new Set(
  `a an and any are as at be by can could do does far for from get has have he her his how i if in
  into is it its long many me much my of on or our she should some someone somebody that the their them
  they this to was we what when where which while who will with would you your`.split(/\s+/),
);

/** What a question is about, word by word. */
export const toldBy = (phrase: string): string[] =>
  (phrase.match(/[a-z0-9]+/g) ?? []).filter((word) => !SMALL_WORDS.has(word));

/** A word in any form. */
export interface Word {
  /** What all its forms begin with: quick to look for in a long text. */
  stem: string;
  forms: RegExp;
}

/** The last one may still be being typed. */
export const wordsIn = (told: readonly string[]): Word[] =>
  told.map((word, at) => wordOf(word, at === told.length - 1));

export const isIn = (text: string, { stem, forms }: Word) =>
  text.includes(stem) && forms.test(text);
export const hasAll = (text: string, words: readonly Word[]) =>
  words.every((word) => isIn(text, word));

/** Of "grabbed", "grab"; and "dispell" is often written so. */
const DOUBLED = /([a-z])\1(?:ing|ed)$|(l)l$/;
const ENDING = /(?:ing|ied|ies|ed|es|s|e|y)$/;

function wordOf(word: string, isBeginning: boolean): Word {
  let stem = word;
  if (word.length > 3) stem = word.replace(DOUBLED, '$1$2');
  if (word.length > 3 && stem === word) stem = word.replace(ENDING, '');
  const endings = `${stem.at(-1)}?(?:s|e|es|ed|en|er|ers|ing|y|ies|ied|ion|ions)?(?![a-z])`;
  const begun = isBeginning ? `${word}|` : '';
  return { stem, forms: new RegExp(`(?<![a-z])(?:${begun}${stem}${endings})`) };
}
