import { defineConfig } from 'vitest/config';
import { halves } from './vite.config.ts';

export default defineConfig({
  resolve: { alias: halves },
  test: { include: ['src/**/*.test.{ts,tsx}', 'tests/**/*.test.ts'] },
});
