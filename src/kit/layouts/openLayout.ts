import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LayoutDefinition } from '#metadata/holders/workspaces/definitions';
import type {
  Columns,
  LaunchData,
  LayoutConfig,
  LayoutContainerConfig,
} from '#workspace/contract/containers';
import { launchState } from './launchState';

/**
 * Returns the index of the layout that opens first: the one that a launch wants, or else the one in
 * the address, or else the first. The address may still name a layout of the previous workspace, so
 * a layout counts only if it is in the list.
 */
export function takeFirstLayout(layouts: LayoutDefinition[], uData: LaunchData): number {
  const indexOf = (id?: string) => layouts.findIndex(({ LAYOUT_ID }) => LAYOUT_ID === id);
  const wanted = indexOf(launchState.newLayoutId);
  launchState.newLayoutId = '';
  if (wanted >= 0) uData.LAYOUT_ID = layouts[wanted]?.LAYOUT_ID;
  return Math.max(indexOf(uData.LAYOUT_ID), 0);
}

/**
 * Builds the columns of a layout into an element, and its widgets into them. Returns the columns.
 */
export function buildLayout(
  { WORKSPACE_ID, layoutManager }: Pick<LayoutContainerConfig, 'WORKSPACE_ID' | 'layoutManager'>,
  { LAYOUT_ID, LAYOUT_LAYOUT, LAYOUT_PROPORTION }: LayoutDefinition,
  elem: HTMLElement,
  uData?: LaunchData,
): Columns | undefined {
  workspaceMetadata.setCurrentLayoutId(LAYOUT_ID);
  const config: LayoutConfig = {
    elem,
    parent: elem,
    LAYOUT_ID,
    WORKSPACE_ID,
    layout: LAYOUT_LAYOUT,
    layoutProportion: LAYOUT_PROPORTION,
    ...(uData && { uData }),
  };
  const columns = LAYOUT_LAYOUT && VLCR.createInstance({ COMP_TYPE: LAYOUT_LAYOUT }, config);
  if (columns) config.layoutType = columns;
  layoutManager.widgetSelectionHandler({ ...config });
  return config.layoutType;
}

/**
 * Adds the layout to the address. The workspace on screen need not open again for this, so the flag
 * stops that. The flag is set only if the address really changes, or it would suppress the user's
 * next step.
 */
export function nameInAddress({ LAYOUT_ID }: LayoutDefinition, isFirst: boolean): void {
  // The app begins at the empty address, from which the back key leaves the app.
  if (isFirst && isEmpty(vq.HashManager?.getHashData())) return;
  if (vq.HashManager?.updateHash({ LAYOUT_ID }, isFirst)) launchState.disableWSLaunch = true;
}
