import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { isLaunchOpeningLayouts } from '../launching/currentLaunch';
import { fillDock } from './fillDock';
import { getLayoutId, isStacked, type LayoutPanel } from './layouts';

declare global {
  interface VqJsutil {
    tabSelectionHandler: typeof selectLayout;
    tabDeSelectionHandler: typeof leaveLayout;
  }
}

/** In milliseconds. The next layout first shows its widgets, and then those of the last one are removed. */
const removalDelay = 500;

/** The layouts whose widgets will be removed, each with the function that cancels its timer. */
const removals = new WeakMap<LayoutPanel, () => void>();

function removeWidgets(panel: LayoutPanel): void {
  removals.get(panel)?.();
  removals.delete(panel);
  try {
    panel.removeWidgets();
  } catch (error) {
    LOGGER.error(`The widgets of ${panel.itemId} could not be removed.`, error);
    workspaceMetadata.setWorkspaceChangeAcceptable(true);
  }
}

/** Shows the widgets of a layout, and its closed ones in the dock. */
export function selectLayout(panel: LayoutPanel): void {
  // Removed now, since the timer would also remove the new widgets.
  if (removals.has(panel)) removeWidgets(panel);
  // The current layout of a stack is always the first.
  const current = (isStacked(panel) && panel.owner?.items[0]) || panel;
  workspaceMetadata.setCurrentLayoutObj(current);
  workspaceMetadata.setCurrentLayoutId(getLayoutId(current.itemId));
  panel.loadingMode = isLaunchOpeningLayouts() ? 'A' : 'L';
  panel.renderWidgets();
  fillDock(panel);
}

/** Removes the widgets of a layout a little later. Until then the user can't leave the workspace. */
export function leaveLayout(panel: LayoutPanel): void {
  workspaceMetadata.setWorkspaceChangeAcceptable(false);
  removals.get(panel)?.();
  removals.set(
    panel,
    panel.later(removalDelay, () => removeWidgets(panel)),
  );
}

Object.assign(vq.jsutil, {
  tabSelectionHandler: selectLayout,
  tabDeSelectionHandler: leaveLayout,
});
