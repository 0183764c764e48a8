import type { Action } from '../../../core/feature';
import type { Context } from '../../../core/marketplace';
import { inUserFormat } from '../../../core/startUp/formats';
import type { Fields } from '../../../core/transport/request';
import { RequestFault } from '../../../core/transport/requestFault';
import { isOlder, versionOf } from '../../../core/versions';
import { dayText } from '../../orders/invoices/paper';
import { inRupees } from '../../orders/records/money';
import { isTurnOf, type Side, type Week } from '../records/cycles';
import type { FoundRow, FoundWeek } from '../records/diaries';
import { type Columns, missingMeasure, totalOf } from '../records/logRow';
import { readUpdate } from '../records/updates';
import { diariesOf } from '../state';
import { openFor, operation, recordsIn, refuse } from './operation';

type Change = FoundRow & { columns: Columns };

function checkTurn(side: Side, { diary, week }: FoundWeek, { settings }: Context): void {
  if (isTurnOf(side, week, diary.today)) return;
  const name = `The week from ${inUserFormat(dayText(week.start), settings)}`;
  if (week.status === 'CONSIGNEE_APPROVED') refuse(`${name} is approved.`);
  if (week.status === 'WAITING_FOR_CONSIGNEE_REVIEW') refuse(`${name} is with the consignee.`);
  refuse(`${name} ${side === 'seller' ? 'is not over' : 'was not submitted'} yet.`);
}

/** Refuses changes that would undo those from another window or device. The app then shows the newer row below them. */
function checkVersion({ row }: FoundRow, columns: Columns, version: unknown, context: Context) {
  const stored = row.consignee_approved_data;
  if (!isOlder({ version, stored, next: { ...stored, ...columns } })) return;
  const day = inUserFormat(dayText(row.start_date), context.settings);
  refuse(
    `The log of ${day} has changed meanwhile, so it is not saved yet. Check it, and save again.`,
  );
}

/** Reads all changes of a save before it makes the first one, so that a refused save changes nothing. */
function readChanges(side: Side, fields: Fields, field: string, context: Context): Change[] {
  return recordsIn(fields, field).map((update) => {
    const found = diariesOf(context).findRow(String(update.service_log_id));
    const allowed = openFor(context, found, side);
    checkTurn(side, allowed, context);
    const columns = readUpdate(side, allowed.row, update);
    checkVersion(allowed, columns, update.VERSION, context);
    return { ...allowed, columns };
  });
}

/** Returns a message if the consignee deducts more than the agreement allows, or more than the whole amount. */
function excessIn({ diary, month }: FoundRow): string | undefined {
  const cap = diary.clauseCap.value;
  if (Number(totalOf(diary.rows, 'sla_amount').value) > Number(cap)) {
    return `The SLA amounts may not exceed ${inRupees(cap)} in all.`;
  }
  const isBelowZero = Number(diary.amountOf(month).value) < 0;
  return isBelowZero ? 'The deductions exceed the amount of the billing cycle.' : undefined;
}

/** Stores the consignee's review, and reverts it if the deductions are too high. */
function storeReview(changes: Change[]): void {
  const before = changes.map(({ row }) => row.consignee_approved_data);
  for (const { row, columns } of changes) {
    row.consignee_approved_data = { ...row.consignee_approved_data, ...columns };
  }
  const excess = changes.map(excessIn).find(Boolean);
  if (!excess) return;
  for (const [index, { row }] of changes.entries()) {
    row.consignee_approved_data = before[index] ?? row.consignee_approved_data;
  }
  throw new RequestFault(excess);
}

/** A day on which the service was delivered needs its hours, or whatever else the service is measured by. */
function checkMeasures({ rows }: Week, { settings }: Context): void {
  for (const row of rows) {
    const measure = missingMeasure(row);
    if (!measure) continue;
    const day = inUserFormat(dayText(row.start_date), settings);
    throw new RequestFault(`Enter the ${measure} of ${day}, or mark it as not delivered.`);
  }
}

/** Nobody can change a submitted week, so the user must have seen what another window or device has saved in it. */
function checkShown({ rows }: Week, fields: Fields, { settings }: Context): void {
  if (!fields.log_versions) return;
  for (const { service_log_id, VERSION } of recordsIn(fields, 'log_versions')) {
    const row = rows.find((one) => String(one.service_log_id) === String(service_log_id));
    if (!row || VERSION === versionOf(row.consignee_approved_data).VERSION) continue;
    const day = inUserFormat(dayText(row.start_date), settings);
    refuse(
      `The log of ${day} has changed meanwhile, so the week is not submitted yet. Check it, and submit again.`,
    );
  }
}

/** After a lost answer the app sends a submission again, which then succeeds without any effect. */
const submission = (side: Side, submitted: Week['status'], later: Week['status'][] = []) =>
  operation((fields, context) => {
    const found = diariesOf(context).findWeek(fields.aggregate_cycle_id ?? '');
    const allowed = openFor(context, found, side);
    const { week } = allowed;
    if ([submitted, ...later].includes(week.status)) return;
    checkTurn(side, allowed, context);
    checkShown(week, fields, context);
    if (side === 'seller') checkMeasures(week, context);
    week.status = submitted;
  });

/** The operations with which the parties agree on the log of a week. */
export const logging: Record<string, Action> = {
  'UPDATE_SERVICE_LOGSHEET_SELLER_DATA / VDF_CODE': operation((fields, context) => {
    for (const { row, columns } of readChanges('seller', fields, 'seller_entered_data', context)) {
      Object.assign(row.seller_entered_data, columns);
      Object.assign(row.consignee_approved_data, columns);
    }
  }),
  'UPDATE_SERVICE_AGGREGATE_CYCLE_CONSIGNEE_APPROVED_DATA / VDF_CODE': operation(
    (fields, context) => {
      storeReview(readChanges('consignee', fields, 'consignee_approved_data', context));
    },
  ),
  'SUBMIT_SELLER_AGGREGATE_CYCLE / VDF_CODE': submission('seller', 'WAITING_FOR_CONSIGNEE_REVIEW', [
    'CONSIGNEE_APPROVED',
  ]),
  'SUBMIT_CONSIGNEE_AGGREGATE_CYCLE / VDF_CODE': submission('consignee', 'CONSIGNEE_APPROVED'),
};
