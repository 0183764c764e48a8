/*
 * Turns workspace metadata into dock entries and hands them to VCDM, whose listeners hear of the
 * app icons. The app dock is replaced on each call, so it can follow a change of layout, while the
 * workspaces are appended.
 */
import { publish } from '#core/registries/publish';
import { bundleText } from '#core/texts/bundleText';
import { frameworkText } from '#core/texts/frameworkText';
import { nameInBundle } from '#core/texts/nameInBundle';
import { stringToBoolean } from '#core/values/flags';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import { systemPreferences } from '#metadata/preferences/preferences';
import { type AppDockItem, VCDM } from './dockModel';

/**
 * The text under the widget's id comes first. If that is missing or empty, the title is looked up
 * in the same bundle.
 */
const labelOf = ({ WIDGET_ID, WIDGET_BUNDLE_KEY, WGT_TITLE }: WidgetEntry): string =>
  bundleText(WIDGET_BUNDLE_KEY, WIDGET_ID) || nameInBundle(WIDGET_BUNDLE_KEY, WGT_TITLE);

/** Fills the dock with the closed apps and the workspaces. */
export const dockController = {
  /** Several layouts may be visible at once. */
  initializeAppDock(workspaceId: string, ...layoutIds: string[]): void {
    const home: AppDockItem[] = workspaceMetadata.hasLandingTab() ? [{ isHomeIcon: 'Y' }] : [];
    const closedApps = layoutIds.flatMap((layoutId) =>
      workspaceMetadata
        .getAppsByLayoutId(workspaceId, layoutId)
        .filter(({ CLOSED_IND }) => CLOSED_IND === 'Y')
        .map((app) => ({ id: app.WIDGET_ID, label: labelOf(app), LAYOUT_ID: layoutId })),
    );
    // This replaces the earlier icons. The home icon comes first, then the closed apps in the
    // order of the given layouts.
    VCDM.populateAppDockModel([...home, ...closedApps]);
  },

  // Does not empty the list first, so a second call would add the same workspaces again.
  initializeVarnelDock(): void {
    const tabs = workspaceMetadata.getWorkspaceManager()?.items ?? [];
    for (const [varnelIndex, { itemId = '', title = '' }] of tabs.entries()) {
      // The landing page leads to the workspaces, but is not one of them.
      if (varnelIndex === 0 && workspaceMetadata.hasLandingTab()) continue;
      // The index counts all tabs: behind a landing page the first workspace gets 1, otherwise 0.
      VCDM.addToVarnelDockModel({ varnelId: itemId, varnelLabel: title, varnelIndex });
    }
    if (!stringToBoolean(systemPreferences.getDesignVarnelInd())) return;
    const varnelLabel = frameworkText('LBL_ZUV');
    VCDM.addToVarnelDockModel({ varnelId: 'addnewworkspace', varnelLabel });
  },
};

publish('vq.core.dock.controller', dockController);
