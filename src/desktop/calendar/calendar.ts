import { addDays, addMonths } from '#core/dates/daySteps';
import { publish } from '#core/registries/publish';
import { midnightOf } from '#forms/values/dates/dayLimits';
import { dateNames } from '#kit/views/dateNames';
import { sixWeeks } from '#kit/views/monthGrid';
import { registerType } from '../toolkit/base/component';
import { createMonthArrows } from '../toolkit/dates/monthArrows';
import { Panel } from '../toolkit/panel/panel';
import type { PanelSettings } from '../toolkit/panel/panelTypes';
import { dayNames, twoDigits } from './dayNames';
import './calendar.css';

/** Describes a day on show. `formatDay` may change what its cell shows, and its classes. */
export interface CalendarDay {
  /** Begins at midnight, as `date` does. */
  today: Date;
  date: Date;
  css: string;
  caption: string;
  cell: HTMLTableCellElement;
}

/** Tells where the pointer is. It is empty outside the days and their names. */
export interface CalendarPlace {
  /** Sunday is 0. */
  cellIndex?: number;
  /** Is -1 for the names of the days. */
  rowIndex?: number;
  row?: HTMLTableRowElement;
  cell?: HTMLTableCellElement;
  date?: Date;
}

export interface CalendarSettings extends PanelSettings {
  /** Is a day of the month on show, and today by default. */
  value?: Date;
  showNavigation?: boolean;
  formatDay?(day: CalendarDay): void;
}

/** The title and the names of the days stand above the weeks. */
const rowsAbove = 2;

function addRow(section: HTMLTableSectionElement, className: string): HTMLTableRowElement {
  const row = section.insertRow();
  row.className = className;
  return row;
}

function addHeading(row: HTMLTableRowElement, ...content: (Node | string)[]): HTMLTableCellElement {
  const cell = document.createElement('th');
  cell.append(...content);
  row.append(cell);
  return cell;
}

/** Shows a month in six weeks. Whoever uses it says in `formatDay` how the days look. */
export class Calendar extends Panel {
  declare value: Date;
  declare showNavigation: boolean;
  /** Is the same for all calendars, since the page keeps its direction. */
  declare daysOfWeek: string[];
  /** Is the first day on show. */
  declare startOfCalendar: Date;
  /** Holds the cells with the names of the days, and then those of the 42 days. */
  declare cells: HTMLTableCellElement[];
  declare calendarHeaderEl: HTMLTableCellElement;
  declare protected weeks: HTMLTableSectionElement;

  constructor(settings?: CalendarSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      bodyCls: 'ux-cal-body',
      value: new Date(),
      showNavigation: true,
    };
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    this.createInitialLayout();
    this.update();
  }

  formatDay(_day: CalendarDay): void {}

  /** Draws the month anew in the cells that are there. */
  override update(): void {
    const value = midnightOf(this.value);
    this.value = value;
    if (!this.cells) return;
    const days = sixWeeks(value);
    this.startOfCalendar = days[0] as Date;
    const month = dateNames(value, { month: 'long' });
    this.calendarHeaderEl.textContent = `${month}, ${value.getFullYear()}`;
    const day = { today: midnightOf(new Date()) } as CalendarDay;
    for (const [place, cell] of this.cells.slice(this.daysOfWeek.length).entries()) {
      const date = days[place] as Date;
      const isOutside = date.getMonth() !== value.getMonth();
      const css = `${isOutside ? 'otherMonth' : 'sameMonth'} x-unselectable`;
      this.formatDay(Object.assign(day, { date, css, caption: twoDigits(date), cell }));
      cell.className = day.css;
      cell.textContent = day.caption;
      // A marked day may have lost the class that says so.
      cell.toggleAttribute('data-outside', isOutside);
    }
  }

  moveMonths(months: number): void {
    this.value = addMonths(this.value, months);
    this.update();
  }

  showPrevMonth(): void {
    this.moveMonths(-1);
  }

  showNextMonth(): void {
    this.moveMonths(1);
  }

  createInitialLayout(): void {
    const table = document.createElement('table');
    table.className = 'ux-cal';
    const head = table.createTHead();
    this.fillHeader(addRow(head, 'ux-cal-header'));
    const names = addRow(head, 'ux-cal-weekday');
    this.cells = this.daysOfWeek.map((name) => addHeading(names, name));
    this.weeks = table.createTBody();
    for (let week = 0; week < 6; week++) {
      const row = addRow(this.weeks, 'ux-cal-row');
      this.cells.push(...this.daysOfWeek.map(() => row.insertCell()));
    }
    this.listen(table, 'mouseover', (event) => this.processEvent('mouseover', event));
    this.listen(table, 'mouseout', (event) => this.fireEvent('mouseout', event, this));
    this.body.append(table);
  }

  /** Raises the event for the place at which the page's own event has happened. */
  processEvent(name: string, event: Event): void {
    this.fireEvent(name, this.placeOf(event.target as Element), event);
  }

  protected placeOf(target: Element): CalendarPlace {
    const cell = this.cells.find((other) => other.contains(target));
    if (!cell) return {};
    const row = cell.parentElement as HTMLTableRowElement;
    const { cellIndex } = cell;
    const rowIndex = row.rowIndex - rowsAbove;
    const place = { cellIndex, rowIndex, row, cell };
    if (rowIndex < 0) return place;
    const daysBefore = rowIndex * this.daysOfWeek.length + cellIndex;
    return { ...place, date: addDays(this.startOfCalendar, daysBefore) };
  }

  private fillHeader(row: HTMLTableRowElement): void {
    const arrows = this.showNavigation
      ? createMonthArrows(this, (months) => this.moveMonths(months))
      : [];
    const [before = '', after = ''] = arrows;
    addHeading(row, before);
    this.calendarHeaderEl = addHeading(row);
    addHeading(row, after);
    this.calendarHeaderEl.className = 'ux-cal-monthTitle';
    this.calendarHeaderEl.colSpan = 5;
    // A reader tells the month to which an arrow has led.
    this.calendarHeaderEl.ariaLive = 'polite';
  }
}

Calendar.prototype.daysOfWeek = dayNames();

registerType('ux-cal', Calendar);
publish('vq.ux.Calendar', Calendar);
