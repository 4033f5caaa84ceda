import { defineConfig } from 'vite';
import { halves } from './vite.config.ts';

/** The bridge: one plain script that runs before anything else of a page. */
export default defineConfig({
  resolve: { alias: halves },
  publicDir: false,
  build: {
    target: 'chrome120',
    lib: {
      entry: 'src/bridge/index.ts',
      formats: ['iife'],
      name: 'bridge',
      fileName: () => 'bridge.js',
    },
  },
});
