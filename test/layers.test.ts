/*
 * Passes small maps of path and source text through `parseSources` to `layerFaults` and checks the
 * messages that come back. One table wants a certain fragment in the messages, the next wants no
 * message at all, and the last counts the faults of three files that import each other in a ring.
 */
import { expect, it } from 'vitest';
import { layerFaults } from '../scripts/layerFaults.mjs';
import { parseSources } from '../scripts/sources.mjs';

const faultsOf = (sources: Record<string, string>) =>
  layerFaults(parseSources(Object.entries(sources)));

// The last row has an empty text, so there the path alone must cause the fault.
it.each([
  ['src/core/a.ts', "import '#device/b';", 'core must not import device'],
  ['src/core/a.ts', "type B = import('#device/b').B;", 'core must not import device'],
  ['src/phone/a.ts', "import type { B } from '#touch/b';", 'phone must not import touch'],
  ['src/marketplace/a.ts', "await import('#phone/b');", 'marketplace must not import phone'],
  ['src/kit/lists/a.ts', "export * from '../../phone/b';", 'kit must not import phone'],
  ['src/kit/lists/a.ts', "import '#test/b';", 'kit must not import test'],
  ['server/a.test.ts', "import '#core/b';", 'server must not import core'],
  ['src/phone/a.ts', "import '../core/b';", 'begin with #core/'],
  ['src/phone/a.ts', "import '#phone/b';", 'within a layer are relative'],
  ['src/kit/views/a.ts', "import '../document/cleaner';", 'free of the page'],
  ['src/kit/views/a.ts', 'document.body.remove();', 'free of the page'],
  ['src/forms/a.ts', 'globalThis.document.body.remove();', 'free of the page'],
  ['src/kit/lists/a.ts', "import $ from 'jquery';", 'jQuery is not for this file'],
  ['src/workspace/a.ts', "import $ from 'jquery';", 'jQuery is not for this file'],
  ['src/tablet/a.ts', '', 'has no tablet'],
])('refuses in %s: %s', (file, text, fault) => {
  // The messages are joined, so a row also passes when further faults are reported beside the
  // expected one.
  expect(faultsOf({ [file]: text }).join()).toContain(fault);
});

// In the second row `document` is a property name and not the page, so a plain search for the word
// would refuse it.
it.each([
  ['src/phone/a.ts', "import '#kit/document/b'; import './b'; document.body.remove();"],
  ['src/kit/lists/a.ts', "import '../views/b'; const a = { document: order.document };"],
  ['src/kit/lists/a.browser.test.ts', "import '../document/b'; import '#test/b';"],
])('allows in %s: %s', (file, text) => {
  expect(faultsOf({ [file]: text })).toEqual([]);
});

// The files import a to b to c, and `closing` decides whether c leads back to a. An import or
// export of a value closes the ring; a type import or an `import()` inside a function doesn't.
it.each([
  ["import { a } from './a';", 1],
  ["export { a } from './a';", 1],
  ["import type { A } from './a';", 0],
  ["const load = () => import('./a');", 0],
])('counts the cycles that end in %s', (closing, cycles) => {
  const faults = faultsOf({
    'src/core/a.ts': "import './b';",
    'src/core/b.ts': "import './c';",
    'src/core/c.ts': closing,
  });
  expect(faults).toHaveLength(cycles);
});
