/*
 * Wraps one widget record and derives from it what the views need. The getters work from `md` on
 * each call and keep no results, so a changed record or preference shows in the next call. Columns
 * are filtered by device and bottom buttons by channel. The record of a container has no
 * `VIEW_MD`, for which the view getters return undefined or something empty.
 */
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { clone } from '#core/values/copy';
import { decode } from '#core/values/encoding';
import { isArray, isEmpty, isString } from '#core/values/kinds';
import { getDeviceFilter } from '#metadata/holders/workspaces/channels';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { BottomButtons, Column, ForChannels, ViewMetadata } from './viewRecords';
import type { ViewType } from './viewTypes';
import type { WidgetRecord } from './widgetRecords';

export type Version = string | number;

/**
 * Takes the device for columns and the channel for buttons. "A" passes for both; with "D,M", a
 * column stays on device "M".
 */
const isFor =
  (channel: string | null) =>
  ({ FLD_CHANNEL_ID }: ForChannels) =>
    FLD_CHANNEL_ID === 'A' || getDeviceFilter(FLD_CHANNEL_ID, channel);

function listIn(text: string): unknown {
  try {
    return decode(text);
  } catch {
    return [];
  }
}

/** Reads a widget's record, without the parts for other channels. */
export class WidgetMetadata {
  /**
   * The constructor does not set the id or the version, so the creator assigns them afterwards.
   * `clone` carries both over by name, and a further field would need the same.
   */
  WIDGET_ID = '';
  versionNo?: Version;

  constructor(readonly md: WidgetRecord) {}

  setVersionNo(version: Version): void {
    this.versionNo = version;
  }

  /** Views change the metadata from which they are drawn, so bindings pass them copies. */
  clone(): WidgetMetadata {
    return Object.assign(new WidgetMetadata(clone(this.md)), {
      WIDGET_ID: this.WIDGET_ID,
      versionNo: this.versionNo,
    });
  }

  getWidgetMD(): WidgetRecord {
    // The id held here replaces the one in the record. Nested parts such as `VIEW_MD` are still
    // shared with `md`.
    return { ...this.md, WIDGET_ID: this.WIDGET_ID };
  }

  getViewMD(): ViewMetadata | undefined {
    return this.md.VIEW_MD;
  }

  getViewType(): ViewType | undefined {
    return this.md.VIEW_MD?.FLD_VIEW_TYPE;
  }

  isChartView(): boolean {
    return this.getViewType() === 'CHART';
  }

  getViewId(): string | undefined {
    return this.md.VIEW_MD?.VIEW_ID;
  }

  getSystemViewId(): string | undefined {
    return this.md.VIEW_MD?.SYSTEM_VIEW_ID;
  }

  getViewTitle(): string | undefined {
    return this.md.VIEW_MD?.VIEW_DISPLAY_NM;
  }

  getFormId(): string | undefined {
    return this.md.VIEW_MD?.FLD_DATA_SRC_ID;
  }

  getRecordsPerPage(): string | undefined {
    return this.md.VIEW_MD?.FLD_RECORDS_PER_PAGE;
  }

  getTotalDisplayInd(): string | undefined {
    return this.md.VIEW_MD?.FLD_TOTAL_RESULT_IND;
  }

  getContextActionInd(): string | undefined {
    return this.md.VIEW_MD?.FLD_CONTEXT_ACTION_IND;
  }

  getColumnList(): Column[] {
    // The list may be the empty text, which has no `filter`, so `||` is needed here instead of
    // `??`.
    const columns = this.md.VIEW_MD?.FLD_COLUMN_LIST || [];
    return columns.filter(isFor(systemPreferences.getDevice()));
  }

  getVisibleColumns(): Column[] {
    // Only "N" hides a column; one without the flag is visible.
    return this.getColumnList().filter((column) => column.FLD_VISIBLE_IND !== 'N');
  }

  getColType(column: Column): string | undefined {
    return column.FLD_DATA_TYPE;
  }

  getColumnNameByIndex(position: number): string | undefined {
    return this.getVisibleColumns()[position]?.FLD_COLUMN_ID;
  }

  /** Returns the column filters that were saved with the view. */
  getViewFilters(): unknown[] {
    const filters = this.md.VIEW_MD?.FILTERS;
    const list = isString(filters) ? listIn(filters) : filters;
    // Text can decode to something other than a list, such as a single object, and this counts as
    // no filters.
    return isArray(list) ? list : [];
  }

  getBBarButtons(): BottomButtons {
    const buttons = this.md.VIEW_MD?.FLD_BBAR_BUTTONS || {};
    const shown: BottomButtons = {};
    for (const side of ['NEGATIVE_BUTTONS', 'POSITIVE_BUTTONS'] as const) {
      const list = buttons[side];
      // A side without buttons is left out, but one whose buttons are all for other channels stays
      // as an empty list.
      if (!isEmpty(list)) shown[side] = list.filter(isFor(systemPreferences.getChannel()));
    }
    return shown;
  }

  getContextMenu() {
    // Only the first menu root is read.
    const nodes = (this.md.CONTEXT_MENU_LIST || [])[0]?.child_nodes || [];
    // Empty nodes go first, since they would get names like "undefined_CLS". "RM_EDIT_MENU" gives
    // "RM_EDIT_MENU_CLS" and "rm_edit_menubtn": only the button class is in lower case.
    return nodes
      .filter((node) => !isEmpty(node))
      .map(({ menu_id, display_key_nm }) => ({
        TITLE: frameworkText(display_key_nm, display_key_nm),
        MENU_ID: menu_id,
        ICON_CLS: `${menu_id}_CLS`,
        BUTTON_CLS: `${menu_id}btn`.toLowerCase(),
      }));
  }
}

publish('vq.core.app.metadata', WidgetMetadata);
