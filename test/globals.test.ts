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

it.each([
  "import { VRB } from '#core/texts'; VRB.getBundle();",
  'const read = ({ list: [VRB] }) => VRB.getBundle();',
  'globalThis.VRB.getBundle();',
  'router.open(town.length);',
])('asks for no import in %s', (code) => {
  expect(faultsIn(code)).toEqual([]);
});
