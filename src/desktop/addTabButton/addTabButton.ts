import { frameworkText } from '#core/texts/frameworkText';
import type { Component, Plugin } from '../toolkit/base/component';
import { createIconButton } from '../toolkit/base/iconButton';
import { Tabs } from '../toolkit/tabs/tabs';
import { ux } from '../ux';
import './addTabButton.css';

/** Settings of the tabs that the plug-in reads. */
interface AddTabSettings {
  addTabText?: string;
  /** Runs with the tabs as `this`. */
  onAddTabClick?(): void;
}

/** Adds a button after the last tab, with which users add a tab. */
export class AddTabButton implements Plugin {
  init(component: Component): void {
    if (!(component instanceof Tabs)) return;
    const tabs: Tabs & AddTabSettings = component;
    const name = frameworkText('LBL_ZUV', 'New workspace');
    const button = createIconButton('add-tab', 'flaticon-add', name);
    button.id = `${tabs.id}addTabButton`;
    if (tabs.addTabText) button.textContent = tabs.addTabText;
    // A press leaves the focus where it is.
    tabs.listen(button, 'mousedown', (event) => event.preventDefault());
    tabs.listen(button, 'click', () => tabs.onAddTabClick?.());
    tabs.stripEnd.append(button);
  }
}

declare global {
  interface VqUx {
    AddTabButton: typeof AddTabButton;
  }
}

ux.AddTabButton = AddTabButton;
