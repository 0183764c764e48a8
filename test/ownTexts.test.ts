import { readdirSync, readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import { forScreen } from '../scripts/templates/screenSizes';

/** These hold letters, news and sample screens, which are content and not part of the app. */
const content = /^(common\/messages|dashboard\/boxes|orders\/samples|services\/headers)\//;

/** These stay the same in every language. */
const names = /\b(Rs\.|INR|GST|GSTIN|ITR-6|Zav|DD-MM-YYYY|no-incidents|(en|hi)_[A-Z]{2})(?!\w)/g;

const attributes =
  /\s(?:title|alt|placeholder|aria-label|data-title|data-original-title)="([^"]*)"/g;

const templates = readdirSync('src/marketplace', { recursive: true, encoding: 'utf8' }).filter(
  (file) => file.endsWith('.vqtpl') && !content.test(file),
);

/** Returns the texts that a template writes itself, without those that its expressions insert. */
function textsIn(template: string): string[] {
  const markup = template.replace(/\{\{.*?\}\}/gs, '');
  const shown = [...markup.matchAll(attributes)].map(([, text = '']) => text);
  // A partial may hold only attributes.
  const between = markup.split(/<[^>]*>/).filter((text) => !/^\s*[\w-]+="/.test(text));
  return [...shown, ...between].filter((text) =>
    /[a-z]{2}/i.test(text.replace(names, '').replace(/&\w+;/g, '')),
  );
}

it.each(['phone', 'desktop'] as const)(
  'the templates of the marketplace take each text from a bundle (%s)',
  (size) => {
    const found = templates.flatMap((file) =>
      textsIn(forScreen(size, readFileSync(`src/marketplace/${file}`, 'utf8'))).map(
        (text) => `${file}: ${text.trim()}`,
      ),
    );
    expect(found).toEqual([]);
  },
);
