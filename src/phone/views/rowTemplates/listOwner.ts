import type { StoreRecord } from '#core/store/storeRecord';
import type { FirstDrawing } from '#kit/views/viewAnnouncements';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { Template } from '#workspace/templates/engine';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';

export interface ListView {
  md: WidgetMetadata;
  viewConf: WidgetOwner & { WIDGET_ID: string };
  portlet: FirstDrawing;
  elem: HTMLElement;
  renderer?: { compactView?: boolean };
  listViewMD?: ViewMetadata | ListMetadata;
  /** Keeps the templates by column for as long as the list lives. */
  compiledColTemplates?: Record<string, Template>;
}

/** Describes what a paging list knows of itself. A table list has only the view metadata. */
export interface ListMetadata {
  viewMD: ViewMetadata;
  metadata?: WidgetMetadata;
}

export interface RowStore {
  /** Returns a copy of the record at that index, which also holds the index. */
  getRow(rowIndex: string): StoreRecord | undefined;
}

/** The part of a list that prepares its rows and has them drawn. Paging and table lists differ in names. */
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
  /** These describe the row that was drawn last, for the handlers of its event. */
  isLast?: boolean;
  recordIndex?: number;
  /** Shows the ways to further records. */
  enablePaginator?(): void;
}

export const listViewOf = ({ listview, ptScope }: ListOwner): ListView =>
  (listview ?? ptScope) as ListView;

export const rowStoreOf = ({ listData, eventHandler }: ListOwner): RowStore =>
  (listData ?? eventHandler) as RowStore;
