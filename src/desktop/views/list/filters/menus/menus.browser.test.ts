/*
 * Tests the range menu and the text menu with dispatched input and key events. `open` puts the
 * menu into a shared variable, from which `type` and `pressEnter` take their fields, so it has to
 * run first. Fake timers stand in for the delay between Enter and "update".
 */
import '../../../../toolkit/toolkit';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { RangeMenu } from './rangeMenu';
import { TextMenu } from './textMenu';

beforeEach(() => {
  vi.useFakeTimers();
});

let menu: RangeMenu;
afterEach(() => {
  vi.useRealTimers();
  menu.destroy();
});

/** Shows the menu, and returns the number of its "update" events. */
function open<Opened extends RangeMenu>(opened: Opened) {
  menu = opened;
  const heard = vi.fn();
  opened.on('update', heard);
  opened.showAt(document.body);
  return heard;
}

function type(key: string, text: string): void {
  const input = menu.fields[key]?.input as HTMLInputElement;
  input.value = text;
  // Setting `value` in a script raises no event, so one is sent by hand. It must bubble, because
  // the menu listens on its own element and not on the fields.
  input.dispatchEvent(new InputEvent('input', { bubbles: true }));
}

const pressEnter = (key: string) =>
  menu.fields[key]?.input.dispatchEvent(
    new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }),
  );

test('an exact number and a range replace each other', () => {
  open(new RangeMenu({ menuItems: ['lt', 'gt', 'most', '-', 'eq'] }));
  type('lt', '9');
  type('gt', '5');
  expect(menu.getValue()).toEqual({ lt: '9', gt: '5' });
  type('eq', '7');
  expect(menu.getValue()).toEqual({ eq: '7' });
  // "most" empties only "eq", and "gt" leaves "most" alone. The text "a lot" stays in its field,
  // but `getValue` skips it as invalid.
  type('most', '8');
  type('gt', 'a lot');
  expect(menu.getValue()).toEqual({ most: '8' });
});

test('two presses of Enter in a row are told once, and a wrong value not at all', () => {
  const heard = open(new RangeMenu({ menuItems: ['gt'] }));
  type('gt', '5-');
  pressEnter('gt');
  expect(menu.hidden).toBe(false);
  type('gt', '5');
  pressEnter('gt');
  vi.advanceTimersByTime(400);
  menu.showAt(document.body);
  pressEnter('gt');
  // The first Enter would be told after 500 ms. The second one comes at 400 and starts the delay
  // again, so at 800 nothing has been heard, and the event comes at 900.
  vi.advanceTimersByTime(400);
  expect([heard.mock.calls.length, menu.hidden]).toEqual([0, true]);
  vi.advanceTimersByTime(100);
  expect(heard).toHaveBeenCalledOnce();
});

test('a value from another list replaces a typed text', () => {
  const lookup = { widgetId: 'CITIES', columnVal: 'CITY', extraParams: {} };
  const opened = new TextMenu({ menuItems: ['def', 'lkp'], ...lookup });
  const heard = open(opened);
  expect(opened.fields.lkp?.hidden).toBe(false);
  type('def', 'Pu');
  // Nothing is picked yet, so this call must neither close the menu nor empty the typed text.
  opened.setDefaultValue(opened);
  expect(opened.hidden).toBe(false);
  opened.fields.lkp?.setValue('Pune');
  opened.setDefaultValue(opened);
  expect([opened.getValue(), opened.hidden]).toEqual([{ lkp: 'Pune' }, true]);
  vi.advanceTimersByTime(1000);
  expect(heard).toHaveBeenCalledOnce();
  for (const key of ['def', 'lkp']) {
    type(key, 'Go');
    expect(opened.getValue()).toEqual({ [key]: 'Go' });
  }
});

test('without another list there is only a text to type', () => {
  // `extraParams` is left out, and the lookup field is shown only if all three settings are given.
  open(new TextMenu({ menuItems: ['def', 'lkp'], widgetId: 'CITIES', columnVal: 'CITY' }));
  expect(menu.fields.lkp).toMatchObject({ hidden: true, ctCls: 'hide-sf' });
});

test('the labels have the icons that the menu names by key', () => {
  open(new RangeMenu({ menuItems: ['lt', 'gt'], iconCls: { lt: 'flaticon-back' } }));
  const icons = menu.element.querySelectorAll('.x-form-item-label > .vq-picture');
  expect([...icons].map(({ className }) => className)).toEqual(['vq-picture flaticon-back']);
});
