import { defineConfig } from 'vite';
import { halves } from './vite.config.ts';

/** The core: its own code in one file, packages left where npm put them. */
export default defineConfig({
  resolve: { alias: halves },
  build: {
    target: 'node20',
    ssr: true,
    rollupOptions: { input: { core: 'src/main/index.ts' } },
  },
});
