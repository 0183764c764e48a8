/*
 * Works number fields by their arrows, by drags and by keys, and compares the text on the screen
 * with the value in the model. The spinner tests cover steps, bounds and decimals. The slider
 * tests share openSlider, which waits until the thumbs are drawn, and then move them or change the
 * slider through the manager.
 */
import { describe, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { Slider } from '#phone/fields/slider/sliderField';
import { item } from '#server/builders/forms';
import { openNumbers } from './numberFixtures';

describe('a spinner', () => {
  test('steps by its own arrows, and stores a value beyond a bound as that bound', async () => {
    const bounded = item('BOXES', 'SPINNER', { minValue: '10', maxValue: '100', stepValue: '5' });
    const { all, field, stored } = await openNumbers([item('OTHER', 'SPINNER'), bounded], {
      BOXES: '12',
    });
    // Both spinners have such an arrow, and BOXES stands second, hence index 1. OTHER must still
    // be without a value at the end.
    const tap = (arrow: string) => userEvent.click(all(`[data-item-id="${arrow}"]`)[1] as Element);
    const state = () => [field('BOXES').shown(), stored('BOXES')];
    await tap('spin_up');
    expect(state()).toEqual(['17', '17']);
    // 17 goes down to 12, and the next step would give 7, which is below the minimum, so 10 is
    // stored.
    await tap('spin_down');
    await tap('spin_down');
    expect(state()).toEqual(['10', '10']);
    await field('BOXES').enter('150');
    expect(state()).toEqual(['100', '100']);
    expect(stored('OTHER')).toBeUndefined();
  });

  test('takes decimals from code, and an arrow leaves a text that is no number marked', async () => {
    const { manager, field, input, one, stored } = await openNumbers([item('WEIGHT', 'SPINNER')]);
    const stepUp = () => userEvent.click(one('[data-item-id="spin_up"]'));
    expect(input('WEIGHT').inputMode).toBe('numeric');
    manager.setDecimalPrecision('WEIGHT', 2);
    // An empty field counts from zero, and with two decimals one step is 0.01. The keyboard hint
    // changes to decimal as well.
    await stepUp();
    expect([input('WEIGHT').value, input('WEIGHT').inputMode]).toEqual(['0.01', 'decimal']);
    await field('WEIGHT').enter('2.555');
    expect([field('WEIGHT').shown(), stored('WEIGHT')]).toEqual(['2.55', '2.55']);

    // An arrow cannot count from this text. It leaves the text for the user to mend, with one
    // message and not a second one for the tap.
    await userEvent.fill(input('WEIGHT'), '1-2');
    await stepUp();
    expect(input('WEIGHT')).toHaveValue('1-2');
    expect(field('WEIGHT').messages()).toHaveLength(1);
  });
});

describe('a slider', () => {
  async function openSlider(stored?: unknown) {
    const opened = await openNumbers([item('DAYS', 'SLIDER_FIELD')], { DAYS: stored });
    await opened.untilFound('[role="slider"]');
    // Looked up on each call, because the number of thumbs can change during a test.
    const thumb = (index: number) => opened.all('[role="slider"]')[index] as HTMLElement;
    return { ...opened, thumb, shown: opened.field('DAYS').shown };
  }

  // The model keeps the value in the form it came in, text, list or number. The 0 must show as a
  // value and not as an empty field.
  test.each([
    ['20,40', '20, 40'],
    [[20, 40], '20, 40'],
    [0, '0'],
  ])('shows %j as it is stored', async (value, text) => {
    const { shown, stored } = await openSlider(value);
    expect([shown(), stored('DAYS')]).toEqual([text, value]);
  });

  test('stores a drag and a key, and a move raises "valuechange"', async () => {
    const { manager, one, thumb, stored } = await openSlider('20,40');
    const track = one('.noUi-base');
    // The scale runs from 0 to 100, so three quarters of the track's width is 75. Only the second
    // thumb moves, and 20 stays.
    const targetPosition = { x: track.offsetWidth * 0.75, y: 12 };
    await userEvent.dragAndDrop(thumb(1), track, { targetPosition });
    expect(stored('DAYS')).toBe('20,75');

    const moved = vi.fn();
    manager.registerHandler('valuechange', 'DAYS', (_form, _event, _id, value) => moved(value));
    thumb(0).focus();
    await userEvent.keyboard('{ArrowRight}');
    expect(stored('DAYS')).toBe('21,75');
    // The event may come later than the change in the model, so it is waited for.
    await vi.waitFor(() => expect(moved).toHaveBeenCalledWith('21,75'));
  });

  test('gets more thumbs from code, and keeps its value within new bounds', async () => {
    const { manager, shown, stored, thumb } = await openSlider('30');
    expect(manager.createSliderThumbs('DAYS', Number.NaN)).toBe(false);
    // Three thumbs are spread evenly from 0 to 100 and replace the single 30.
    expect(manager.createSliderThumbs('DAYS', 3)).toBe(true);
    expect([shown(), stored('DAYS')]).toEqual(['0, 50, 100', '0,50,100']);
    // The new minimum lifts the first thumb from 0 to 10. The maximum of 200 moves none, since 100
    // is still within it.
    manager.setMinValue('DAYS', 10);
    manager.setMaxValue('DAYS', 200);
    expect([shown(), stored('DAYS'), thumb(2).ariaValueMax]).toEqual([
      '10, 50, 100',
      '10,50,100',
      '200.0',
    ]);
  });

  test('without a value takes the place of its thumb from a tap on it', async () => {
    const { shown, stored, thumb } = await openSlider();
    expect(shown()).toBe('');
    // The thumb already stands at 0, so the tap moves nothing, yet it turns "no value" into a
    // stored 0.
    await userEvent.click(thumb(0));
    expect([shown(), stored('DAYS')]).toEqual(['0', '0']);
  });

  test('stands upright when code asks for it, and then rises from below', async () => {
    // If the page is too high for the browser's window, it is scaled, and a drag may end a pixel off.
    await page.viewport(360, 700);
    const { manager, one, thumb, stored } = await openSlider('30');
    (manager.findField('DAYS') as Slider).generateFieldSpecificEvents({ isVertical: true });
    const track = one('.noUi-base');
    // Measured from the top, while the values rise from below: a quarter of the way down is 75.
    const targetPosition = { x: 12, y: track.offsetHeight * 0.25 };
    await userEvent.dragAndDrop(thumb(0), track, { targetPosition });
    expect([thumb(0).ariaOrientation, stored('DAYS')]).toEqual(['vertical', '75']);
  });

  test('cannot be moved in view mode', async () => {
    const { field } = await openNumbers(
      [item('DAYS', 'SLIDER_FIELD')],
      { DAYS: '30' },
      { mode: 'view' },
    );
    await expect.poll(field('DAYS').shown).toBe('30');
    await field('DAYS').attemptInput();
    expect(field('DAYS').shown()).toBe('30');
  });
});
