/** The channels of a definition: "A" for all, one channel, or several joined by ",". */
type Channels = string | null;

/** A widget's entry in a layout. */
export interface WidgetEntry {
  WIDGET_ID: string;
  WI_CHANNEL_ID?: Channels;
  WGT_TITLE?: string;
  WIDGET_BUNDLE_KEY?: string;
  /** "N" hides the header. */
  WGT_HEADER_IND?: string;
  RESIZE_IND?: string;
  WIDGET_PXL_HT?: string | number;
  NO_OF_ROWS?: string | number;
  APPS_IN_A_ROW?: string;
  DEFAULT_WIDGET_IND?: string;
  /** "Y" while the widget is closed into the dock. */
  CLOSED_IND?: string;
  VER_NO?: string | number;
  POSITION?: string | number;
  BLOCK_POSITION?: string;
  CONTAINER_FLAG?: string;
  [field: string]: unknown;
}

export interface LayoutDefinition {
  LAYOUT_ID: string;
  LAYOUT_DISPLAY_NM?: string;
  LD_BUNDLE_KEY?: string;
  LAYOUT_LAYOUT?: string;
  /** Column widths in per cent, joined by ",". */
  LAYOUT_PROPORTION?: string;
  CONTEXT_APP_WIDGET?: string;
  LD_CHANNEL_ID?: Channels;
  /** The empty text when there are none. */
  CHILD_WIDGETS?: WidgetEntry[] | '';
  [field: string]: unknown;
}

export interface WorkspaceDefinition {
  WORKSPACE_ID: string;
  WORKSPACE_DISPLAY_NM?: string;
  BUNDLE_KEY?: string;
  /** "Y" for a workspace of the system, anything else for one that the user made. */
  SYSTEM_WORKSPACE_IND?: string;
  /** The system workspace from which the user made this one. */
  SYSTEM_WORKSPACE_ID?: string | null;
  WD_CHANNEL_ID?: Channels;
  WORKSPACE_LAYOUT?: string;
  WORKSPACE_ACTIVATE_HANDLER?: string;
  CHILD_LAYOUTS?: LayoutDefinition[];
  [field: string]: unknown;
}

export const widgetsOf = (layout?: LayoutDefinition): WidgetEntry[] => layout?.CHILD_WIDGETS || [];

const owner = { OD_PRODUCT: 'VARNEL', OD_SUB_PRODUCT: 'VARNEL', OD_GCIF: '-1', OD_USER_NO: '-1' };

/** Where a phone or tablet shows the requests that belong to no workspace of the user. */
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
