import type { DrawnItem } from '#forms/checks/formWalk';
import { findFaults } from '#forms/checks/validateItems';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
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

/**
 * Opens the tabs around a field, and gives it the focus. The form may scroll to it, so the second tap of a hasty user
 * would hit something else.
 */
function showField(field: Component): void {
  dropSecondTap();
  bringFieldOnActiveTab(field.findOwner('wux-tabinnerpanel'));
  field.focus();
}

/**
 * Checks and marks these items, and leads the user to the first invalid one. The sections of all others open, too, or
 * their marks would go unseen.
 */
export function checkItems(drawn: Iterable<DrawnItem>): boolean {
  const faults = findFaults(drawn) as Component[];
  for (const field of faults) openPanels(field);
  const [first] = faults;
  if (first) showField(first);
  return !first;
}
