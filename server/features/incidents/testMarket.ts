/*
 * Builds the server on which the tests of incidents run, with one list widget for each source of
 * records. Tests send forms with act and read the resulting lists with rows, both through a new
 * client for the named user. The clock is fixed, so waiting times and dates come out the same in
 * each run.
 */
import { widget } from '../../builders/widgets';
import type { Fields } from '../../core/transport/request';
import { startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';
import { testUser } from '../../testUser';
import { incidents } from '.';
import * as adminLists from './lists/adminLists';
import * as officerFigures from './lists/officerFigures';
import * as partyLists from './lists/partyLists';
import * as watchLists from './lists/watchLists';

/**
 * The keys are also the widgets' ids, and rows accepts no other names. A list that is added here
 * can be read at once.
 */
const sources = {
  incidents: partyLists.incidentRecords,
  thread: partyLists.threadRecords,
  documents: partyLists.documentRecords,
  recommendations: adminLists.recommendationRecords,
  activities: adminLists.activityRecords,
  sellersWatched: watchLists.sellerWatchRecords,
  buyersWatched: watchLists.buyerWatchRecords,
  counters: officerFigures.counterRecords,
  queue: officerFigures.queueRecords,
  officers: officerFigures.officerRecords,
  statuses: officerFigures.statusRecords,
};

const actionNames = Object.keys(incidents.actions ?? {});

/**
 * Administrators made here differ in their name and group only.
 */
const administrator = (name: string, groupName: string) =>
  testUser(name, { details: { userDetails: { userId: name, userType: 'admin', groupName } } });

/** Starts a server with lists of incidents, at noon of a fixed day. */
export async function openMarket() {
  const server = await startSampleServer({
    now: '2026-03-10T12:00:00+05:30',
    users: [administrator('desk', 'HELPDESK ADMIN'), administrator('viewer', 'INCIDENT VIEWER')],
    widgets: Object.entries(sources).map(([id, source]) => widget(id, 'LIST', source)),
  });
  return {
    server,
    /** Sends the values of a form. */
    act(user: string, action: string, data: object) {
      // Lets tests give the first part of a name: 'SEND_SCN' finds the action that starts with
      // 'SEND_SCN / '. The separator keeps a name from matching a longer one. A name that isn't
      // found is sent unchanged.
      const name = actionNames.find((one) => one.startsWith(`${action} / `)) ?? action;
      return openClient(server, user).send(name, { commentData: JSON.stringify(data) });
    },
    // The further fields are spread last, for example to add a filter or a VERSION.
    async rows(user: string, source: keyof typeof sources, fields: Fields = {}) {
      const request = { WIDGET_ID: source, ...fields };
      const answer = await openClient(server, user).send('INIT_DATA_ACTION / VDF_CODE', request);
      return answer.response.value.ALL_RECORDS;
    },
  };
}

export type Market = Awaited<ReturnType<typeof openMarket>>;

/** Returns the fields of a request with one filter on a column. */
export const filteredBy = (field: string, value: string): Fields => ({
  IS_FILTER_FORM: 'true',
  COLUMN_COUNT: '1',
  FILTER1_FIELD: field,
  FILTER1_CONSTRAINT: 'strEquals',
  FILTER1_VALUE_TXT: value,
});
