/*
 * Checks the rules behind the choices of the log diary without drawing anything: which fields a
 * request carries, which consignees are offered, how clauses are counted, and which of several
 * overlapping steps counts.
 */
import { expect, it } from 'vitest';
import type { OrderRecord } from '../../../orders/record/orderRecord';
import type { LogRow } from '../../requests/records';
import { clauseCounts, consigneeChoices, consigneesFor } from './choices';
import { LatestStep } from './latestStep';
import { prepareParams } from './prepareParams';

it('sends an operation its own fields, and only those that were given', () => {
  // No operation takes all of these, so each call must leave some out.
  const given = { aggregateCycleId: '7', orderItemId: '1', start: '0', consumer: undefined };
  const ownFields = (apiName: string) => {
    // What is taken out here may differ between operations. Any other field would stay in the
    // envelope and fail the comparison below.
    const { LOG_API, aggregate_cycle_id, order_item_id, start, consumer, ...envelope } =
      prepareParams({ apiName, ...given });
    expect(envelope).toEqual({
      INPUT_ACTION: 'INIT_DATA_ACTION',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      INPUT_SUB_PRODUCT: 'VUSER',
      PAGE_CODE_TYPE: 'VDF_CODE',
      PRODUCT_NAME: 'VUSER',
      VIEW_ID: 'SERVICES_VIEW',
      WIDGET_ID: 'SERVICES_APP',
      LOGINMODE: 'USER',
    });
    return [LOG_API, aggregate_cycle_id, order_item_id, start];
  };
  expect(ownFields('GET_LOG_CYCLES')).toEqual(['GET_LOG_CYCLES', '7', undefined, '0']);
  expect(ownFields('GET_TP_PARAMS')).toEqual(['GET_TP_PARAMS', undefined, '1', undefined]);
  expect(ownFields('OTHER')).toEqual([undefined, undefined, undefined, undefined]);
});

it('offers the consignees who receive a service, wherever it stands among their items', () => {
  const consignee = (qev_user_id: number, ...itemIds: (string | number)[]) => ({
    qev_user_id,
    shipping_address: { name: `Store ${qev_user_id}` },
    parentShipment: { shipment_items: itemIds.map((order_item_id) => ({ order_item_id })) },
  });
  // The service is the third item of consignee 1, as text, and the only one of consignee 4, as a
  // number. Consignee 3 has no shipment at all.
  const order: OrderRecord = {
    consignees: [consignee(1, 5, 6, '7'), consignee(2, 5), { qev_user_id: 3 }, consignee(4, 7)],
  };
  expect(consigneeChoices(consigneesFor(order, '7'))).toEqual({
    keys: ['1', '4'],
    vals: ['Store 1', 'Store 4'],
  });
});

it('counts the rows of each clause', () => {
  const row = (sla_clause?: unknown): LogRow => ({
    service_log_id: 1,
    consignee_approved_data: { sla_clause },
  });
  // '-1', an empty text and a missing clause count as none. 'valueOf' would go wrong if the count
  // started from an inherited member.
  const rows = [row('LATE'), row('-1'), row(''), row(), row('LATE'), row(7), row('valueOf')];
  expect({ ...clauseCounts(rows) }).toEqual({ LATE: 2, 7: 1, valueOf: 1 });
});

it('lets only the latest step count, and renews one that still runs', async () => {
  const steps = new LatestStep();
  const log: string[] = [];
  let release = () => {};
  const held = new Promise<void>((resolve) => {
    release = resolve;
  });
  const choose = async () => {
    const isLatest = steps.watch();
    log.push('asked');
    await held;
    log.push(isLatest() ? 'taken' : 'dropped');
  };
  const first = steps.run(choose);
  // The first step is still waiting, so `choose` runs a second time instead of the given step.
  // That makes the first answer outdated.
  const renewed = steps.renew(async () => void log.push('another'));
  release();
  expect(await Promise.all([first, renewed])).toEqual([false, true]);
  expect(log).toEqual(['asked', 'asked', 'dropped', 'taken']);
  // Nothing runs any more, so now the given step itself is run.
  await steps.renew(async () => void log.push('another'));
  expect(log.at(-1)).toBe('another');
});
