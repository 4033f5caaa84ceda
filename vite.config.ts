import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';

const src = fileURLToPath(new URL('./src', import.meta.url));

/** Short names for the three halves; tsconfig.base.json holds the same. */
export const halves = {
  '@shared': `${src}/shared`,
  '@main': `${src}/main`,
  '@renderer': `${src}/renderer`,
};

/** The screens. */
export default defineConfig({
  plugins: [react()],
  resolve: { alias: halves },
  build: { target: 'chrome120' },
});
