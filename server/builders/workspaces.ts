import type { Texts } from '../core/feature';
import { bundleOf, holdsWidgets, titleOf, type Widget } from './widgets';

const owner = { OD_PRODUCT: 'VUSER', OD_SUB_PRODUCT: 'VUSER', OD_GCIF: '-1', OD_USER_NO: '-1' };

/** Builds the slot of a widget in a layout. The widget gives the title and the kind. */
export const slot = (widget: Widget, fields = {}) => ({
  WIDGET_ID: widget.id,
  WGT_TITLE: titleOf(widget) ?? '',
  CONTAINER_FLAG: holdsWidgets(widget) ? 'Y' : 'N',
  WIDGET_BUNDLE_KEY: bundleOf(widget),
  WI_CHANNEL_ID: 'A',
  WGT_HEADER_IND: widget.base?.WIDGET_HEADER_IND ?? 'Y',
  CLOSED_IND: 'N',
  DEFAULT_WIDGET_IND: 'Y',
  BLOCK_POSITION: 'LEFT',
  APPS_IN_A_ROW: '1',
  NO_OF_ROWS: '',
  WIDGET_PXL_HT: '',
  RESIZE_IND: 'N',
  VER_NO: '1',
  ...fields,
});

export type Slot = ReturnType<typeof slot>;

/** Builds a layout that stacks its widgets. For a widget that needs other fields, pass its slot. */
export const layout = (id: string, widgets: (Widget | Slot)[], fields = {}) => ({
  LAYOUT_ID: id,
  LAYOUT_DISPLAY_NM: `LBL_${id}`,
  LD_BUNDLE_KEY: 'fulfilment',
  LAYOUT_LAYOUT: 'STACK',
  LAYOUT_PROPORTION: '',
  PARENT_LAYOUT: '',
  CONTEXT_APP_WIDGET: '',
  LD_CHANNEL_ID: 'A',
  POSITION: '1',
  ...owner,
  CHILD_WIDGETS: widgets.map((one, index) => ({
    POSITION: String(index + 1),
    ...('WIDGET_ID' in one ? one : slot(one)),
  })),
  ...fields,
});

/** Returns the declared widgets with these ids, in this order. */
export const chosen = (widgets: Map<string, Widget>, ...ids: string[]): Widget[] =>
  ids.flatMap((id) => widgets.get(id) ?? []);

export type Layout = ReturnType<typeof layout>;

/** Builds a workspace that stacks its layouts. */
export const workspace = (id: string, layouts: Layout[], fields = {}) => ({
  WORKSPACE_ID: id,
  WORKSPACE_DISPLAY_NM: `LBL_${id}`,
  BUNDLE_KEY: 'fulfilment',
  WORKSPACE_LAYOUT: 'STACK',
  SYSTEM_WORKSPACE_IND: 'Y',
  SYSTEM_WORKSPACE_ID: '',
  WD_CHANNEL_ID: 'A',
  CUSTOMSPACE_BLOCKPOSITION: 'RIGHT',
  WORKSPACE_ACTIVATE_HANDLER: '',
  POSITION: '1',
  ...owner,
  CHILD_LAYOUTS: layouts,
  ...fields,
});

export type Workspace = ReturnType<typeof workspace>;

/** Returns the title as users read it. The name of a system workspace is a key. */
export const workspaceName = (
  { BUNDLE_KEY, WORKSPACE_DISPLAY_NM: key }: Workspace,
  texts: Texts,
): string => texts[BUNDLE_KEY]?.[key] ?? key;

/** Returns the ids of the widgets in all layouts. */
export const placedWidgets = ({ CHILD_LAYOUTS }: Workspace): string[] =>
  CHILD_LAYOUTS.flatMap(({ CHILD_WIDGETS }) => CHILD_WIDGETS.map(({ WIDGET_ID }) => WIDGET_ID));

/** Builds the workspace "NAME_WS" with a single layout, "NAME_SWS", which has the same title. */
export const simpleWorkspace = (name: string, widgets: (Widget | Slot)[]): Workspace =>
  workspace(`${name}_WS`, [
    layout(`${name}_SWS`, widgets, { LAYOUT_DISPLAY_NM: `LBL_${name}_WS` }),
  ]);
