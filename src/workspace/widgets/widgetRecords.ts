import type { Flag } from '#core/values/flags';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import type { ViewMetadata } from './viewRecords';

// These records are the server's description of a widget. A list without entries may be the empty
// text.

/** A view of a widget: the system's, or one that the user has saved. */
export interface SavedView {
  VIEW_ID?: string;
  VIEW_DISPLAY_NM?: string;
  DEFAULT_VIEW_IND?: Flag;
  IS_ENTITLED?: Flag;
  OD_GCIF?: string;
  OD_USER_NO?: string;
  /** "Y" for a view that the user has saved since the start. */
  CUSTOMIZE_IND?: Flag;
  /** Only the views of a search widget have one. */
  INQUIRY_SUPPORT_CLASS?: string;
}

export interface RecordMenuNode {
  menu_id: string;
  display_key_nm: string;
  /** A node whose view id is its own id represents the view itself. */
  view_id?: string;
  context_type?: string;
  menu_separator?: Flag;
  /** With "Y", the node represents its children. */
  container_flag?: Flag;
  /** With this, the app of the node opens by itself. */
  default_menu?: Flag;
  child_nodes?: RecordMenuNode[] | '';
  /** The widget that shows a node of the type "APP". */
  context_app_widget_id?: string;
  /** With this, a click opens the form instead of running the handler. */
  form_container_id?: string;
  form_id?: string;
  event_id?: string;
  /** The other keys are passed on to the handler. */
  od_product_code?: string;
  od_subprod_code?: string;
  od_function_code?: string;
  action?: string;
  page_code?: string;
  host_code?: string;
  grid?: unknown;
  addnlConfig?: object;
}

export interface RecordMenuRoot {
  context_type?: string;
  /** The widget that shows the menu as an app of its own. */
  context_app_widget_id?: string;
  child_nodes?: RecordMenuNode[] | '';
}

export interface MultiWidgetMetadata {
  WIDGET_ID?: string;
  LAYOUT?: string;
  VIEW_ID?: string;
  WGT_DISPLAY_NM?: string;
  WIDGET_BUNDLE_KEY?: string;
}

/** A child in the metadata of its container. */
export interface ChildWidget extends WidgetEntry {
  WIDGET_DISPLAY_NM?: string;
  VIEWS_LIST?: SavedView[] | '';
  IS_ENTITLED?: Flag;
  INIT_COLLAPSED?: Flag;
}

/** A single widget has a view here, and a container widget has a layout and children. */
export interface WidgetRecord {
  WIDGET_ID?: string;
  VIEW_MD?: ViewMetadata;
  VIEW_ADDL_MD?: unknown;
  VIEWS_LIST?: SavedView[] | '';
  CONTEXT_MENU_LIST?: RecordMenuRoot[] | '';
  MULTI_WIDGET_MD?: MultiWidgetMetadata;
  CHILD_WIDGETS?: ChildWidget[] | '';
}
