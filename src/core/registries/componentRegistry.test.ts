import { beforeEach, expect, test, vi } from 'vitest';
import { untypedRegistry as VLCR } from './componentRegistry';

class First {}

let errors: ReturnType<typeof vi.spyOn>;

beforeEach(() => {
  errors = vi.spyOn(console, 'error').mockReturnValue(undefined);
  return () => errors.mockRestore();
});

test.each([
  ['members in another order', { LAYOUT: 'TAB', COMP_TYPE: 'A' }, First],
  ['a number for its text', { COMP_TYPE: 'B', POSITION: '1' }, First],
  ['the framework as the preferences write it', { COMPONENT: 'C', APPLICATION_FW: 'jqtbs' }, First],
  ['a member less', { COMP_TYPE: 'A' }, undefined],
  ['a member more', { COMP_TYPE: 'A', LAYOUT: 'TAB', ID: '1' }, undefined],
  ['another letter case', { COMP_TYPE: 'a', LAYOUT: 'TAB' }, undefined],
])('criteria with %s', (_, asked, found) => {
  VLCR.registerCmp({ COMP_TYPE: 'A', LAYOUT: 'TAB' }, First);
  VLCR.registerCmp({ COMP_TYPE: 'B', POSITION: 1 }, First);
  VLCR.registerCmp({ COMPONENT: 'C', APPLICATION_FW: 'JQTBS' }, First);
  expect(VLCR.getCmp(asked)).toBe(found);
  expect(errors).toHaveBeenCalledTimes(found ? 0 : 1);
});

test('a component is built with the caller’s arguments, then the options of its last registration', () => {
  class Chart {
    given: unknown[];
    constructor(...given: unknown[]) {
      this.given = given;
    }
  }
  const criteria = { ID: 'ZUV' };
  VLCR.registerCmp(criteria, First, { category: 'pie' });
  VLCR.registerCmp(criteria, Chart, { category: 'bar' });
  expect(VLCR.createInstance(criteria, { id: 1 })).toHaveProperty('given', [
    { id: 1 },
    { category: 'bar' },
  ]);
  VLCR.registerCmp(criteria, Chart);
  expect(VLCR.createInstance(criteria, { id: 1 })).toHaveProperty('given', [{ id: 1 }, undefined]);

  const warnings = vi.spyOn(console, 'warn').mockReturnValue(undefined);
  expect(VLCR.createInstance({ ID: 'UNKNOWN' })).toBeNull();
  expect(warnings).toHaveBeenCalledOnce();
  warnings.mockRestore();
});

test('plugins are woven in once, on the first lookup, around static and instance operations', () => {
  const steps: string[] = [];
  class View {
    name = 'orders';
    static draw() {
      steps.push('static draw');
    }
    draw(to: string) {
      steps.push(`${this.name} to ${to}`);
      return to;
    }
  }
  const criteria = { COMP_TYPE: 'WOVEN' };
  const older = new View();
  VLCR.registerPlugin(criteria, {
    draw: [
      function (this: View, to) {
        steps.push(`before ${this.name} ${to}`);
      },
      () => steps.push('after'),
    ],
  });
  VLCR.registerCmp(criteria, View);
  VLCR.getCmp(criteria);
  VLCR.getCmp(criteria);
  expect(older.draw('page')).toBe('page');
  expect(steps).toEqual(['before orders page', 'orders to page', 'after']);
  steps.length = 0;
  View.draw();
  expect(steps).toEqual(['before View undefined', 'static draw', 'after']);
});

test('a faulty plugin fails each lookup and leaves the class and the plugins before it as they are', () => {
  let calls = 0;
  class View {
    draw() {}
  }
  const criteria = { COMP_TYPE: 'FAULTY' };
  VLCR.registerCmp(criteria, View);
  VLCR.registerPlugin(criteria, { draw: () => calls++ });
  VLCR.registerPlugin(criteria, { draw: () => calls++, missing: () => {} });
  expect(() => VLCR.getCmp(criteria)).toThrow('missing');
  expect(() => VLCR.getCmp(criteria)).toThrow('missing');
  new View().draw();
  expect(calls).toBe(1);
});
