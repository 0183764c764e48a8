import type { DrawnItem } from '#forms/checks/formWalk';
import { findFaults } from '#forms/checks/validateItems';
import type { Component } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';
import type { TabPanel } from '../tabs/tabPanel';

/** Opens a tab, and the tabs around it. */
export function bringFieldOnActiveTab(tab?: Component): void {
  const tabs = tab?.findOwner('wux-tabpanel') as TabPanel | undefined;
  if (!tab || !tabs) return;
  tabs.bringForward(tab);
  bringFieldOnActiveTab(tabs.findOwner('wux-tabinnerpanel'));
}

function openPanels({ owner }: Component): void {
  if (!owner) return;
  if (owner instanceof Panel) owner.expand();
  openPanels(owner);
}

/** Opens all that hides a field, and gives it the focus. */
function showField(field: Component): void {
  openPanels(field);
  bringFieldOnActiveTab(field.findOwner('wux-tabinnerpanel'));
  field.focus();
}

/** Checks and marks these items, and shows the user the first invalid one. */
export function checkItems(drawn: Iterable<DrawnItem>): boolean {
  const [first] = findFaults(drawn);
  if (first) showField(first as Component);
  return !first;
}
