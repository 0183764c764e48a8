/*
 * Draws context menus in a real browser and checks both the markup and the behaviour on the page.
 * The first two tests turn returned strings into elements or compare them directly. The others put
 * the markup into a container, place it with a made-up mouse event and then use real taps and
 * keys. The module under test remembers the container it placed last, so a test that leaves a menu
 * open hands that state to the next one.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import '../../responsive/dropDowns';
import './contextMenu';
import { $ } from '../jquery';

const { getContextMenuHtml, createSubMenu, setContextMenu, hideContextMenu } = vq.util;

const leaf = (menu_id: string) => ({
  menu_id,
  display_key_nm: `<i>${menu_id}</i>`,
  child_nodes: [],
});
const tree = { menu_id: 'PAY', display_key_nm: 'Pay', child_nodes: [leaf('CARD')] };

const read = (markup: string) => {
  document.body.innerHTML = markup;
  return document.body.firstElementChild as HTMLElement;
};

beforeEach(() => {
  document.body.innerHTML = '';
});

it('draws entries with dividers and lists in lists', () => {
  const menu = read(
    getContextMenuHtml([
      { MENUID: 'OPEN', LABEL: '<b onclick="hit()">Open</b>', SEPERATE: 'Y' },
      { MENUID: 'MORE', LABEL: 'More', SUBMENU: [tree, leaf('CANCEL')] },
      { MENUID: 'NONE', LABEL: 'None', SUBMENU: [] },
    ]),
  );
  expect(menu.matches('ul.dropdown-menu.vq-dropdown-dynamic[data-context=submenu]')).toBe(true);
  expect(menu.firstElementChild?.className).toBe('divider');
  // A label may hold markup, but its script attribute is gone after cleaning.
  expect(menu.querySelector('[data-context-id=OPEN] b')?.outerHTML).toBe('<b>Open</b>');
  const path = '.dropdown-submenu > ul > .dropdown-submenu > ul > li > [data-context-id=CARD]';
  // The name of a node in a submenu is encoded instead, so its tags appear as plain text.
  expect(menu.querySelector(path)?.textContent).toBe('<i>CARD</i>');
  // An empty list still makes the entry a submenu entry. Its one child is the link, since no
  // nested list is drawn.
  const none = menu.querySelector('[data-context-id=NONE]')?.parentElement;
  expect([none?.className, none?.childElementCount]).toEqual([
    'dropdown dropdown-submenu vq-dropdown',
    1,
  ]);
});

it('takes the entries of the view when it gets none', () => {
  const scope = (entries: { MENUID: string; LABEL: string }[]) => ({
    context: { getContextMenuList: () => entries, getMenuRenderType: () => 'APP' },
  });
  expect([getContextMenuHtml([], scope([])), createSubMenu([])]).toEqual(['', '']);
  const menu = read(getContextMenuHtml('', scope([{ MENUID: 'OPEN', LABEL: 'Open' }])));
  expect(menu.className).toBe('pull-left vq-dropdown-dynamic vq-context-app');
});

it('stands at the pointer in a scrolled page, opens its lists by taps, and closes by key', async () => {
  document.body.innerHTML = `
    <div style="height: 3000px; position: relative; margin: 40px">
      <div id="menu" style="display: none">${getContextMenuHtml([{ MENUID: 'MORE', LABEL: 'More', SUBMENU: [tree] }])}</div>
    </div>`;
  scrollTo(0, 500);
  const container = $('#menu');
  // Each row has a pointer height and the edge of the menu expected there: at 200 the menu hangs
  // down from the pointer, at 770 it stands on it.
  for (const [clientY, edge] of [
    [200, 'top'],
    [770, 'bottom'],
  ] as const) {
    // Placing has to measure a hidden menu, so the round starts hidden and checks that it is
    // hidden again afterwards.
    container.hide();
    setContextMenu(new MouseEvent('contextmenu', { clientX: 60, clientY }), container);
    expect(container.is(':visible')).toBe(false);
    container.show();
    const { left, [edge]: end } = (container[0] as HTMLElement).getBoundingClientRect();
    expect([Math.round(left), Math.round(end)]).toEqual([60, clientY]);
  }
  await userEvent.click(page.getByText('More'));
  // An element that is not displayed has no client rectangles, so one rectangle shows that the
  // nested list has opened.
  expect(page.getByText('Pay').element().getClientRects().length).toBe(1);
  await userEvent.keyboard('{Escape}');
  expect(container.is(':visible')).toBe(false);
  // Escape has already cleared the placed menu, so this call must cope with having nothing to
  // hide.
  hideContextMenu();
});

it('the second half of a double tap on an entry spares what lies below the menu', async () => {
  // The button fills the whole window, so a second tap would land on it as soon as the first has
  // hidden the menu.
  document.body.innerHTML = `
    <button style="position: fixed; inset: 0">Orders</button>
    <div id="menu">${getContextMenuHtml([{ MENUID: 'OPEN', LABEL: 'Open' }])}</div>`;
  const below = vi.fn();
  document.querySelector('button')?.addEventListener('click', below);
  setContextMenu(new MouseEvent('contextmenu', { clientX: 60, clientY: 60 }), $('#menu').show());
  $('#menu').on('click', 'a', hideContextMenu);
  await userEvent.dblClick(page.getByText('Open'));
  expect($('#menu').is(':visible')).toBe(false);
  expect(below).not.toHaveBeenCalled();
});
