/*
 * Checks toolbars in a real browser, since the layout decides which items have room. The first
 * test covers the two groups of a bar, and the others its overflow menu. Observers report cut-off
 * items some time after a change, so the tests poll for what is seen before they use the menu.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { hideMenus } from '../menu/menu';
import '../menu/checkItem';
import { Toolbar, type ToolbarSettings } from './toolbar';

beforeEach(() => page.viewport(1200, 800));

afterEach(() => {
  hideMenus();
  document.body.replaceChildren();
});

const draw = (settings: ToolbarSettings) => new Toolbar({ ...settings, renderTo: document.body });
/**
 * Joins the texts of the items that can be seen. Cut-off items stay in `items`, so the visibility
 * has to be checked for each, including the CSS property.
 */
const seen = ({ items }: Toolbar) =>
  items
    .filter(({ element }) => element.checkVisibility({ visibilityProperty: true }))
    .map(({ element }) => element.textContent)
    .join('');
const more = page.getByRole('button', { name: 'More' });

test('the items after a filler stand at the end, and a text is a label', () => {
  const bar = draw({ items: [{ text: 'New' }, 'Orders', '->', { text: 'Help' }] });
  bar.insert(1, { text: 'Copy' });
  bar.doLayout();
  const group = (name: string) => bar.element.querySelector(`.x-toolbar-${name}`)?.textContent;
  expect([group('left'), group('right')]).toEqual(['NewCopyOrders', 'Help']);
  expect(bar.getHeight()).toBe(30);
  const right = bar.items.at(-1)?.element.getBoundingClientRect().right;
  expect(right).toBeGreaterThan(bar.element.getBoundingClientRect().right - 10);
});

test('what has no room runs from the overflow menu, and comes back in order', async () => {
  const ran = vi.fn();
  const names = [...'ABCDEFGHIJ'];
  const bar = draw({
    hasOverflowMenu: true,
    defaults: { handler: (button: { text: string }) => ran(button.text) },
    items: names.map((text) => ({ text, minWidth: 40 })),
  });
  await expect.poll(() => seen(bar)).toBe('ABCDEFGHIJ');
  await expect.element(more).not.toBeInTheDocument();

  // Ten items of at least 40 pixels need 400 or more, so a bar of 200 can't show them all.
  bar.setWidth(200);
  await expect.poll(() => seen(bar)).toBe('ABC');
  await userEvent.click(more);
  const entries = page.getByRole('menuitem');
  expect(
    entries
      .elements()
      .map(({ textContent }) => textContent)
      .join(''),
  ).toBe('DEFGHIJ');
  await userEvent.click(page.getByRole('menuitem', { name: 'J' }));
  expect(ran.mock.calls).toEqual([['J']]);
  // The pressed entry is gone with its menu, so the focus has to be back on the button that opened
  // it.
  expect(document.activeElement).toBe(more.element());

  bar.setWidth(900);
  await expect.poll(() => seen(bar)).toBe('ABCDEFGHIJ');
  // `seen` follows the order of `items`, so the order in the document is compared separately.
  expect([...bar.startGroup.children].map(({ textContent }) => textContent)).toEqual(names);
});

test('a bar or an item that was hidden at first finds its room, or stands in the menu', async () => {
  const bar = draw({
    hasOverflowMenu: true,
    hidden: true,
    width: 130,
    items: ['A', 'B', 'C'].map((text) => ({ text, minWidth: 80, hidden: text === 'C' })),
  });
  // Wait until the browser has noticed that the bar is hidden. No element shows that.
  await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  bar.show();
  // Two items of 80 pixels don't fit into 130, so B is cut off. C is hidden and needs no entry.
  await expect.poll(() => seen(bar)).toBe('A');
  await expect.element(more).toBeVisible();
  // With B hidden too, no item is left for the menu, so its button goes. C then takes the place of
  // B and has no room either.
  bar.items[1]?.hide();
  await expect.element(more).not.toBeInTheDocument();
  bar.items[2]?.show();
  await userEvent.click(more);
  await expect.element(page.getByRole('menuitem', { name: 'C' })).toBeVisible();
});

test('toggles, menus and fields of a narrow bar work in its overflow menu', async () => {
  const ran = vi.fn();
  const bar = draw({
    hasOverflowMenu: true,
    width: 60,
    items: [
      { text: 'Bold', isToggle: true, pressed: true },
      { xtype: 'separator' },
      { iconCls: 'flaticon-print', tip: 'Print', disabled: true },
      { text: 'Colour', menu: [{ text: 'Red', handler: () => ran() }] },
      { xtype: 'component', html: '<input aria-label="Page">' },
    ],
  });
  await expect.poll(() => seen(bar)).toBe('');
  // The menu is filled at each opening and emptied when it hides, so a second round shows that the
  // items survive the way there and back.
  for (let time = 0; time < 2; time++) {
    await userEvent.click(more);
    const bold = page.getByRole('menuitemcheckbox', { name: 'Bold' });
    await expect.element(bold).toBeChecked();
    await expect.element(page.getByRole('menuitem', { name: 'Print' })).toBeDisabled();
    await userEvent.fill(page.getByLabelText('Page'), '7');
    await userEvent.click(page.getByRole('menuitem', { name: 'Colour' }));
    await userEvent.click(page.getByRole('menuitem', { name: 'Red' }));
  }
  expect(ran).toHaveBeenCalledTimes(2);
  // The field itself moved into the menu, not a copy, so the bar has it back with the typed value.
  expect(bar.element.querySelector('input')?.value).toBe('7');
  await userEvent.click(more);
  await userEvent.click(page.getByRole('menuitemcheckbox', { name: 'Bold' }));
  // The entry presses the real button, which was on at first and is now off.
  expect(bar.items[0]?.element.ariaPressed).toBe('false');
  bar.destroy();
  expect(document.body.children).toHaveLength(0);
});
