import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LayoutDefinition } from '#metadata/holders/workspaces/definitions';
import type {
  Columns,
  LaunchData,
  LayoutPlace,
  WorkspacePlace,
} from '#workspace/contract/containers';
import { launchState } from './launchState';

/**
 * Returns the index of the layout that opens first: the one that a launch wants, else the one that
 * the address names, else the first. The address keeps the layout of the workspace before, so a layout
 * counts only when it is in the list.
 */
export function takeFirstLayout(layouts: LayoutDefinition[], uData: LaunchData): number {
  const placeOf = (id?: string) => layouts.findIndex(({ LAYOUT_ID }) => LAYOUT_ID === id);
  const wanted = placeOf(launchState.newLayoutId);
  launchState.newLayoutId = '';
  if (wanted >= 0) uData.LAYOUT_ID = layouts[wanted]?.LAYOUT_ID;
  return Math.max(placeOf(uData.LAYOUT_ID), 0);
}

/** Builds the columns of a layout into an element, and its widgets into them. Returns the columns. */
export function buildLayout(
  { WORKSPACE_ID, layoutManager }: Pick<WorkspacePlace, 'WORKSPACE_ID' | 'layoutManager'>,
  { LAYOUT_ID, LAYOUT_LAYOUT, LAYOUT_PROPORTION }: LayoutDefinition,
  elem: HTMLElement,
  uData?: LaunchData,
): Columns | undefined {
  workspaceMetadata.setCurrentLayoutId(LAYOUT_ID);
  const place: LayoutPlace = {
    elem,
    parent: elem,
    LAYOUT_ID,
    WORKSPACE_ID,
    layout: LAYOUT_LAYOUT,
    layoutProportion: LAYOUT_PROPORTION,
    ...(uData && { uData }),
  };
  const columns = LAYOUT_LAYOUT && VLCR.createInstance({ COMP_TYPE: LAYOUT_LAYOUT }, place);
  if (columns) place.layoutType = columns;
  layoutManager.widgetSelectionHandler({ ...place });
  return place.layoutType;
}

/**
 * Names the layout in the address. The workspace on screen need not open again for that, but the flag
 * may only stand while a change is on its way: otherwise it would swallow the user's next step.
 */
export function nameInAddress({ LAYOUT_ID }: LayoutDefinition, isFirst: boolean): void {
  // The app begins at the empty address, and the back key leads out of it from there.
  if (isFirst && isEmpty(vq.HashManager?.getHashData())) return;
  if (vq.HashManager?.updateHash({ LAYOUT_ID }, isFirst)) launchState.disableWSLaunch = true;
}
