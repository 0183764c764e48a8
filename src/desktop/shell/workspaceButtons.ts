/*
 * Puts a button for each control of the user's own workspaces at the end of the tab strip, where a
 * click runs the control's handler.
 */
import type { Plugin } from '../toolkit/base/component';
import { createIconButton } from '../toolkit/base/iconButton';
import type { Tabs } from '../toolkit/tabs/tabs';
import { workspaceControls } from './workspaceControls';

/** Adds the controls for the user's own workspaces after the last tab. */
export class WorkspaceButtons implements Plugin {
  init(tabs: Tabs): void {
    for (const { itemId, label, handler, isOffered } of workspaceControls()) {
      const button = createIconButton('add-tab', `flaticon-${itemId}`, label);
      // Whether a control applies depends on the workspace on show, so this runs after the first
      // drawing and again at each tab change.
      const update = () => {
        button.hidden = !isOffered();
      };
      button.dataset.itemId = itemId;
      tabs.listen(button, 'click', handler);
      for (const event of ['afterrender', 'tabchange']) tabs.on(event, update);
      tabs.stripEnd.append(button);
    }
  }
}
