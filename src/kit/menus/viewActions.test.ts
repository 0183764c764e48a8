/*
 * Builds ViewActions from small menu trees and checks the entries and the icon markup that come
 * out. The tests share one tree, and each makes its own ViewActions, so setting customMenus in one
 * does not affect another.
 */
import { expect, it } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import type { Flag } from '#core/values/flags';
import { ViewActions } from './viewActions';

const node = (menu_id: string, more = {}) => ({ menu_id, display_key_nm: menu_id, ...more });

/**
 * The first node has its view's id as its own, so it stands for the root and is never offered.
 */
const nodes = [
  node('ORDERS_VIEW', { view_id: 'ORDERS_VIEW' }),
  node('OPEN', { view_id: 'ORDERS_VIEW', child_nodes: [] }),
  node('MORE', { menu_separator: 'Y', context_type: 'ICON', child_nodes: [node('PRINT')] }),
];

const context = (FLD_CONTEXT_ACTION_IND: Flag = 'Y', child_nodes: typeof nodes | '' = nodes) =>
  new ViewActions({
    contextMenu: [{ child_nodes }],
    viewMD: { FLD_BUNDLE_KEY: 'orders', FLD_CONTEXT_ACTION_IND },
    parent: {},
  });

it('offers the entries below the root, named by the bundle of the view', () => {
  VRB.addBundle('orders', { LBL_OPEN: 'Open' });
  // MORE has no text in the bundle, so its label falls back to its key. The empty child list of
  // OPEN yields no SUBMENU.
  expect(context().getContextMenuList()).toEqual([
    { MENUID: 'OPEN', LABEL: 'Open' },
    {
      MENUID: 'MORE',
      LABEL: 'MORE',
      TYPE: 'ICON',
      SEPERATE: 'Y',
      SUBMENU: [node('PRINT')],
    },
  ]);
});

it('offers only what the view and the record allow', () => {
  const menu = context();
  menu.customMenus = ['MORE', 'PRINT'];
  // PRINT is allowed but lies below MORE, and only the nodes at the top are filtered.
  expect(menu.getContextMenuList().map(({ MENUID }) => MENUID)).toEqual(['MORE']);
  expect(context('N').getContextMenuList()).toEqual([]);
  expect(context('Y', '').getContextMenuList()).toEqual([]);
  const none = new ViewActions({ contextMenu: '', viewMD: {}, parent: {} });
  expect([none.getContextMenuList(), none.getMenuRenderType()]).toEqual([[], '']);
});

it('shows the icons of a cell, with the leaves of each container', () => {
  const icon = (id: string, more = {}) => node(id, { view_id: 'V', context_type: 'ICON', ...more });
  // PAY has no ICON type but still gets an icon, because the type is checked on BOX before its
  // leaves are taken. HIDE fails that check.
  const inner = [node('PAY', { view_id: 'V' }), icon('<SEND>')];
  const menu = context('Y', [
    icon('OPEN'),
    node('HIDE'),
    icon('BOX', { container_flag: 'Y', child_nodes: inner }),
  ]);
  const markup = menu.getContextIconList();
  expect(
    [...markup.matchAll(/class="(\S+)" data-context-id="([^"]*)"/g)].map(([, ...one]) => one),
  ).toEqual([
    ['V_OPEN_ACTION', 'OPEN'],
    ['V_PAY_ACTION', 'PAY'],
    ['V_&lt;SEND&gt;_ACTION', '&lt;SEND&gt;'],
  ]);
  expect(context('N').getContextIconList()).toBe('');
});
