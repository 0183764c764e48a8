/*
 * Computes two charts from the payments: the amounts due in each month, and the paid share of the
 * whole. The chart helper wraps a function that turns the current payments into JSON strings for
 * the app.
 */
import { widget } from '../../builders/widgets';
import type { Context } from '../../core/marketplace';
import { bundle } from './lists';
import { type Payment, paymentsOf } from './state';

const rupees = { numberPrefix: '₹', decimals: '0', forceDecimals: '0' };

const sum = (payments: Payment[]) => payments.reduce((all, { AMT }) => all + AMT, 0);

/** Returns a date as "2026/05". */
const monthOf = ({ DUE }: Payment) => DUE.split('/').slice(1).reverse().join('/');

/**
 * A payment due on "12/05/2026" belongs to "2026/05", which becomes "2026/05/01" here and is shown
 * as "May 2026".
 */
const nameOf = (month: string) =>
  new Date(`${month}/01`).toLocaleString('en', { month: 'short', year: 'numeric' });

/** A link contains the widget, the month and the amount. The last two have names. */
function dueByMonth(due: Payment[]) {
  // With the year first, sorting as text also sorts by time. A month without due payments gets no
  // entry.
  const months = [...new Set(due.map(monthOf))].sort();
  return months.map((month) => {
    const value = sum(due.filter((one) => monthOf(one) === month));
    const label = nameOf(month);
    // The values are joined by commas, so none of them may contain one. The id of dueChart, which
    // is declared further down, can be read because this runs only after the module has loaded.
    const values = [dueChart.id, label, month, 'Amount due', value].join();
    return { label, value, link: `javascript:onClickChartData('${values}')` };
  });
}

/** The app would draw a doughnut from such data as columns, so that type is missing here. */
const chartTypes = ['BAR', 'HBAR', 'LINE', 'ZOOMLINE', 'PIE', 'PYRAMID', 'FUNNEL'];

function defineChart({ due }: ReturnType<typeof paymentsOf>) {
  const data = dueByMonth(due);
  const chart = { ...rupees, xAxisName: 'Month', pyAxisName: 'Amount due' };
  return {
    CHART_JSON: JSON.stringify({ chart, dataset: [{ seriesname: 'Amount due', data }] }),
    PIE_JSON: JSON.stringify({ chart, data }),
    CHART_TYPES: chartTypes,
  };
}

function defineGauge({ due, done }: ReturnType<typeof paymentsOf>) {
  const paid = sum(done);
  // With 3000 paid and 1000 due, this gives 75.
  const value = Math.round((100 * paid) / (paid + sum(due)));
  const chart = { numberSuffix: '%', decimals: '0', forceDecimals: '0' };
  const color = [
    { minValue: 0, maxValue: 25, code: 'b3261e' },
    { minValue: 25, maxValue: 75, code: 'c77700' },
    { minValue: 75, maxValue: 100, code: '1b7f4b' },
  ];
  return { WIDGET_JSON: JSON.stringify({ chart, value, colorRange: { color } }) };
}

/** These charts are defined by the server, which sends no records for them. */
const chart = (
  name: string,
  FLD_CHART_TYPE: string,
  define: (payments: ReturnType<typeof paymentsOf>) => object,
) =>
  widget(`${name}_APP`, 'CHART', {
    base: { BUNDLE_KEY: bundle },
    records: [],
    // This is a function so that a refresh after a booking counts the payments anew. A fixed
    // object would keep the amounts from the start.
    additionalData: (_: unknown, context: Context) => ({
      CHART_FORMATTED_DATA: define(paymentsOf(context)),
    }),
    view: {
      VIEW_ID: `${name}_VIEW`,
      VIEW_DISPLAY_NM: `LBL_${name}_APP`,
      FLD_BUNDLE_KEY: bundle,
      FLD_CHART_TYPE,
      FLD_TOOLS_LIST: 'refresh,collapse',
    },
  });

export const dueChart = chart('PAYMENTS_CHART', 'BAR', defineChart);
export const paidGauge = chart('PAID_GAUGE', 'AGAUGE', defineGauge);
