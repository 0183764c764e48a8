import type { Fields } from '../../core/transport/request';
import { startSampleServer } from '../../sampleServer';
import { openClient } from '../../testClient';
import type { LogRow } from './records/logRow';

interface MonthRecord {
  billing_cycle_id: string;
  billing_cycle_number: number;
  wfStatus: string;
  statusCaption: string;
}

interface WeekRecord {
  aggregate_cycle_id: string;
  aggregate_cycle_start_date: string;
  wfStatus: string;
}

const references: Record<string, string> = {
  '&quot;': '"',
  '&#39;': "'",
  '&lt;': '<',
  '&gt;': '>',
  '&amp;': '&',
};

/** Reads a record that the server has written as JSON with character references. */
export const readRecord = (text: string) =>
  JSON.parse(text.replace(/&[^;]+;/g, (reference) => references[reference] ?? reference));

/** CN-2026-0019 has two services for Store One, whose consignee is `consignee1`. */
export const cleaning = {
  contract_number: 'CN-2026-0019',
  order_item_id: '191',
  consignee_qev_id: 'U1',
};
export const cars = { ...cleaning, order_item_id: '192' };

/** The ids of the cleaning's second month, and of its weeks from the 15th and the 22nd. */
export const february = '19112';
export const thirdWeek = '191123';
export const fourthWeek = '191124';

/** Starts a server at noon of a fixed day. Its requests are those of the services' screens. */
export async function openMarket() {
  const server = await startSampleServer({ now: '2026-03-10T12:00:00+05:30' });

  /** Returns the record of an operation's answer, or the text of an error. */
  async function ask(user: string, operation: string, fields: Fields = {}) {
    const request = { LOG_API: operation, WIDGET_ID: 'SERVICES_APP', ...fields };
    const answer = await openClient(server, user).send('INIT_DATA_ACTION / VDF_CODE', request);
    const { response, JSON_MAP } = answer;
    return response ? response.value.ALL_RECORDS[0] : { error: JSON_MAP.response.FATAL_ERROR };
  }

  async function list<Item>(user: string, operation: string, fields: Fields): Promise<Item[]> {
    const { data } = await ask(user, operation, fields);
    return data.map(readRecord);
  }

  return {
    server,
    ask,
    months: (user: string, service: Fields = cleaning) =>
      list<MonthRecord>(user, 'GET_BILLING_CYCLES', service),
    weeks: (user: string, billing_cycle_id: string) =>
      list<WeekRecord>(user, 'GET_AGGREGATE_CYCLES', {
        billing_cycle_id,
        consumer: user === 'seller1' ? 'seller' : 'consignee',
      }),
    rows: (user: string, aggregate_cycle_id: string) =>
      list<LogRow>(user, 'GET_LOG_CYCLES', { aggregate_cycle_id }),
  };
}

export type Market = Awaited<ReturnType<typeof openMarket>>;
