import type { Flag } from '#core/values/flags';

/** The channels of a definition: "A" for all, one channel, or several joined by ",". */
type Channels = string | null;

/** A widget in a layout. */
export interface WidgetEntry {
  WIDGET_ID: string;
  WI_CHANNEL_ID?: Channels;
  WGT_TITLE?: string;
  WIDGET_BUNDLE_KEY?: string;
  /** "N" hides the header. */
  WGT_HEADER_IND?: Flag;
  RESIZE_IND?: Flag;
  WIDGET_PXL_HT?: string | number;
  NO_OF_ROWS?: string | number;
  APPS_IN_A_ROW?: string;
  DEFAULT_WIDGET_IND?: Flag;
  /** "Y" while the widget is in the dock. */
  CLOSED_IND?: Flag;
  ISLOOKUP?: boolean | string;
  VER_NO?: string | number;
  POSITION?: string | number;
  BLOCK_POSITION?: string;
  CONTAINER_FLAG?: Flag;
  WGT_DISPLAY_NM?: string;
  /** What to launch on the widget's events, as JSON text. */
  JSON_STRING?: string;
  CONFIG_TYPE?: string;
}

/** The owner of a definition. "-1" stands for everybody. */
interface Owned {
  OD_PRODUCT?: string;
  OD_SUB_PRODUCT?: string;
  OD_GCIF?: string;
  OD_USER_NO?: string;
}

export type ColumnsKind = 'STACK' | 'TWO-COLUMN' | 'THREE-COLUMN' | 'N-COLUMN' | 'CAROUSEL';

export type WorkspaceKind = 'STACK' | 'TAB' | 'L-MENU' | 'R-MENU';

export interface LayoutDefinition extends Owned {
  LAYOUT_ID: string;
  LAYOUT_DISPLAY_NM?: string;
  LD_BUNDLE_KEY?: string;
  LAYOUT_LAYOUT?: ColumnsKind;
  /** In a menu, this layout is the parent. */
  PARENT_LAYOUT?: string;
  /** "Y" for a layout with children. */
  IS_PARENT_IND?: Flag;
  POSITION?: string | number;
  /** Column widths in per cent, joined by ",". */
  LAYOUT_PROPORTION?: string;
  CONTEXT_APP_WIDGET?: string;
  LD_CHANNEL_ID?: Channels;
  /** The empty text if there are none. */
  CHILD_WIDGETS?: WidgetEntry[] | '';
}

export interface WorkspaceDefinition extends Owned {
  WORKSPACE_ID: string;
  WORKSPACE_DISPLAY_NM?: string;
  BUNDLE_KEY?: string;
  /** "Y" for a workspace of the system. Any other value means that the user has made it. */
  SYSTEM_WORKSPACE_IND?: Flag;
  /** The system workspace from which the user has made this one. */
  SYSTEM_WORKSPACE_ID?: string | null;
  WD_CHANNEL_ID?: Channels;
  WORKSPACE_LAYOUT?: WorkspaceKind;
  LAYOUT_PROPORTION?: string;
  WORKSPACE_ACTIVATE_HANDLER?: string;
  WORKSPACE_UPGRADE_IND?: Flag;
  CHILD_LAYOUTS?: LayoutDefinition[];
  CUSTOMSPACE_BLOCKPOSITION?: string;
  /** The landing page stores the name on the workspace's card here. */
  ITEM_LABEL?: string;
  POSITION?: string | number;
  /** Goes back with a changed workspace, so that the server notices newer changes. */
  VERSION?: string;
}

export const widgetsOf = (layout?: LayoutDefinition): WidgetEntry[] => layout?.CHILD_WIDGETS || [];

const owner = { OD_PRODUCT: 'VARNEL', OD_SUB_PRODUCT: 'VARNEL', OD_GCIF: '-1', OD_USER_NO: '-1' };

/**
 * On a phone or tablet, this workspace shows the requests that belong to none of the user's
 * workspaces.
 */
export const additionalWorkspace: WorkspaceDefinition = {
  WORKSPACE_ID: 'ADDITIONAL_REQUEST',
  WORKSPACE_DISPLAY_NM: 'ADDITIONAL WORKSPACE',
  SYSTEM_WORKSPACE_IND: 'Y',
  WORKSPACE_LAYOUT: 'STACK',
  WD_CHANNEL_ID: 'M,T',
  CUSTOMSPACE_BLOCKPOSITION: 'RIGHT',
  POSITION: '1',
  WORKSPACE_ACTIVATE_HANDLER: '',
  ...owner,
  CHILD_LAYOUTS: [
    {
      LAYOUT_ID: 'ADDITIONAL_DISPLAY',
      LAYOUT_DISPLAY_NM: 'LBL_ADDITIONAL_DISPLAY',
      LAYOUT_LAYOUT: 'STACK',
      LAYOUT_PROPORTION: '33,84',
      POSITION: '1',
      LD_CHANNEL_ID: 'M,T',
      CONTEXT_APP_WIDGET: '',
      CHILD_WIDGETS: '',
      ...owner,
    },
  ],
};
