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

/** A day on show. `formatDay` may change the content and classes of its cell. */
export interface CalendarDay {
  /** Midnight of the current day. */
  today: Date;
  date: Date;
  css: string;
  caption: string;
  cell: HTMLTableCellElement;
}

/** The cell under the pointer. It is empty outside the days and their names. */
export interface CalendarCell {
  /** Sunday is 0. */
  cellIndex?: number;
  /** -1 for the names of the days. */
  rowIndex?: number;
  row?: HTMLTableRowElement;
  cell?: HTMLTableCellElement;
  date?: Date;
}

export interface CalendarSettings extends PanelSettings {
  /** A day of the month on show, by default today. */
  value?: Date;
  showNavigation?: boolean;
  formatDay?(day: CalendarDay): void;
}

/** The rows of the title and of the day names. */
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

/** Shows a month in six weeks. `formatDay` decides how the days look. */
export class Calendar extends Panel {
  declare value: Date;
  declare showNavigation: boolean;
  /** The same for all calendars, since the page keeps its direction. */
  declare daysOfWeek: string[];
  /** The first day on show. */
  declare startOfCalendar: Date;
  /** The cells with the names of the days, followed by those of the 42 days. */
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

  /** Draws the month again in the same cells. */
  override update(): void {
    const value = midnightOf(this.value);
    this.value = value;
    if (!this.cells) return;
    const days = sixWeeks(value);
    this.startOfCalendar = days[0] as Date;
    const month = dateNames(value, { month: 'long' });
    this.calendarHeaderEl.textContent = `${month}, ${value.getFullYear()}`;
    const day = { today: midnightOf(new Date()) } as CalendarDay;
    for (const [index, cell] of this.cells.slice(this.daysOfWeek.length).entries()) {
      const date = days[index] as Date;
      const isOutside = date.getMonth() !== value.getMonth();
      const css = `${isOutside ? 'otherMonth' : 'sameMonth'} x-unselectable`;
      this.formatDay(Object.assign(day, { date, css, caption: twoDigits(date), cell }));
      cell.className = day.css;
      cell.textContent = day.caption;
      // `formatDay` may have removed the class from a marked day, so an attribute says it, too.
      cell.toggleAttribute('data-outside', isOutside);
    }
  }

  moveMonths(months: number): void {
    this.value = addMonths(this.value, Number(months));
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

  /** Raises the event for the cell in which a browser event has happened. */
  processEvent(name: string, event: Event): void {
    this.fireEvent(name, this.cellAt(event.target as Element), event);
  }

  protected cellAt(target: Element): CalendarCell {
    const cell = this.cells.find((other) => other.contains(target));
    if (!cell) return {};
    const row = cell.parentElement as HTMLTableRowElement;
    const { cellIndex } = cell;
    const rowIndex = row.rowIndex - rowsAbove;
    const found = { cellIndex, rowIndex, row, cell };
    if (rowIndex < 0) return found;
    const daysBefore = rowIndex * this.daysOfWeek.length + cellIndex;
    return { ...found, date: addDays(this.startOfCalendar, daysBefore) };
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
    // Screen readers say the month to which an arrow has led.
    this.calendarHeaderEl.ariaLive = 'polite';
  }
}

Calendar.prototype.daysOfWeek = dayNames();

registerType('ux-cal', Calendar);
publish('vq.ux.Calendar', Calendar);
