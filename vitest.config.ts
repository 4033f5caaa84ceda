import { defineConfig } from 'vitest/config';
import { halves } from './vite.config.ts';

export default defineConfig({
  resolve: { alias: halves },
  test: {
    expect: { poll: { timeout: 10_000 } }, // the computer may have other things to do
    projects: [
      {
        extends: true,
        test: {
          name: 'corvane',
          include: ['src/**/*.test.{ts,tsx}', 'tests/**/*.test.ts'],
          exclude: ['**/*.page.test.ts'],
        },
      },
      {
        extends: true,
        test: {
          name: 'widgets',
          include: ['src/renderer/**/*.page.test.ts'],
          globalSetup: 'tests/kitPage.setup.ts',
          testTimeout: 60_000,
          hookTimeout: 60_000,
        },
      },
    ],
  },
});
