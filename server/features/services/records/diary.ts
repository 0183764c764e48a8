import { dayIn } from '../../../core/indiaTime';
import { percentOf, rupees } from '../../orders/records/money';
import type { Amount } from '../../orders/records/order';
import { type Month, monthsFrom } from './cycles';
import { addHistory } from './history';
import { type LogRow, totalOf } from './logRow';
import { hasUnits, type Service } from './service';
import { Units } from './units';

/** The records of the parties about one service for one consignee. */
export class Diary {
  readonly service: Service;
  readonly units: Units;
  readonly #now: () => Date;
  /** Months that were over on this day have sample entries. */
  readonly #firstDay: string;
  #allMonths: Month[] = [];

  constructor(service: Service, now: () => Date, firstDay: string) {
    this.service = service;
    this.units = new Units(service);
    this.#now = now;
    this.#firstDay = firstDay;
  }

  get today(): string {
    return dayIn(this.#now());
  }

  get isLogged(): boolean {
    return this.service.item.isFulfilmentRequired === 'true';
  }

  /** Returns the months that have begun. There are none before the seller sets the start date. */
  get months(): Month[] {
    const { serviceStartDate } = this.service.order;
    if (serviceStartDate && this.isLogged && this.#allMonths.length === 0) {
      this.#allMonths = monthsFrom(this.service, serviceStartDate.slice(0, 10));
      const isOver = ({ end }: Month) => end < this.#firstDay;
      if (!hasUnits(this.service)) addHistory(this, this.#allMonths.filter(isOver));
    }
    return this.#allMonths.filter(({ start }) => start <= this.today);
  }

  get rows(): LogRow[] {
    return this.months.flatMap(({ weeks }) => weeks.flatMap(({ rows }) => rows));
  }

  /** The total that the clauses can deduct. */
  get clauseCap(): Amount {
    return percentOf(this.service.totalPrice, 10);
  }

  /** Returns the amount that the seller can invoice for a month, before taxes. */
  amountOf({ weeks }: Month): Amount {
    const rows = weeks.flatMap((week) => week.rows);
    const taken = [totalOf(rows, 'sla_amount'), totalOf(rows, 'crac_deduction_amount')];
    const share = percentOf(this.service.totalPrice, 10);
    return rupees(taken.reduce((rest, { value }) => rest - Number(value), Number(share.value)));
  }
}
