/*
 * Runs windows in a real page of 1200 by 800 and checks where they stand, what has the focus and
 * in which order they close. The tests share pageWindows, the group that a window joins when it is
 * shown and leaves when it is hidden, so whatever one test leaves open is destroyed before the
 * next. Lost focus is caught by a timer and positions follow a resized page a little later, which
 * is why some checks poll while others read at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../bars/toolbar';
import { Component } from '../base/component';
import { Button } from '../buttons/button';
import { DateField } from '../dates/dateField';
import { DropDown } from '../fields/dropDown';
import { mask, unmask } from '../masks/mask';
import '../menu/menu';
import { dragBy } from '../splitting/dragFixture';
import '../styles/sizes.css';
import { Window, type WindowSettings } from './window';
import { pageWindows } from './windowGroup';

const button = (name: string) => page.getByRole('button', { name, exact: true });
const areaOf = ({ element }: Component) => {
  const { left, top, width, height } = element.getBoundingClientRect();
  return [left, top, width, height];
};

/**
 * The given settings come last, so even an explicit undefined replaces a default, which lets a
 * test open a window without a width or height.
 */
function open(settings: WindowSettings): Window {
  const window = new Window({ title: 'Filter', width: 400, height: 200, ...settings });
  window.show();
  return window;
}

beforeEach(() => page.viewport(1200, 800));

afterEach(() => {
  for (const window of pageWindows.windows) window.destroy();
  document.body.replaceChildren();
  // The direction is an attribute of the body itself and would outlast the removal of its
  // children.
  document.body.dir = '';
});

test('a modal window opens in the middle, and Escape closes first its menu and then the window', async () => {
  let window: Window | undefined;
  new Button({
    text: 'Open',
    renderTo: document.body,
    handler: () => {
      const items = [{ xtype: 'button', text: 'More', menu: [{ text: 'Print' }] }];
      window = open({ modal: true, items, buttons: [{ text: 'Apply' }] });
    },
  });
  await userEvent.click(button('Open'));
  await expect.element(page.getByRole('dialog', { name: 'Filter' })).toBeVisible();
  // Centred: (1200 - 400) / 2 = 400 across and (800 - 200) / 2 = 300 down.
  expect(areaOf(window as Window)).toEqual([400, 300, 400, 200]);
  // The search for the first control covers only the body of the window, so neither the close tool
  // nor "Apply" gets the focus.
  await expect.element(button('More')).toHaveFocus();

  await userEvent.click(button('More'));
  await expect.element(page.getByRole('menuitem', { name: 'Print' })).toBeVisible();
  await userEvent.keyboard('{Escape}');
  expect([page.getByRole('menu').query(), window?.isDestroyed]).toEqual([null, false]);
  await userEvent.keyboard('{Escape}');
  expect(window?.isDestroyed).toBe(true);
  // The window noted the control in use when it opened and hands the focus back to it on closing.
  await expect.element(button('Open')).toHaveFocus();
  expect(pageWindows.windows).toEqual([]);
});

test('a button that was disabled while its request ran has the focus again after the message', async () => {
  const window = open({ modal: true, buttons: [{ text: 'Apply' }] });
  const apply = button('Apply').element() as HTMLButtonElement;
  apply.focus();
  apply.disabled = true;
  // The disabled button can't keep the focus, so the window takes it over. It still remembers the
  // button, because its focusin listener ignores the window's own element.
  await expect.element(page.getByRole('dialog', { name: 'Filter' })).toHaveFocus();
  const message = open({ modal: true, title: 'Error', buttons: [{ text: 'OK' }] });
  // This must come before the message closes: a window gives the focus back to its last control
  // only if that is enabled by then, and otherwise keeps it on its own element.
  apply.disabled = false;
  message.close();
  await expect.element(button('Apply')).toHaveFocus();
  window.close();
});

test.each([true, false])(
  'a window that opens under the mask of the page has the focus, and leads back to its opener (modal: %s)',
  async (modal) => {
    new Button({ text: 'Preview', renderTo: document.body });
    const preview = button('Preview').element() as HTMLElement;
    preview.focus();
    // The mask covers the opener before the window asks for the control in use, yet the button
    // must still be found as the one to return to.
    mask(document.body, 'Loading');
    const window = open({ modal, buttons: [{ text: 'Print' }] });
    unmask(document.body);
    // Removing the mask must not pull the focus out of the window. Without a modal window, the
    // opener gets the focus back only if the focus is inside at closing.
    expect(window.element.contains(document.activeElement)).toBe(true);
    window.close();
    expect(document.activeElement).toBe(preview);
  },
);

test('lists and pickers of a modal window lie over it and can be used, and Escape leaves the window', async () => {
  const state = new DropDown({
    fieldLabel: 'State',
    store: [
      ['OPEN', 'Open'],
      ['PAID', 'Paid'],
    ],
  });
  const date = new DateField({ fieldLabel: 'Delivery', value: new Date(2026, 1, 10) });
  // The window is only 100 pixels high, so that list and calendar must reach beyond its lower edge
  // and would show if they were cut off there.
  const window = open({ modal: true, height: 100, items: [state, date] });
  for (const [label, role] of [
    ['State', 'listbox'],
    ['Delivery', 'grid'],
  ] as const) {
    const floating = page.getByRole(role);
    await userEvent.click(page.getByLabelText(label));
    await userEvent.keyboard('{ArrowDown}');
    await expect.element(floating).toBeVisible();
    const { bottom } = floating.element().getBoundingClientRect();
    expect(bottom).toBeGreaterThan(window.element.getBoundingClientRect().bottom);
    // This Escape may close only what floats over the window. The one at the end of the test finds
    // nothing floating and closes the window itself.
    await userEvent.keyboard('{Escape}');
    expect([floating.query(), window.isVisible()]).toEqual([null, true]);
  }
  await userEvent.click(page.getByLabelText('State'));
  await userEvent.keyboard('{ArrowDown}');
  await userEvent.click(page.getByRole('option', { name: 'Paid' }));
  await userEvent.click(page.getByLabelText('Delivery'));
  await userEvent.keyboard('{ArrowDown}');
  await userEvent.click(page.getByRole('button', { name: '17' }));
  expect([state.getValue(), date.getValue()]).toEqual(['PAID', new Date(2026, 1, 17)]);
  await userEvent.keyboard('{Escape}');
  expect(window.isDestroyed).toBe(true);
});

test('a window that the user may not close stays open after three Escapes', async () => {
  const window = open({ modal: true, closable: false });
  // Browsers can close a modal dialog by themselves when Escape is repeated, so one key press
  // would not prove enough.
  await userEvent.keyboard('{Escape}{Escape}{Escape}');
  expect([window.isVisible(), window.tool('close')]).toEqual([true, undefined]);
  await expect.element(page.getByRole('dialog')).toBeVisible();
});

test('closing tells its steps, and listeners can refuse it', async () => {
  const told: string[] = [];
  const refused = new Set(['beforerender', 'beforeclose', 'beforehide']);
  const steps = [
    'beforeshow',
    'beforerender',
    'show',
    'beforeclose',
    'beforehide',
    'hide',
    'close',
    'destroy',
  ];
  // Set.delete returns true only the first time, so each of the three refusable steps is refused
  // once and allowed from then on.
  const note = (step: string) => () => {
    told.push(step);
    return !refused.delete(step);
  };
  const window = open({ listeners: Object.fromEntries(steps.map((step) => [step, note(step)])) });
  // The first call ended at the refused "beforerender". The window stayed hidden, so the next show
  // starts again from "beforeshow".
  expect(window.isVisible()).toBe(false);
  window.show();
  const drawing = ['beforeshow', 'beforerender'];
  for (const expected of [
    [...drawing, ...drawing, 'show', 'beforeclose'],
    ['beforeclose', 'beforehide'],
    ['beforeclose', 'beforehide', 'hide', 'close', 'destroy'],
  ]) {
    await userEvent.click(button('Close'));
    // Emptying the list here leaves only the steps of the next click for the next round. The
    // second round ends at the refused "beforehide", which must also take back the intent to
    // close.
    expect(told.splice(0)).toEqual(expected);
  }
  expect([window.isDestroyed, window.element.isConnected]).toEqual([true, false]);
});

test('a window that only hides keeps what was typed and can be shown again', async () => {
  const window = open({ hideOnClose: true, items: { xtype: 'component', tpl: '<input>' } });
  // The keys reach the input without a click, because the window has given it the focus on
  // opening.
  await userEvent.keyboard('12{Escape}');
  expect([window.isDestroyed, window.isVisible(), window.element.isConnected]).toEqual([
    false,
    false,
    false,
  ]);
  window.show();
  expect(document.querySelector('input')?.value).toBe('12');
});

test('a window is never larger than the page, and its body scrolls', () => {
  const items = { xtype: 'component', html: 'Orders', width: 3000, height: 2000 };
  const window = open({ width: undefined, height: undefined, autoHeight: true, items });
  // The content would need 3000 by 2000, but 8 pixels stay free on each side: 1200 - 16 = 1184 and
  // 800 - 16 = 784.
  expect(areaOf(window)).toEqual([8, 8, 1184, 784]);
  expect(window.getFrameHeight()).toBe(37);
  expect(window.body.scrollHeight).toBe(2000);
});

test('the user drags a window by its title bar, which stays in sight', () => {
  const move = vi.fn();
  const window = open({ listeners: { move } });
  const title = window.headerElement as HTMLElement;
  dragBy(title, 100, -50);
  expect(areaOf(window)).toEqual([500, 250, 400, 200]);
  expect(move.mock.calls).toEqual([[window, 500, 250]]);
  // Escape during the drag puts the window back where the drag began, and no "move" is fired for
  // it.
  dragBy(title, 50, 50, new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  expect(areaOf(window)).toEqual([500, 250, 400, 200]);
  dragBy(title, 2000, 2000);
  // The window stops at the right edge, 1200 - 400 = 800, while downwards it may leave the page
  // until 35 pixels are still in sight.
  expect(areaOf(window)).toEqual([800, 765, 400, 200]);
  // The close tool lies in the title bar, but a drag that starts on it must not move the window.
  dragBy(window.tool('close')?.element as Element, -500, -500);
  expect(areaOf(window)).toEqual([800, 765, 400, 200]);
  window.center();
  expect(areaOf(window)).toEqual([400, 300, 400, 200]);
  // The finished drags fired one event each. The cancelled drag, the one on the tool and the
  // centring fired none.
  expect(move).toHaveBeenCalledTimes(2);
});

test('a window keeps its position in the page when the page changes', async () => {
  const placed = new Window({ width: 400, height: 200 });
  placed.placeAt(document, 'br-br', [-20, -20]);
  placed.show();
  const dragged = open({});
  dragBy(dragged.headerElement as Element, 300, 0);
  // The aligned window stands 20 pixels from the lower right corner: 1200 - 400 - 20 = 780 and 800
  // - 200 - 20 = 580.
  expect([areaOf(placed), areaOf(dragged)]).toEqual([
    [780, 580, 400, 200],
    [700, 300, 400, 200],
  ]);
  await page.viewport(900, 600);
  // The dragged window stays at its place as far as the page has room: its left side goes from 700
  // back to 900 - 400 = 500.
  await expect.poll(() => areaOf(dragged)).toEqual([500, 300, 400, 200]);
  expect(areaOf(placed)).toEqual([480, 380, 400, 200]);
  document.body.dir = 'rtl';
  // The alignment is worked out anew on each showing, so "r" now means the left side and the 20
  // pixels count from there.
  placed.hide();
  placed.show();
  expect(areaOf(placed)).toEqual([20, 380, 400, 200]);
});

test('on a small page, a window keeps its buttons in reach, whatever its least size', async () => {
  const window = open({
    width: 1100,
    minWidth: 1100,
    minHeight: 700,
    buttons: [{ text: 'Apply' }],
  });
  expect(areaOf(window)).toEqual([50, 50, 1100, 700]);
  await page.viewport(900, 600);
  // The least size gives way to the page: min(1100px, 900px - 16px) is 884, and the height becomes
  // 600 - 16 = 584.
  await expect.poll(() => areaOf(window)).toEqual([8, 8, 884, 584]);
  const { right, bottom } = button('Apply').element().getBoundingClientRect();
  expect([right < 892, bottom < 592]).toEqual([true, true]);
});

test('a resizable window grows at its corner alone', () => {
  const window = open({ resizable: true });
  const corner = window.element.querySelector('[role=separator]') as Element;
  // The press makes the window hold its position, so that it no longer stays centred and the new
  // size goes to one side only.
  corner.dispatchEvent(new PointerEvent('pointerdown'));
  dragBy(corner, 60, 40);
  expect(areaOf(window)).toEqual([400, 300, 460, 240]);
  document.body.dir = 'rtl';
  window.center();
  corner.dispatchEvent(new PointerEvent('pointerdown'));
  dragBy(corner, -40, 0);
  // Centring put the left side at (1200 - 460) / 2 = 370. From right to left the right side, 370 +
  // 460 = 830, stays, so 40 more pixels of width move the left one to 330.
  expect(areaOf(window)).toEqual([330, 280, 500, 240]);
});

test('a collapsed window keeps its title bar where it was', () => {
  const window = open({ collapsible: true });
  const [left, top, width, height] = areaOf(window);
  window.collapse();
  // Only the title bar of 37 pixels is left, and its top is not centred anew for the smaller
  // height.
  expect(areaOf(window)).toEqual([left, top, width, 37]);
  window.expand();
  expect(areaOf(window)).toEqual([left, top, width, height]);
});

test('a press brings a window to the front, with what floats over it', async () => {
  const items = (text: string) => [{ xtype: 'button', text, menu: [{ text: 'Print' }] }];
  const first = open({ items: items('One') });
  const second = open({ items: items('Two') });
  second.placeAt(first.element, 'tl-tl', [100, 100]);
  // This point lies in both windows, the first from 400, 300 and the second from 500, 400, so the
  // hit tells which is in front. The button "One" stays uncovered at the upper left.
  const inFront = () => document.elementFromPoint(600, 450)?.closest('dialog');
  expect([inFront(), pageWindows.getActive()]).toEqual([second.element, second]);
  await userEvent.click(button('One'));
  expect([inFront(), pageWindows.getActive()]).toEqual([first.element, first]);
  // The menu must lie over the window that has just come to the front, or this click would not
  // reach it.
  await userEvent.click(page.getByRole('menuitem', { name: 'Print' }));
  expect(pageWindows.windows).toEqual([second, first]);
});

test.each(['disable', 'hide', 'destroy'] as const)(
  'after "%s" of the control with the focus, its window hears the keys',
  async (end) => {
    const handler = (pressed: Button) => pressed[end]();
    const window = open({ modal: true, items: { xtype: 'button', text: 'Send', handler } });
    await userEvent.click(button('Send'));
    // The window looks after lost focus in a timer, not at once. If the focus stayed on the body,
    // the window would never hear the Escape below.
    await expect.poll(() => document.activeElement).toBe(window.element);
    await userEvent.keyboard('{Escape}');
    expect(window.isDestroyed).toBe(true);
  },
);

test('a window opened from a modal one outlives it, and named items have the focus at first', () => {
  const modal = open({ modal: true });
  const items = [new Component({ tpl: '<input>' }), new Button({ text: 'Go', itemId: 'GO' })];
  const hint = open({ items, defaultFocus: 'GO' });
  // All outside an open modal dialog is inert, so the second window has to stand inside it to be
  // usable.
  expect(modal.element.contains(hint.element)).toBe(true);
  expect(document.activeElement?.textContent).toBe('Go');
  modal.close();
  // Closing takes the dialog off the page with all that is in it, so the inner window must have
  // moved to the body before and still be open there.
  expect([hint.element.parentElement, hint.element.matches(':popover-open')]).toEqual([
    document.body,
    true,
  ]);
});
