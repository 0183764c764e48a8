import { defineConfig } from 'vite';
import { templates } from '../scripts/templates/plugin.ts';

export default defineConfig({
  base: './',
  logLevel: 'error',
  plugins: [templates()],
  build: {
    outDir: 'build/bench',
    emptyOutDir: true,
    rolldownOptions: { input: 'bench/lists.html' },
  },
});
