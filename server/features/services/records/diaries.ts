/*
 * Keeps one diary per service and finds months, weeks and log rows in them by id. Each lookup goes
 * through the list of all diaries, which first lets the agenda catch up and then derives the
 * services from the orders again. An id is resolved from the outside in, by cutting off its last
 * digits to get the id of the enclosing part.
 */
import { dayIn } from '../../../core/indiaTime';
import { Agenda } from '../../orders/records/agenda';
import type { Order } from '../../orders/records/order';
import type { BookedInvoice, Month, Week } from './cycles';
import { Diary } from './diary';
import type { LogRow } from './logRow';
import { type Service, servicesIn } from './service';

export interface FoundMonth {
  diary: Diary;
  month: Month;
}

export interface FoundWeek extends FoundMonth {
  week: Week;
}

export interface FoundRow extends FoundWeek {
  row: LogRow;
}

/** The diaries of all services. Their parts can be found by their ids. */
export class Diaries {
  readonly #now: () => Date;
  readonly #orders: { readonly all: Order[] };
  readonly #agenda: Agenda;
  readonly #firstDay: string;
  readonly #diaries = new Map<string, Diary>();

  constructor(now: () => Date, orders: { readonly all: Order[] }) {
    this.#now = now;
    this.#orders = orders;
    this.#agenda = new Agenda(now);
    // Fixed once, so months that end on this day or later get no sample entries, even when the
    // clock moves past them.
    this.#firstDay = dayIn(now());
  }

  get all(): Diary[] {
    this.#agenda.catchUp();
    return this.#orders.all
      .filter(({ offering_type }) => offering_type === 'services')
      .flatMap((order) => servicesIn(order).map((service) => this.#diaryOf(service)));
  }

  find(itemId: string, consigneeId: string): Diary | undefined {
    return this.all.find(
      ({ service: { item, consignee } }) =>
        String(item.id) === itemId && consignee.qev_user_id === consigneeId,
    );
  }

  findMonth(id: string): FoundMonth | undefined {
    const diary = this.all.find(({ service }) => service.key === id.slice(0, -1));
    const month = diary?.months.find((one) => one.id === id);
    return diary && month && { diary, month };
  }

  findWeek(id: string): FoundWeek | undefined {
    const found = this.findMonth(id.slice(0, -1));
    const week = found?.month.weeks.find((one) => one.id === id);
    // A month that has begun also holds its later weeks, so those are held back until their first
    // day.
    return found && week && week.start <= found.diary.today ? { ...found, week } : undefined;
  }

  findRow(id: string): FoundRow | undefined {
    // A row's number has three digits: 191123004 is row 004 of week 191123, in month 19112 of
    // service 1911.
    const found = this.findWeek(id.slice(0, -3));
    const row = found?.week.rows.find((one) => one.service_log_id === id);
    return found && row && { ...found, row };
  }

  /** Books an invoice. After some time the consignee accepts it, and then the buyer pays. */
  bookInvoice(month: Month, details: Pick<BookedInvoice, 'number' | 'total'>): void {
    const invoice: BookedInvoice = { ...details, status: 'InvoiceGenerated' };
    // The month must hold this very object, because the planned steps change its status in place.
    month.invoice = invoice;
    this.#agenda.plan((accepted) => {
      invoice.status = 'CracGenerated';
      // Planned only once the invoice is accepted, so payment can't come before acceptance.
      this.#agenda.plan(() => {
        invoice.status = 'InvoicePaid';
      }, accepted);
    });
  }

  #diaryOf(service: Service): Diary {
    const { key } = service;
    // Services are built anew on each call, but the diary must stay the same one, since it holds
    // the months and units with their changes.
    const diary = this.#diaries.get(key) ?? new Diary(service, this.#now, this.#firstDay);
    this.#diaries.set(key, diary);
    return diary;
  }
}
