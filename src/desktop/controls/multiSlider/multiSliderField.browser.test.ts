/*
 * Checks in a real browser that the numbers of a multi-thumb slider field agree wherever they
 * show: in what the field returns, in the hidden input that is sent and in the ARIA values of the
 * thumbs. The tests draw a field into the body, move thumbs by key, mouse or method, and then
 * compare these places. The body is emptied after each test, because the shared lookups search the
 * whole document.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../../toolkit/styles/sizes.css';
import { MultiSliderField, type MultiSliderSettings } from './multiSliderField';

/**
 * The body comes after the spread, so a test can replace the name or width but not where the field
 * is drawn.
 */
const draw = (settings: MultiSliderSettings = {}) =>
  new MultiSliderField({
    name: 'SHARE',
    fieldLabel: 'Share',
    width: 300,
    ...settings,
    renderTo: document.body,
  });

/**
 * This locator searches anew at each use, so it also finds thumbs drawn after this line ran.
 */
const thumbs = page.getByRole('slider', { name: 'Share' });
const sent = () => document.querySelector<HTMLInputElement>('[name=SHARE]')?.value;

beforeEach(() => page.viewport(1200, 800));

afterEach(() => {
  document.body.replaceChildren();
});

// Entries are cut to integers, so "12.7" gives 12. For "-3,x,7" on two thumbs, -3 is raised to 0,
// x leaves 80 alone, and 7 has no thumb to go to.
test.each<[unknown, unknown, number[]]>([
  [undefined, undefined, [0]],
  ['', '12.7', [12]],
  [[], undefined, [0]],
  ['20,80', undefined, [20, 80]],
  ['20,80', '150', [100, 80]],
  ['20,80', '-3,x,7', [0, 80]],
  [
    [20, 80],
    [90, 10],
    [90, 10],
  ],
])('a field of the value %j that is set to %j holds %j', (value, next, held) => {
  // The first field is never rendered, so reading and setting values has to work without any
  // elements.
  const fields = [new MultiSliderField({ value }), draw({ value })];
  for (const field of fields) {
    if (next !== undefined) field.setValue(next);
    expect([field.getValue(), field.getValue(held.length - 1)]).toEqual([held, held.at(-1)]);
  }
  expect(sent()).toBe(held.join());
  expect(thumbs.elements().map((thumb) => Number(thumb.ariaValueNow))).toEqual(held);
});

test('settings say how far a key moves a thumb, and that a press on the bar moves none', async () => {
  const field = draw({ value: '20', decimalPrecision: 1, keyIncrement: 2.5, clickToChange: false });
  field.focus();
  await userEvent.keyboard('{ArrowUp}');
  await userEvent.click(field.slider.element, { position: { x: 250, y: 12 } });
  expect(field.getValue()).toEqual([22.5]);
});

test('a thumb that the user moves changes what is sent, and may pass another one', async () => {
  const change = vi.fn();
  const field = draw({ value: '20,80', listeners: { change } });
  field.focus();
  await userEvent.keyboard('{ArrowUp}');
  // The listener gets the field, the new values and the old ones.
  expect([sent(), change.mock.calls]).toEqual(['21,80', [[field, [21, 80], [20, 80]]]]);
  await userEvent.keyboard('{End}');
  expect([sent(), field.input.dataset.numbers]).toEqual(['100,80', '100 – 80']);
  field.setMaxValue(90);
  expect([sent(), field.getValues()]).toEqual(['90,80', [90, 80]]);
  await userEvent.dragAndDrop(thumbs.nth(1), field.slider.element, {
    targetPosition: { x: 12, y: 12 },
  });
  expect(field.getValue(1)).toBeLessThan(5);
  expect(change.mock.lastCall?.[1]).toEqual(field.getValue());
  field.reset();
  // The three calls come from ArrowUp, End and the drag. Setting the maximum and resetting move
  // thumbs too, but report no change.
  expect([field.getValue(), change.mock.calls.length]).toEqual([[20, 80], 3]);
});

test('an upright slider is as high as its field, and its thumbs keep to the steps', () => {
  const field = draw({ value: 55, increment: 10, vertical: true, height: 100 });
  // With steps of 10, 55 goes up to 60 and 31 down to 30.
  expect([field.getValue(), field.setValue(31).getValue()]).toEqual([[60], [30]]);
  expect([sent(), thumbs.element().ariaValueNow]).toEqual(['30', '30.0']);
  const { top, bottom } = field.element.getBoundingClientRect();
  const track = field.element.querySelector('.noUi-connects')?.getBoundingClientRect();
  expect([track?.top, track?.bottom]).toEqual([top + 8, bottom - 8]);
});

test('a field that can not be changed shows a disabled slider', async () => {
  const field = draw({ value: 20, readOnly: true });
  field.disable();
  // Enabling must not lift the read-only state, so the key press that follows leaves 20 as it is.
  field.enable();
  field.focus();
  await userEvent.keyboard('{ArrowUp}');
  expect([sent(), field.slider.disabled]).toEqual(['20', true]);
  field.setReadOnly(false);
  field.focus();
  await userEvent.keyboard('{ArrowUp}');
  expect(sent()).toBe('21');
  field.destroy();
  expect(document.body.childElementCount).toBe(0);
});
