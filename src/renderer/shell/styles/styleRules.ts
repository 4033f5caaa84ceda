import type { StyleGroup } from './styleSettings';
import type { StyleKind } from './styleTargets';
import { isDarkColour, STYLE_FONTS, STYLE_SHADOWS, type StyleValues } from './styleValues';
import { GROUNDS, PAPER_TEXTURES } from './textures';

/*
 * The style rules of each group, to stand inside a rule for the screen, window or dialog. Where the
 * program's own styles read a token, the rules set that token and leave the rest to them: so whatever
 * is pressed, off or lit still shows it.
 *
 * They name elements in lists and not with ":is(…)": a browser would try a rule that ends so on every
 * card of a board. A list stands in a template with its commas.
 */

type GroupRules = { [Group in StyleGroup]?: (style: StyleValues) => string };

const PANELS = ['.dm-panel', '.parchment-sheet', 'section.panel', 'aside.panel'];
const PAPERS = [...PANELS, '.side'];
/** The heading a panel begins with. */
const TITLES = ['.panel-title', 'h2', 'h3'].map((title) => ` > ${title}:first-child`);
const FRAMED_BUTTONS = ['.ink-button', '.primary', '.wax', '.brass'];

/** A selector list with the same addition to each of its selectors. */
const appendToEach = (selectors: string[], suffix: string) =>
  selectors.map((selector) => selector + suffix).join(', ');

const frame = ({ corners, shadow }: StyleValues) =>
  `border-radius: ${corners}px; box-shadow: ${STYLE_SHADOWS[shadow]};`;

const paper = ({ paper, texture }: StyleValues) => `
  --paper: ${paper};
  --paper-fill: ${[...PAPER_TEXTURES[texture]!, 'var(--paper)'].join(', ')};
  background: var(--paper-fill);`;

const barFont = ({ barFont, barSize, barCaps }: StyleValues) => `
  font: 700 ${barSize}px/1.2 ${STYLE_FONTS[barFont]};
  ${barCaps === 'yes' ? 'text-transform: uppercase; letter-spacing: .05em;' : 'text-transform: none; letter-spacing: 0;'}`;

const barColours = ({ barColour }: StyleValues) => `
  background: ${barColour};
  border-bottom: 1px solid ${barColour === 'transparent' ? 'transparent' : 'rgba(91, 45, 22, .25)'};`;

const barText = ({ barColour }: StyleValues) =>
  `color: ${isDarkColour(barColour) ? '#f6e2b4' : '#4a2a14'};`;

/** The scale of the text follows its size, as the tokens have it for 12 pixels. */
const text = ({ font, size, textColour }: StyleValues) => `
  --t-ui: ${STYLE_FONTS[font]};
  --t-size: ${size}px; --t-xs: ${size - 1}px; --t-sm: ${size}px; --t-md: ${size + 1.5}px;
  --t-text: ${textColour}; --fg: ${textColour}; --fg-btn: ${textColour};
  color: var(--fg); font-family: var(--t-ui); font-size: var(--t-size);`;

const heads = ({ headFont, headSize }: StyleValues) =>
  `--t-head: ${STYLE_FONTS[headFont]}; --section-size: ${headSize}px;`;

const fields = ({ fieldH, fieldBg, labelStyle }: StyleValues) => `
  --field-h: ${fieldH}px; --field: ${fieldBg};
  ${labelStyle === 'beside' ? LABELS_BESIDE : ''}`;

const LABELS_BESIDE = `
  .field { display: grid; grid-template-columns: auto 1fr; align-items: center; gap: 3px 6px; }
  .field > .hint { grid-column: 2; }`;

const BUTTON_LOOKS: Record<string, string> = {
  wax: 'background: #8f2a21; border-color: #5e140d; color: #fbe9d0;',
  dark: 'background: #2a1f12; border-color: #000; color: #f3e5c4;',
  plain:
    'background: none; border-color: transparent; box-shadow: none; color: #8f2a21; text-decoration: underline; text-underline-offset: 2px;',
};

const buttons = ({ btnH, btnStyle }: StyleValues) => `
  --btn-h: ${btnH}px;
  ${btnStyle in BUTTON_LOOKS ? `${appendToEach(FRAMED_BUTTONS, ':enabled')} { ${BUTTON_LOOKS[btnStyle]} }` : ''}`;

const screen: GroupRules = {
  top: ({ topH, topRows, topButtons, clockPos }) => `
    --top-h: ${topH}px;
    .screen-actions .select { height: 26px; max-width: 230px; font-size: 12.5px; }
    ${clockPos === 'right' ? '' : '.screen-head > .clock { order: -1; }'}
    ${topRows === '2' ? TWO_ROWS : ''}
    ${topButtons === 'plain' ? BARE_WORDS : ''}`,
  frame: (style) => `
    ${PANELS} { ${frame(style)} }
    ${style.frame === 'window' ? titleBar(style) : ''}`,
  paper: (style) => `${PAPERS} { ${paper(style)} }`,
  // Where panels have title bars, the frame draws them.
  bar: (style) => (style.frame === 'window' ? '' : `.panel-title { ${barFont(style)} }`),
  btns: ({ winBtns }) => POP_OUT_BUTTONS[winBtns] ?? '',
  space: ({ gap, edge }) => `--panel-gap: ${gap}px; --panel-edge: ${edge}px;`,
  text: (style) => `${PAPERS} { ${text(style)} }`,
  heads: (style) => `${PAPERS} { ${heads(style)} }`,
  fields: (style) => `${PAPERS} { ${fields(style)} }`,
  buttons: (style) => `${PAPERS} { ${buttons(style)} }`,
  ground: ({ ground }) => `background: ${GROUNDS[ground]!.join(', ')};`,
  tools: ({ toolStyle }) => TOOL_COLUMNS[toolStyle] ?? '',
};

const TWO_ROWS = `
  .screen-head { flex-wrap: wrap; height: auto; min-height: var(--top-h); padding-block: 4px; }
  .screen-actions { order: 1; flex-basis: 100%; }`;

const BARE_WORDS = `
  .screen-actions .ink-button, .viewbar .ink-button {
    padding: 0 8px; border-color: transparent; background: none; box-shadow: none;
    color: var(--fg-btn); font-size: 13.5px; font-weight: 400;
  }
  .screen-actions .ink-button:hover, .viewbar .ink-button:hover { background: var(--hover); }`;

const titleBar = (style: StyleValues) => `
  ${TITLES.map((title) => appendToEach(PANELS, `:has(${title})`))} {
    padding: 0 14px 12px; overflow: clip;
  }
  ${TITLES.map((title) => appendToEach(PANELS, title))} {
    display: flex; align-items: center; gap: 6px; min-height: ${style.barH}px;
    margin: 0 -14px 8px; padding: 2px 14px 2px 8px;
    ${barColours(style)} ${barText(style)} ${barFont(style)}
  }`;

const POP_OUT_BUTTONS: Record<string, string> = {
  hover: `
    .pop-out { opacity: 0; transition: opacity .12s; }
    ${appendToEach([...PANELS, '.pointable'], ':is(:hover, :focus-within) .pop-out')} { opacity: 1; }`,
  none: '.pop-out { display: none; }',
};

const TOOL_COLUMNS: Record<string, string> = {
  icons: `
    .tools { width: 40px; padding: 2px; gap: 2px; }
    .tools h3 { display: none; }
    .tool { width: 34px; min-height: 34px; font-size: 0; }
    .tool svg { width: 18px; height: 18px; }`,
  iconsWords: `
    .tools { width: auto; }
    .tool { flex-direction: row; justify-content: flex-start; gap: 6px; min-height: 28px; padding: 0 8px; font-size: 12px; }`,
};

/** What desk windows and dialogs have in common, with the class names of their parts. */
const sheet = (bar: string, title: string, body: string): GroupRules => ({
  frame,
  paper,
  bar: (style) => `
    ${bar} {
      min-height: ${style.barH}px; ${barColours(style)}
      border-top-left-radius: inherit; border-top-right-radius: inherit;
    }
    ${title} { ${barText(style)} ${barFont(style)} }`,
  text: (style) => `${body} { ${text(style)} }`,
  heads: (style) => `${body} { ${heads(style)} }`,
  fields: (style) => `${body} { ${fields(style)} }`,
  buttons: (style) => `${body} { ${buttons(style)} }`,
});

const WINDOW_BUTTONS: Record<string, string> = {
  always: '.dw-ctl { opacity: 1; }',
  none: '.dw-ctl { display: none; }',
};

/** Which groups each kind of thing can have, and what they do there. */
export const STYLE_RULES: Record<StyleKind, GroupRules> = {
  screen,
  window: {
    ...sheet('.dw-bar', '.dw-title', '.dw-body'),
    btns: ({ winBtns }) => WINDOW_BUTTONS[winBtns] ?? '',
  },
  dialog: sheet('.cv-dialog-head', '.cv-dialog-head h2', '.cv-dialog-body'),
  page: {
    paper: (style) => `${PANELS} { ${paper(style)} }`,
    text: (style) => `${PANELS} { ${text(style)} }`,
    heads: ({ headFont, headSize }) =>
      `${appendToEach(PANELS, ' h2')} { font-family: ${STYLE_FONTS[headFont]}; font-size: ${headSize}px; }`,
    fields: (style) => `${PANELS} { ${fields(style)} }`,
    buttons: (style) => `${PANELS} { ${buttons(style)} }`,
    ground: ({ ground }) => `background: ${GROUNDS[ground]!.join(', ')};`,
  },
};
