import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import { defineConfig, type Plugin } from 'vite';

const src = fileURLToPath(new URL('./src', import.meta.url));

/** Short names for the three halves and for what tests share; tsconfig.base.json holds the same. */
export const halves = {
  '@shared': `${src}/shared`,
  '@main': `${src}/main`,
  '@renderer': `${src}/renderer`,
  '@tests': `${src}/../tests`,
};

const FIRST = /(cinzel|alegreya)-latin-wght-normal/;

/** Fetches the faces of the first words with the page, not only once its styles are read. */
const facesAtOnce: Plugin = {
  name: 'faces-at-once',
  transformIndexHtml: {
    order: 'post',
    handler: (_html, { bundle = {} }) =>
      Object.keys(bundle)
        .filter((file) => file.endsWith('.woff2') && FIRST.test(file))
        .map((file) => ({
          tag: 'link',
          attrs: { rel: 'preload', as: 'font', href: `./${file}`, crossorigin: true },
        })),
  },
};

/** The styles of screens stand in a layer above the shared ones, without a word of it in each file. */
const screenLayer: Plugin = {
  name: 'screen-layer',
  enforce: 'pre',
  transform: {
    filter: { id: /\/styles\/screens\/[^/]+\.css$/ },
    handler: (code) => `@layer screens {\n${code}\n}`,
  },
};

/** The screens. */
export default defineConfig({
  // In some browsers the pages lie below an address that nobody knows beforehand.
  base: './',
  plugins: [react(), facesAtOnce, screenLayer],
  resolve: { alias: halves },
  build: {
    target: 'chrome120',
    rolldownOptions: {
      output: {
        codeSplitting: {
          // The desk opens with three files, not with sixty: each of them keeps the browser busy for a millisecond.
          groups: [
            { name: 'first', tags: ['$initial'], priority: 2 },
            { name: 'main', test: /renderer\/main\.tsx$/, priority: 1 },
            { name: 'desk', test: /desk\/DeskScreen\.tsx$/ },
          ],
        },
      },
    },
  },
});
