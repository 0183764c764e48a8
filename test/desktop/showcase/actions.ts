/*
 * Supplies the showcase's toolbar and what its buttons lead to: a modal window with a small form,
 * a notice, and a menu. The window and the notice are both shown and returned, so a caller can go
 * on working with them.
 */
import { MessageWindow } from '#desktop/controls/notices/messageWindow';
import type { Item } from '#desktop/toolkit/base/container';
import { Window } from '#desktop/toolkit/windows/window';
import { buyers } from './contracts';
import { deliveryDate } from './forms';

/**
 * Called anew for the toolbar and for each window, so that no two menus share their item objects.
 */
const printMenu = () => [
  { text: 'Print', menu: [{ text: 'This contract' }, { text: 'All contracts' }] },
  { text: 'Send by e-mail', iconCls: 'flaticon-email' },
  { text: 'Archive', iconCls: 'flaticon-archive' },
  { xtype: 'separator' },
  { xtype: 'checkitem', text: 'Show amounts', checked: true },
];

export function openWindow(): Window {
  // The name hides the global window inside this function. The handlers may refer to it because
  // they run on a click, long after it has been assigned.
  const window = new Window({
    title: 'Postpone the delivery',
    modal: true,
    resizable: true,
    width: 420,
    items: {
      xtype: 'formpanel',
      items: [
        { xtype: 'dropdown', fieldLabel: 'Buyer', store: buyers, value: 'NASHIK' },
        deliveryDate(),
        { xtype: 'textfield', fieldLabel: 'Reason', allowBlank: false, marker: 'required' },
      ],
    },
    buttons: [
      { text: 'More', menu: printMenu() },
      { text: 'Postpone', cls: 'portal_pos_btn', handler: () => window.close() },
      { text: 'Cancel', cls: 'portal_neg_btn', handler: () => window.close() },
    ],
  });
  window.show();
  return window;
}

export function notify(): MessageWindow {
  const notice = new MessageWindow({
    title: 'Order 4720',
    html: 'The Directorate of Accounts has <b>placed</b> an order.',
    help: true,
  });
  notice.show();
  return notice;
}

/**
 * The flex value lets the bar fill the row beside the name in the showcase's head. openWindow and
 * notify can serve as handlers directly, since they take no parameters and ignore what a button
 * passes.
 */
export const actionBar = (): Item => ({
  xtype: 'toolbar',
  hasOverflowMenu: true,
  flex: 1,
  items: [
    { text: 'Postpone', iconCls: 'flaticon-calendar', handler: openWindow },
    { text: 'Contract', menu: printMenu() },
    { text: 'Notify', iconCls: 'flaticon-alert', handler: notify },
    { xtype: 'separator' },
    { text: 'Only new', isToggle: true, pressed: true },
    { text: 'Accept', disabled: true },
    { xtype: 'filler' },
    { iconCls: 'flaticon-pref_settings', tip: 'Settings' },
  ],
});
