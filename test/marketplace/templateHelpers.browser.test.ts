import { expect, test } from 'vitest';
import '#kit/templateHelpers/helpers';
import '#marketplace/common/templateHelpers/helpers';
import { engine, loadCompiler } from '#workspace/templates/engine';

const texts = import.meta.glob<string>('../../src/marketplace/**/*.vqtpl', {
  query: '?raw',
  import: 'default',
  eager: true,
});

/** Returns the names that stand before a value, in `{{name value}}`, `{{#name value}}` or `(name value)`. */
const calledIn = (text: string): string[] =>
  [...text.matchAll(/{{(?!!)[^{}]*}}/g)].flatMap(([call]) =>
    [...call.replace(/"[^"]*"/g, '""').matchAll(/(?:{{#?|\()([\w-]+) /g)].map(
      ([, name = '']) => name,
    ),
  );

test('on any page, each template of the marketplace finds its helpers', async () => {
  await loadCompiler();
  const called = [...new Set(Object.values(texts).flatMap(calledIn))];
  expect(called).toContain('invoiceCell');
  expect(called.filter((name) => name !== 'else' && !engine.helpers[name])).toEqual([]);
});
