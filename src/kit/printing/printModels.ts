import type { RequestParams } from '#core/server/requestConfig';
import { ownGlobal } from '#core/values/ownGlobal';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';

/** Holds what a form prints: its sections, and in them groups of labels with their values. */
export interface FormPrintModel {
  getMode(): 'form';
  getPageHeader(): string;
  getFieldSets(): PrintedSection[] | undefined;
}

interface PrintedSection {
  getSectionTitle(): string;
  getFields(): { getFields(): Record<string, unknown>[] }[] | undefined;
}

/** Holds what a list prints. Its three lists of columns have the same order. */
export interface ListPrintModel {
  getMode(): 'grid';
  /** The fields with which the list requested its rows. */
  storeParamGrid: RequestParams;
  pageHeader?: string;
  gridTitle?: string;
  columnHeadersGrid: string[];
  columnHeaderIDGrid: string[];
  columnDataTypeGrid: string[];
  /** Maps each column of amounts to the column with its currency, if there is one. */
  linkedCurrColums?: Record<string, string>;
  viewBundleKey?: string;
}

/** Holds the rows of a grouped list, which has no mode. */
export interface GroupPrintModel {
  getMode?(): undefined;
  columnHeaders: string[];
  /** In each group but the first, the group's title follows its rows. */
  collapseData: unknown[][];
  /** The title of the first group. */
  primarilyGroupedBy: string;
  lastUpdatedAsOf?: string;
  /** The indexes of the columns of amounts. */
  amountColumnIndices?: number[];
}

export type PrintModel = FormPrintModel | ListPrintModel | GroupPrintModel;

/** Names a widget's view, for the page that prints its rows. */
export interface ViewDefinition {
  md: WidgetRecord;
}

declare global {
  interface MultiViewModel {
    getViewDefinition?(widgetId: string): ViewDefinition | undefined;
  }
  /**
   * The pages that print read here what the app's page has stored for them: print models and view
   * definitions by id, and under `params` the request of the list to print.
   */
  var QGPM: Record<string, object | undefined> | undefined;
}

/** Stores something for the pages that print. */
export function leaveForPrint(entries: Record<string, object>): void {
  globalThis.QGPM = Object.assign(ownGlobal('QGPM') ?? {}, entries);
}

/** Returns what was stored under an id. The id comes from the address of a page. */
export const leftForPrint = <Left extends object>(id: string): Left | undefined =>
  Object.hasOwn(ownGlobal('QGPM') ?? {}, id) ? (ownGlobal('QGPM')?.[id] as Left) : undefined;
