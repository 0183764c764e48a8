/*
 * Answers the requests that show a service's log, from its billing cycles down to single days. An
 * operation finds the diary, month or week that the request names and passes it through openFor,
 * directly or by way of askedDiary, so an unknown id gets the same refusal as a user on neither
 * side. The lists are then sorted or cut, and their records written with recordText. Cycles that
 * still need work can be moved to the front with first.
 */
import type { Action } from '../../../core/feature';
import { midnight } from '../../../core/indiaTime';
import { html } from '../../../core/transport/page';
import { versionOf } from '../../../core/versions';
import { inRupees } from '../../orders/records/money';
import {
  billingState,
  isTurnOf,
  type Month,
  type Side,
  statusFor,
  type Week,
} from '../records/cycles';
import type { Diary } from '../records/diary';
import { totalOf } from '../records/logRow';
import { hasUnits } from '../records/service';
import { CLAUSES } from '../records/updates';
import { diariesOf } from '../state';
import { askedDiary, openFor, operation, recordText, refuse } from './operation';

/** Moves the items that pass the test to the front. Otherwise the order stays the same. */
const first = <Item>(items: Item[], test: (item: Item) => boolean): Item[] =>
  [...items].sort((one, other) => Number(test(other)) - Number(test(one)));

/**
 * The status from billingState fills three fields and its caption two, so these cannot differ
 * within a record.
 */
function monthRecord(month: Month) {
  const { status, caption } = billingState(month);
  return {
    billing_cycle_id: month.id,
    billing_cycle_number: month.number,
    billing_cycle_start_date: midnight(month.start),
    billing_cycle_end_date: midnight(month.end),
    billing_frequency_value: 1,
    billing_frequency_unit: 'month',
    billing_status: status,
    wfStage: status,
    wfStatus: status,
    stageCaption: caption,
    statusCaption: caption,
  };
}

/**
 * The status depends on who asks: a week that is OPEN for the seller can be DRAFT for the
 * consignee.
 */
const weekRecord = (week: Week, side: Side, today: string) => ({
  aggregate_cycle_id: week.id,
  aggregate_frequency_value: 1,
  aggregate_frequency_unit: 'week',
  aggregate_cycle_start_date: midnight(week.start),
  aggregate_cycle_end_date: midnight(week.end),
  wfStatus: statusFor(side, week, today),
});

/** The app opens the agreement in a window of its own, which shows escaped markup. */
const agreement = ({ service, clauseCap }: Diary): string => {
  const { text } = html`<h2>Service agreement</h2>
<p>${service.item.title}, contract ${service.order.contract_number}</p>
<ul>${CLAUSES.map(({ name }) => html`<li>${name}</li>`)}</ul>
<p>All amounts together may not exceed ${inRupees(clauseCap.value)}, a tenth of the service's value.</p>`;
  // The text is a plain string here, so its tags are escaped too, while the nested list items
  // above stay markup.
  return html`${text}`.text;
};

/** The operations that show the log of a service. */
export const reading: Record<string, Action> = {
  'VIEW_LOG_DIARY / VDF_CODE': operation((fields, context) => {
    const { service, units } = askedDiary(fields, context);
    // A service without units is not redirected, whatever their stage.
    const lacksUnits = hasUnits(service) && units.stage !== 'Approved';
    return { consumable_redirect: lacksUnits ? 'Y' : 'N' };
  }),
  'GET_BILLING_CYCLES / VDF_CODE': operation((fields, context) => {
    const { isLogged, months } = askedDiary(fields, context);
    if (!isLogged) return refuse('This service has no billing cycles.');
    if (months.length === 0) return refuse('No billing cycle has begun.');
    // The log diary opens with the first of them.
    const isForLog = fields.WIDGET_ID === 'SERVICES_APP';
    // Months 1, 2 and 3, of which only the first has an invoice, become 2, 3, 1.
    const sorted = isForLog ? first(months, ({ invoice }) => !invoice) : months;
    return { data: sorted.map((month) => recordText(monthRecord(month))) };
  }),
  'GET_AGGREGATE_CYCLES / VDF_CODE': operation(({ billing_cycle_id = '', consumer }, context) => {
    // The request only picks the side, and any value but "seller" means the consignee. openFor
    // then checks that the user is on it.
    const side = consumer === 'seller' ? 'seller' : 'consignee';
    const found = diariesOf(context).findMonth(billing_cycle_id);
    const { diary, month } = openFor(context, found, side);
    // A week that starts today has begun.
    const begun = month.weeks.filter(({ start }) => start <= diary.today);
    const sorted = first(begun, (week) => isTurnOf(side, week, diary.today));
    return { data: sorted.map((week) => recordText(weekRecord(week, side, diary.today))) };
  }),
  'GET_LOG_CYCLES / VDF_CODE': operation((fields, context) => {
    const { aggregate_cycle_id = '', start = '0', noOfRecords = '500' } = fields;
    const { diary, week } = openFor(context, diariesOf(context).findWeek(aggregate_cycle_id));
    // Both values are text, so without Number a start of "7" and a count of "7" would end at "77"
    // instead of 14.
    const asked = week.rows.slice(Number(start), Number(start) + Number(noOfRecords));
    // The rows are those of one week, but both totals below cover the whole diary.
    return {
      data: asked.map((row) => recordText({ ...row, ...versionOf(row.consignee_approved_data) })),
      sla_clauses: CLAUSES,
      sla_document: agreement(diary),
      sla_total_amount: totalOf(diary.rows, 'sla_amount').value,
      crac_deduction_total_amount: totalOf(diary.rows, 'crac_deduction_amount').value,
    };
  }),
};
