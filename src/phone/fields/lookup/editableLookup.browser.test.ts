/*
 * Checks how a lookup takes a value, from a picked row or from typing, and when its icon opens the
 * list. `showLookupWin` is replaced by a mock before each test, so no window appears. The tests
 * play its part by calling `dblClickHandler` and `buttonHandler` themselves, as the window would
 * after a pick.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { vq } from '#core/root';
import { VFEC } from '#forms/formEvents';
import { openChoice } from '#test/phoneForms/openChoice';
import { replace } from '#test/replace';
import { itemId } from '#test/suites/forms/fields/stage';
import type { EditableLookup } from './editableLookup';

const fromParcels = { widgetId: 'PARCELS', dsKeyColumnId: 'NO' };
const search = page.getByRole('button', { name: 'Search' });

beforeEach(() => {
  replace(vq, 'showLookupWin', vi.fn());
});

test('a picked row goes to the handlers before and after its key is taken', async () => {
  const opened = await openChoice<EditableLookup>('LOOKUP', 'P-1', fromParcels);
  const { manager, field, stored, component } = opened;
  const heard: unknown[][] = [];
  for (const event of [VFEC.AFTER_SELECT, VFEC.CLEAR_LOOKUP]) {
    manager.registerHandler(event, itemId, (_form, _event, _id, ...given) => {
      // Reading the stored value inside the handler shows the order: 'P-1' before the key is
      // taken, '17' after it.
      heard.push([stored(), ...given]);
    });
  }
  // Outside a row the index is undefined, yet the form is still named.
  const place = [undefined, manager.formId];
  component.dblClickHandler(0, { NO: 17, CITY: 'Pune' });
  // An empty key is not taken, so 17 stays, but both events are raised all the same.
  component.buttonHandler.call({ ptScope: component }, 'TAKE', { NO: '' });
  expect(field.shown()).toBe('17');
  expect(heard).toEqual([
    ['P-1', { NO: 17, CITY: 'Pune', __LOOKUP_NAME: 'PARCELS' }, ...place],
    ['17', ...place],
    ['17', { NO: '', __LOOKUP_NAME: 'PARCELS' }, 'TAKE', ...place],
    ['17', ...place],
  ]);
});

test('a picked text is stored as the list shows it', async () => {
  const { field, stored, component } = await openChoice<EditableLookup>('LOOKUP', '', fromParcels);
  // The row holds encoded markup, so `&amp;` has to be decoded to `&` before it is stored.
  component.dblClickHandler(0, { NO: 'Lamps &amp; clocks' });
  expect([field.shown(), stored()]).toEqual(['Lamps & clocks', 'Lamps & clocks']);
});

test('an independent lookup opens its list, but takes no text until code enables it', async () => {
  const { manager, field } = await openChoice('INDPNDNT_LKUP', '', { resizableInd: 'Y' });
  // The input is disabled although the field takes input, so the icon still works.
  expect(field.isEnabled()).toBe(false);
  await search.click();
  const [config] = vi.mocked(vq.showLookupWin).mock.lastCall ?? [];
  expect([config?.lookUpComp, config?.fullScreenInd]).toEqual([true, true]);

  // Once code disables the field, the icon is dead too, and the count of calls stays at one.
  manager.setEnabledFields([itemId], false);
  document.querySelector<HTMLElement>('[data-item-id="vq-lookup-search"]')?.click();
  expect(vq.showLookupWin).toHaveBeenCalledOnce();
  manager.setEnabledFields([itemId], true);
  expect(field.isEnabled()).toBe(true);
});

test('leaving stores an invalid text without a mark, and the form fails for it', async () => {
  // Leaving clears the mark again, so the message first appears when the whole form is validated.
  const { manager, field, stored } = await openChoice('LOOKUP', '', { vType: 'EMAIL' });
  await field.enter('nobody');
  expect([stored(), field.messages()]).toEqual(['nobody', []]);
  expect(manager.isFormValid()).toBe(false);
  expect(field.messages()).toHaveLength(1);
});

test('in the form designer the icon opens nothing', async () => {
  const lookUpAfterLoad = vi.fn();
  const opened = await openChoice<EditableLookup>('LOOKUP', '', fromParcels);
  opened.manager.designerMode = true;
  // Designer mode is read when the events are attached, so the field must be drawn again after the
  // switch.
  Object.assign(opened.component, { lookUpAfterLoad }).reRender();
  await search.click();
  expect(lookUpAfterLoad).toHaveBeenCalledOnce();
  expect(vq.showLookupWin).not.toHaveBeenCalled();
});
