import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { findBrowser } from './scripts/browser.mjs';
import { templateModules, templates } from './scripts/templates.ts';
import { answerRequests, requestsSeen } from './test/routes.ts';

const testTemplates = {
  packageFolder: 'templates',
  prefixes: { 'test/templates': 'zav/fulfilment/' },
};

export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: 'node',
          include: ['{src,server,test}/**/*.test.ts'],
          exclude: ['**/*.browser.test.ts', 'test/journeys/**'],
        },
      },
      {
        plugins: [templates({ ...templateModules, TEST_TEMPLATES: testTemplates })],
        // Found only in the middle of a run, a library would reload the page under test.
        optimizeDeps: {
          include: [
            '@noble/ciphers/aes.js',
            '@noble/ciphers/utils.js',
            'dayjs',
            'dayjs/plugin/customParseFormat',
            'handlebars/dist/handlebars.js',
            'jquery',
            'micro-rsa-dsa-dh/rsa.js',
            'sql.js',
          ],
        },
        test: {
          name: 'browser',
          include: ['src/**/*.browser.test.ts'],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions: { executablePath: findBrowser() } }),
            instances: [{ browser: 'chromium', viewport: { width: 360, height: 780 } }],
            commands: { answerRequests, requestsSeen },
          },
        },
      },
      {
        test: {
          name: 'journeys',
          include: ['test/journeys/**/*.test.ts'],
          testTimeout: 30_000,
          hookTimeout: 30_000,
        },
      },
    ],
  },
});
