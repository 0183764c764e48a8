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

/** The next layout shows its widgets first, before those of the last one are taken down. */
const removalDelay = 500;

/** Has the layouts whose widgets are still to go, each with the function that cancels its timer. */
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
  // The removal would otherwise take the new widgets.
  if (removals.has(panel)) removeWidgets(panel);
  // The first of a stack stands for them all.
  const current = (isStacked(panel) && panel.owner?.items[0]) || panel;
  workspaceMetadata.setCurrentLayoutObj(current);
  workspaceMetadata.setCurrentLayoutId(getLayoutId(current.itemId));
  panel.loadingMode = isLaunchOpeningLayouts() ? 'A' : 'L';
  panel.renderWidgets();
  fillDock(panel);
}

/** Takes the widgets of a layout down a little later. Until then the user stays in the workspace. */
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
