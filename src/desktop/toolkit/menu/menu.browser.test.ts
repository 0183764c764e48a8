/*
 * These tests drive menus with a real pointer and real keys, and judge them by what the page then
 * shows: open menu elements, the focused element and the calls that handlers received. A test
 * builds its own menu or button, opens it and checks the state after each gesture. Menus are
 * placed a little after they open, so positions are polled, while focus and menu counts are mostly
 * read at once. Open menus are also kept in a set outside the page, so the cleanup has to go
 * through hideMenus.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../bars/separator';
import { Component } from '../base/component';
import { byId } from '../base/componentTable';
import { Button } from '../buttons/button';
import './checkItem';
import { hideMenus, Menu } from './menu';

const item = (name: string) => page.getByRole('menuitem', { name, exact: true });
/**
 * A menu's element is on the page only while it is open, so this counts open menus. A menu with
 * `keys: false` has the role dialog and isn't counted.
 */
const menus = () => document.querySelectorAll('[role=menu]').length;
const focused = () => document.activeElement?.textContent;

// Expected positions rest on this size, and one test narrows the page to 900, so it is set anew
// before each test.
beforeEach(() => page.viewport(1200, 800));

afterEach(() => {
  // This comes before the body is emptied, because only hiding takes a menu out of the set of
  // shown ones and ends what it started when opening.
  hideMenus();
  document.body.replaceChildren();
  document.body.dir = '';
});

test('a menu in the corner is wholly in sight, and arrows reach and run an entry of its sub-menu', async () => {
  const ran = vi.fn();
  // Keeps just the text of the entry, so that the calls can be compared with plain arrays.
  const handler = (entry: unknown) => void ran((entry as { text: string }).text);
  const menu = new Menu({
    defaults: { handler },
    items: [
      { text: 'Open' },
      { xtype: 'separator' },
      { text: 'Refuse', disabled: true },
      {
        text: 'Export',
        menu: [
          { text: 'PDF', handler },
          { text: 'Excel', handler },
        ],
      },
    ],
  });
  const clicks = vi.fn();
  // An entry fires itemclick on the menu that directly holds it. Excel is in the sub-menu, so this
  // listener on the outer menu hears nothing, and the last check expects no calls.
  menu.on('itemclick', clicks);
  // The point is 5 pixels from the right and bottom edges of the 1200 by 800 page, so the menu has
  // to move to fit.
  menu.showAt({ left: 1195, top: 795 });
  await expect.poll(() => menu.element.getBoundingClientRect().right).toBeLessThanOrEqual(1200);
  expect(menu.element.getBoundingClientRect().bottom).toBeLessThanOrEqual(800);

  // Without `force` the click would wait for the disabled entry to become enabled. The entry
  // itself has to ignore it.
  await userEvent.click(item('Refuse'), { force: true });
  await userEvent.click(item('Export'));
  // Export gets the default handler as well, but an entry with a sub-menu only opens that, so
  // nothing has run yet.
  expect([menus(), ran.mock.calls]).toEqual([2, []]);
  await userEvent.keyboard('{Escape}');
  expect(menus()).toBe(1);

  await userEvent.keyboard('{End}{ArrowRight}');
  expect(focused()).toBe('PDF');
  await userEvent.keyboard('{ArrowLeft}');
  expect(focused()).toBe('Export');
  // Enter on Export is a click with the detail 0, so the sub-menu opens with the focus on PDF. One
  // step down leads to Excel, and running it closes the whole chain.
  await userEvent.keyboard('{Enter}{ArrowDown}{Enter}');
  expect([menus(), ran.mock.calls, clicks.mock.calls]).toEqual([0, [['Excel']], []]);
});

test('a menu whose content grows stays in sight', async () => {
  const button = Object.assign(document.createElement('button'), { textContent: 'Notes' });
  button.style.cssText = 'position: absolute; top: 700px';
  document.body.append(button);
  const content = new Component({ height: 20 });
  const menu = new Menu({ keys: false, items: [content] });
  // At a height of 20 the content fits between the button and the lower edge at 800. At 200 it no
  // longer does, so the menu has to go above the button, whose top is at 700.
  menu.showAt(button);
  content.setHeight(200);
  await expect.poll(() => menu.element.getBoundingClientRect().bottom).toBeLessThanOrEqual(700);
});

test('a menu leaves a scrolled page where it is, and mirrors itself with the page', async () => {
  document.body.innerHTML = '<div style="height: 3000px"></div>';
  document.body.dir = 'rtl';
  scrollTo(0, 500);
  const menu = new Menu({ items: [{ text: 'Export', menu: [{ text: 'PDF' }] }] });
  const areaOf = (one?: Element | null) => one?.getBoundingClientRect() ?? new DOMRect();
  // The point counts from the top of the page: 600 less the 500 scrolled gives 100 in the window.
  // From right to left, the menu extends leftwards from the point, so its right edge is at 600.
  menu.showAt({ left: 600, top: 600 });
  await expect.poll(() => areaOf(menu.element).right).toBe(600);
  // The focus moves into the menu as it opens. The unchanged scrollY shows that this didn't make
  // the browser scroll.
  expect([areaOf(menu.element).top, scrollY]).toEqual([100, 500]);
  // In a mirrored page the left arrow leads into the sub-menu and the right arrow leads back.
  await userEvent.keyboard('{ArrowDown}{ArrowLeft}');
  expect(focused()).toBe('PDF');
  const subMenu = document.activeElement?.closest('[role=menu]');
  await expect.poll(() => areaOf(subMenu).right).toBeLessThan(areaOf(menu.element).left + 2);
  await userEvent.keyboard('{ArrowRight}');
  expect(focused()).toBe('Export');
});

test('a menu that a double click opens at a point stays open until a click outside it', async () => {
  document.body.innerHTML = '<button>Record</button><p style="margin-top: 300px">Text</p>';
  const button = document.querySelector('button') as HTMLElement;
  const menu = new Menu({ items: [{ text: 'Export' }] });
  // The second click of the pair calls showAt again. On a menu that is already open this only
  // places it anew. As the target is a point, the menu doesn't know the button as its anchor.
  button.addEventListener('click', () => menu.showAt({ left: 100, top: 100 }));
  await userEvent.dblClick(button);
  expect(menus()).toBe(1);
  await userEvent.click(document.querySelector('p') as Element);
  expect(menus()).toBe(0);
});

test('pointing opens one sub-menu at a time', async () => {
  const menu = new Menu({
    items: [
      { text: 'Export', menu: [{ text: 'PDF' }, { text: 'Excel' }] },
      { text: 'Print', menu: [{ text: 'Page' }] },
    ],
  });
  menu.showAt({ left: 100, top: 100 });
  await userEvent.hover(item('Export'));
  await expect.element(item('Excel')).toBeVisible();
  await userEvent.hover(item('Print'));
  await expect.element(item('Page')).toBeVisible();
  // No polling is needed, since the other sub-menus are hidden in the same step, just before the
  // new one opens.
  expect(item('Excel').query()).toBeNull();
});

test('the menu of a button in a modal dialog can be used, and Escape closes only the menu', async () => {
  document.body.innerHTML = '<dialog></dialog>';
  const dialog = document.querySelector('dialog') as HTMLDialogElement;
  dialog.showModal();
  const ran = vi.fn();
  const button = new Button({
    id: 'tools',
    text: 'Tools',
    menu: { id: 'toolsMenu', items: [{ text: '<b>Print</b>', handler: ran }, { text: 'Copy' }] },
    renderTo: dialog,
  });
  const tools = page.getByRole('button', { name: 'Tools' });
  // The rest of the page can't be used while the dialog is modal, so the menu has to work in spite
  // of being opened from inside it.
  await userEvent.click(tools);
  expect(button.element.ariaExpanded).toBe('true');
  await userEvent.keyboard('{Escape}');
  expect([menus(), dialog.open, document.activeElement]).toEqual([0, true, button.element]);

  await userEvent.click(tools);
  // A second click on the button closes its menu and must not open it again.
  await userEvent.click(tools);
  expect(menus()).toBe(0);
  await userEvent.click(tools);
  // The name contains the tags themselves, which shows that the text of an entry isn't read as
  // markup.
  await userEvent.click(item('<b>Print</b>'));
  expect([menus(), ran.mock.calls.length, document.activeElement]).toEqual([0, 1, button.element]);

  await userEvent.click(tools);
  await userEvent.click(dialog, { position: { x: 2, y: 2 } });
  expect([menus(), button.element.ariaExpanded]).toEqual([0, 'false']);

  const next = new Button({ text: 'Next', renderTo: dialog });
  button.focus();
  // Escape gives the focus back to the button, so the next Enter opens the menu again. Tab finds
  // no further stop in it, so the menu closes and returns the focus first, and the browser then
  // moves on from the button to Next.
  await userEvent.keyboard('{Enter}{End}{Escape}{Enter}{Tab}');
  expect([menus(), document.activeElement]).toEqual([0, next.element]);
  button.destroy();
  // The button owns the menu made from its settings, so destroying the button also removes the
  // menu's id from the table.
  expect(byId('toolsMenu')).toBeUndefined();
});

test('an open menu goes along with its button when the page gets another size', async () => {
  const style = 'position: absolute; right: 10px';
  const button = new Button({
    text: 'Tools',
    style,
    menu: [{}],
    minWidth: 160,
    renderTo: document.body,
  });
  await userEvent.click(button.element);
  const rightEdge = () => (button.menu as Menu).element.getBoundingClientRect().right;
  // The button stays 10 pixels from the right edge, so the menu's edge should be at 1190 and then
  // at 890, without being opened again.
  for (const width of [1200, 900]) {
    await page.viewport(width, 800);
    await expect.poll(rightEdge).toBe(width - 10);
  }
});

test('entries tick, one of a group at a time, and a listener can refuse', async () => {
  const changes = vi.fn();
  const menu = new Menu({
    childType: 'checkitem',
    defaults: { staysOpen: true, listeners: { checkchange: changes } },
    items: [
      { text: 'Name', checked: true, listeners: { beforecheckchange: () => false } },
      { text: 'Price' },
      { text: 'Yes', group: 'paid', checked: true },
      { text: 'No', group: 'paid', menu: [{ text: 'Why' }] },
    ],
  });
  menu.showAt({ left: 0, top: 0 });
  // Name refuses its change, Price gets ticked, and Yes is already ticked, so its click changes
  // nothing. No then unticks Yes before it is ticked itself, though it also has a sub-menu.
  // `staysOpen` keeps the menu there for all four clicks.
  for (const { element } of menu.items) await userEvent.click(element);
  expect(menu.items.map(({ element }) => element.ariaChecked)).toEqual([
    'true',
    'true',
    'false',
    'true',
  ]);
  expect(changes.mock.calls.map(([entry, isChecked]) => [entry.text, isChecked])).toEqual([
    ['Price', true],
    ['Yes', false],
    ['No', true],
  ]);
});

test('a menu made for one use ends after the click, and a field in a menu keeps its keys', async () => {
  const ran = vi.fn();
  const menu = new Menu({
    once: true,
    items: [
      { xtype: 'component', html: '<input value="12">' },
      { text: 'Go', handler: (entry: { isDestroyed: boolean }) => ran(entry.isDestroyed) },
    ],
  });
  menu.showAt({ left: 0, top: 0 });
  const input = document.querySelector('input') as HTMLInputElement;
  await userEvent.click(input);
  // The arrow comes from the field and not from an entry, so the menu leaves it alone and the
  // focus stays in the input.
  await userEvent.keyboard('{Home}{ArrowDown}0');
  expect([menus(), document.activeElement]).toEqual([1, input]);
  await userEvent.click(item('Go'));
  await expect.poll(() => menu.isDestroyed).toBe(true);
  // The handler got false, since a menu for one use is destroyed only in a later task, after the
  // click is done.
  expect(ran.mock.calls).toEqual([[false]]);
});

test('a field in a menu tells its text as the menu closes, even if the pressed button has no focus', async () => {
  const menu = new Menu({ keys: false, items: [{ xtype: 'component', html: '<textarea>' }] });
  // Nothing has the focus at this point, so the opener is the body, which can't take it back. The
  // menu then has to blur the field itself.
  menu.showAt({ left: 0, top: 0 });
  const field = document.querySelector('textarea') as HTMLTextAreaElement;
  const told = vi.fn();
  field.addEventListener('change', () => told(field.value));
  await userEvent.type(field, 'Call Pune');
  // Safari fires no event in an element that leaves the page, so the text has to be told before.
  const remove = vi.spyOn(menu.element, 'remove');
  menu.hide();
  // A text field fires change as it loses the focus. Hiding does this at once, so there is nothing
  // to wait for.
  expect(told.mock.calls).toEqual([['Call Pune']]);
  expect(told).toHaveBeenCalledBefore(remove);
});
