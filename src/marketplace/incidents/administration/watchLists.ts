/*
 * Registers the sellers' and the buyers' watch lists from one table of their differences. Before a
 * list is drawn, its records are changed in place: grouping values become titles, and sellers get
 * a standing. A tap on a cell then either opens a form that changes the entry or leaves for the
 * entry's incident.
 */
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { ListValue } from '#core/store/listAnswer';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import {
  type IncidentListApp,
  leaveForIncident,
  registerRequests,
} from '../../common/lists/incidentLists';
import { handleCellTaps } from '../../common/lists/tapHandlers';
import { changeBuyerEntry, changeSellerEntry, revokeBuyerEntry } from '../actions/watchListForms';
import './buyer_watchlist_status.vqtpl';
import './close_buyer_watchlist_status.vqtpl';
import { chosenFields, keepChoice } from './chosenFields';
import { groupTitles, nameGroups, standingOf, type WatchRecord } from './watchRecords';

interface WatchList {
  /** The member that keeps the filters while the user is away. The list has only one page. */
  filters: string;
  title(name: unknown): string;
  /** Adds the values that the server doesn't send. */
  complete?(record: WatchRecord): void;
  /** The cells of these columns are buttons that change the entry. */
  buttons: Record<string, (entry: WatchRecord) => unknown>;
}

const watchLists: Record<string, WatchList> = {
  WATCH_LIST_APP: {
    filters: 'adminswatchListFilter',
    title: groupTitles.seller,
    // The record has separate flags, from which the status column gets one word; it stays empty if
    // they say nothing.
    complete(record) {
      record.status = standingOf(record);
    },
    buttons: { TAKE_ACTION: changeSellerEntry },
  },
  BUYER_WATCHLIST_APP: {
    filters: 'adminbwatchListFilter',
    title: groupTitles.buyer,
    buttons: { CHANGE_STATUS: changeBuyerEntry, REVOKE: revokeBuyerEntry },
  },
};

for (const [widgetId, watchList] of Object.entries(watchLists)) {
  const { filters, title, complete, buttons } = watchList;
  // No widget id is passed, so with "RAISED_BY_ME" chosen these lists send neither VERSION nor
  // CREATED_BY and aren't limited by either. The same object serves the requests and the leaving,
  // which keeps the filters under one name.
  const list = { filters, fields: () => chosenFields(), leave: keepChoice };
  registerRequests(widgetId, list);
  VWEH.registerHandler(
    widgetId,
    VWEC.BEFORE_TEMPLATE_LOAD,
    ({ ALL_RECORDS }: ListValue<WatchRecord>, view: ViewMetadata) => {
      const records = ALL_RECORDS || [];
      // Titles come before the standing, so a status set by complete never gets a label in front.
      nameGroups(records, view, title);
      if (complete) for (const record of records) complete(record);
    },
  );
  // A function with its own this, because leaveForIncident needs the list in which the cell was
  // tapped.
  function openCell(
    this: IncidentListApp,
    columnId: string,
    _value: unknown,
    record: WatchRecord,
  ): void {
    // For example, REVOKE on the buyers' list opens the form with the status "Revoked", while a
    // column without a button leads to the incident.
    const change = buttons[columnId];
    if (change) change(record);
    else leaveForIncident(this, list, { INCIDENT_ID: record.incident_id });
  }
  handleCellTaps(widgetId, openCell);
}
