/*
 * Keeps a user's saved reports and the results of their runs. Saving adds an entry with an id, and
 * running computes the table at once from the orders the user may see. `libraryOf` fills a new
 * library with two reports and three runs, one of them marked as failed.
 */
import { yearIn } from '../../core/indiaTime';
import type { Context } from '../../core/marketplace';
import { perUser } from '../../core/state';
import { ordersFor } from '../orders/state';
import { type Definition, plainDefinition, tableOf } from './definition';
import { ordersReport, type SystemReport, shipmentsReport } from './systemReports';

export interface Schedule {
  FROM_DATE: string;
  /**
   * Empty if the schedule has no end.
   */
  TO_DATE: string;
  SCHEDULER_TYPE: string;
  SCHEDULER_FREQUENCY_VALUE: string;
}

export interface Report {
  source: SystemReport;
  definition: Definition;
}

export interface SavedReport extends Report {
  id: string;
  schedule?: Schedule;
}

/** A run stores its table, so that its file stays the same when the orders change. */
export interface Run extends Report {
  id: string;
  table: string[][];
  /** The reason if the run has failed. */
  error?: string;
}

/** One user's saved reports, and their runs with the newest first. */
export class Library {
  /**
   * Deleting assigns a new list, so this field cannot be readonly like `runs`.
   */
  saved: SavedReport[] = [];
  readonly runs: Run[] = [];
  /**
   * Counters rise before use and never fall, so the first report is `RPT101` and the id of a
   * deleted one is not used again.
   */
  #lastReport = 100;
  #lastRun = 5000;

  constructor(private readonly context: Context) {}

  find(id: unknown): SavedReport | undefined {
    return this.saved.find((report) => report.id === id);
  }

  findRun(id: unknown): Run | undefined {
    return this.runs.find((run) => run.id === id);
  }

  add(report: Report): SavedReport {
    // The returned object is the stored one, so a schedule set on it later is kept.
    const saved = { ...report, id: `RPT${++this.#lastReport}` };
    this.saved.push(saved);
    return saved;
  }

  run({ source, definition }: Report): Run {
    // The orders are read at this moment, so running the same definition again can give another
    // table.
    const table = tableOf(source, definition, ordersFor(this.context));
    const run = { source, definition, table, id: String(++this.#lastRun) };
    this.runs.unshift(run);
    return run;
  }
}

const weeklyOrders = plainDefinition(ordersReport, {
  REPORT_NAME: 'Weekly orders',
  REPORT_FORMAT: 'CSV',
  REPORT_SORT_BY_COLS: ['ORDERED_ON'],
});

/**
 * The condition is strict, so a value of exactly 5000 is left out.
 */
const largeShipments = plainDefinition(shipmentsReport, {
  REPORT_NAME: 'Large shipments',
  REPORT_FILTER_LIST: [
    {
      FILTERCOLUMN_TO_DISP: 'Value',
      FILTERCOLUMN: 'VALUE',
      FILTERCRITERIA: '>',
      FILTER_CRIT_TO_DISP: 'greater than',
      DATA: '5000',
    },
  ],
});

export const libraryOf = perUser((context) => {
  const library = new Library(context);
  const year = yearIn(context.now());
  const orders = library.add({ source: ordersReport, definition: weeklyOrders });
  orders.schedule = {
    FROM_DATE: `01/01/${year}`,
    TO_DATE: `31/12/${year + 1}`,
    SCHEDULER_TYPE: 'WLY',
    SCHEDULER_FREQUENCY_VALUE: 'MON',
  };
  const shipments = library.add({ source: shipmentsReport, definition: largeShipments });
  // Run 5001 gets its error after it was made, and its table stays. Two more runs follow, so the
  // list reads 5003, 5002, 5001.
  library.run(orders).error = 'The archive was not available.';
  library.run(shipments);
  library.run(orders);
  return library;
});
