/*
 * Hands small sources, held as a map from path to text, to memberFaults and compares the messages
 * that come back. The first two tables put one class beside a fixed set of base classes. The last
 * table reads real files, expects no fault in them, then takes one "declare" away and expects a
 * message about that member.
 */
import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import { memberFaults } from '../scripts/memberFaults.mjs';
import { parseSources } from '../scripts/sources.mjs';

const faultsOf = (sources: Record<string, string>) =>
  memberFaults(parseSources(Object.entries(sources)));

/**
 * The bases are reached in several ways. In dateItem the chain runs from DateItem through
 * formItem(DateBox) to DateBox, Component and Observable, and DateBox is declared below its first
 * use. Plain stands outside that chain.
 */
const shared = {
  'src/core/events/observable.ts': 'export class Observable {}',
  'src/core/component.ts': `
    import { Observable } from './events/observable';
    export class Component extends Observable {}`,
  'src/core/plain.ts': 'export class Plain { declare id: string; size?: number }',
  'src/desktop/items.ts': `
    import type { Component } from '#core/component';
    export function formItem<Base extends ClassOf<Component>>(Base: Base) {
      return class FormItem extends Base {};
    }
    export function dateItem(kind: string) {
      return class DateItem extends formItem(DateBox) {};
    }
    export const footerWith = (height: number) => class extends DateBox {};
    class DateBox extends Component {}`,
};

/** The class is in a file that imports those above. */
const faultsIn = (code: string) => {
  const text = `
    import { Component } from '#core/component';
    import { Plain } from '#core/plain';
    import { dateItem, footerWith, formItem } from './items';
    ${code}`;
  return faultsOf({ ...shared, 'src/desktop/own.ts': text });
};

// A class field without a value is still defined once the base constructor has returned, so
// undefined replaces what that constructor had set. With formItem(Plain) a fault is due although
// Plain itself does not extend Component.
it.each([
  'class Own extends Component { size?: number }',
  'class Own extends Component { private size: unknown; declare id: string }',
  'class Middle extends Component {} class Own extends Middle { size?: number }',
  'class Own extends formItem(Plain) { size?: number }',
  "class Own extends dateItem('day') { size?: number }",
  'const Footer = footerWith(20); class Own extends Footer { size?: number }',
  'register(class Own extends Component { size?: number });',
  'function own<Base extends ClassOf<Component>>(Base: Base) { return class Own extends Base { size?: number } }',
])('misses the word in %s', (code) => {
  expect(faultsIn(code)).toEqual([
    'src/desktop/own.ts: write "declare size", or Own empties what its base has set there.',
  ]);
});

// These leave nothing to report: a declared field, one with a value, a static one, a getter, an
// abstract one, and classes whose base is not a Component.
it.each([
  'class Own extends Component { declare size?: number }',
  'class Own extends Component { size = 1; static place?: string; get width() { return 1; } }',
  'abstract class Own extends Component { abstract size: number }',
  'class Own extends Plain { size?: number }',
  'class Own { part?: Component }',
])('asks for no word in %s', (code) => {
  expect(faultsIn(code)).toEqual([]);
});

it.each([
  [
    'declare disabledDates?',
    'phone/fields/date/dateField',
    'phone/fields/base/formElements',
    'core/components/component',
    'core/events/observable',
  ],
  [
    'declare fieldLabel?',
    'desktop/toolkit/fields/field',
    'desktop/toolkit/base/component',
    'desktop/toolkit/base/emitter',
  ],
])('asks for %s, as %s stands on the class that draws', (word, field, ...bases) => {
  const names = [field, ...bases].map((name) => `src/${name}.ts`);
  const sources = Object.fromEntries(names.map((name) => [name, readFileSync(name, 'utf8')]));
  const own = String(sources[`src/${field}.ts`]);
  expect(own).toContain(word);
  expect(faultsOf(sources)).toEqual([]);
  const text = own.replace(word, word.replace('declare ', ''));
  // The slice drops the question mark, which the message does not repeat: "declare fieldLabel?" is
  // looked for as "declare fieldLabel".
  expect(faultsOf({ ...sources, [`src/${field}.ts`]: text }).join()).toContain(word.slice(0, -1));
});
