/*
 * Checks the rules for using globals by running `globalFaults` over small sources made of strings.
 * Each table puts its code into the same file of the kit, and compares the complete list of
 * faults, so an extra fault fails a test as well.
 */
import { expect, it } from 'vitest';
import { globalFaults } from '../scripts/globalFaults.mjs';
import { parseSources } from '../scripts/sources.mjs';

/** The code is in a file of the kit, which may import the first of these files, and not the second. */
const faultsIn = (code: string) =>
  globalFaults(
    parseSources([
      [
        'src/core/texts.ts',
        'declare global { var VRB: object; var town: string } export { texts as VRB };',
      ],
      ['src/touch/router.ts', 'declare global { var router: object } export const router = {};'],
      ['src/kit/own.ts', code],
    ]),
  );

it.each([
  'const text = VRB.getBundle();',
  'const open = () => show(VRB);',
  'const own = new VRB();',
])('asks for an import in %s', (code) => {
  expect(faultsIn(code)).toEqual(['src/kit/own.ts uses the global VRB: import it.']);
});

// In turn: the name is imported, a parameter hides the global, the access names `globalThis`, and
// the last globals have no export that the kit may import.
it.each([
  "import { VRB } from '#core/texts'; VRB.getBundle();",
  'const read = ({ list: [VRB] }) => VRB.getBundle();',
  'globalThis.VRB.getBundle();',
  'router.open(town.length);',
])('asks for no import in %s', (code) => {
  expect(faultsIn(code)).toEqual([]);
});

// Browsers expose an element's id as a property of `window`, so a read that allows for a missing
// global could get an element instead. If the key is computed or the whole object is passed on, no
// single name can be reported.
it.each([
  ['globalThis.town?.length;', 'town'],
  ["const town = globalThis.town || 'Pune';", 'town'],
  ["globalThis.town ??= 'Pune';", 'town'],
  ['const { town: place } = window;', 'town'],
  ['const read = (name) => globalThis[name];', 'of any name'],
  ['const all = globalThis as unknown as Names;', 'of any name'],
])('finds that a text may provide what is read in %s', (code, name) => {
  expect(faultsIn(code)).toEqual([
    `src/kit/own.ts may take a text's id for the global ${name}: use \`ownGlobal\`.`,
  ]);
});

// An assignment reads nothing, and a plain read doesn't allow for a missing value. `scrollY` is
// not declared by the sources, and in the last case `window` is only a parameter.
it.each([
  "const town = ownGlobal('town');",
  "globalThis.town = 'Pune';",
  'const size = globalThis.town.length;',
  'const { scrollY } = window;',
  'const first = (window) => window.town;',
])('accepts %s', (code) => {
  expect(faultsIn(code)).toEqual([]);
});
