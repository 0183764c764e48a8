import type { Owner } from '#core/components/lifetime';
import type { StoreRecord } from '#core/store/storeRecord';
import type { KeptFocus } from '#kit/document/forms/keptFocus';
import type { FirstDrawing } from '#kit/views/viewAnnouncements';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { Template } from '#workspace/templates/engine';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';

export interface ListView extends Pick<Owner, 'own'> {
  md: WidgetMetadata;
  viewConf: WidgetOwner & { WIDGET_ID: string };
  portlet: FirstDrawing;
  elem: HTMLElement;
  renderer?: { compactView?: boolean };
  listViewMD?: ViewMetadata | ListMetadata;
  keptFocus?: KeptFocus;
  /** The templates by column. They are kept until the list ends. */
  compiledColTemplates?: Record<string, Template>;
}

/** The metadata of a paging list. A table list has only the view metadata. */
export interface ListMetadata {
  viewMD: ViewMetadata;
  metadata?: WidgetMetadata;
}

export interface RowStore {
  /** Returns a copy of the record at this index, with the index as a member. */
  getRow(rowIndex: string): StoreRecord | undefined;
}

/**
 * The part of a list that prepares its rows for drawing. Paging lists and table lists name its
 * members differently.
 */
export interface ListOwner {
  /** A template file, or the markup of a row. */
  rowTempUrl: string;
  listview?: ListView;
  ptScope?: ListView;
  listViewMD?: ListMetadata;
  listHeaderCont?: HTMLElement;
  listBodyCont: HTMLElement;
  records: StoreRecord[];
  /** Only paging lists have it. */
  viewID?: string;
  listData?: RowStore;
  eventHandler?: RowStore;
  /** These members describe the row that was drawn last, for the handlers of its event. */
  isLast?: boolean;
  recordIndex?: number;
  /** Shows the controls that load further records. */
  enablePaginator?(): void;
}

export const listViewOf = ({ listview, ptScope }: ListOwner): ListView =>
  (listview ?? ptScope) as ListView;

export const rowStoreOf = ({ listData, eventHandler }: ListOwner): RowStore =>
  (listData ?? eventHandler) as RowStore;
