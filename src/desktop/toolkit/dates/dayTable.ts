/*
 * Keeps a fixed grid of day buttons under a row of weekday names and refills it for each month. A
 * draw stores its days in the order of the cells, and dayAt uses the same index to turn a clicked
 * element back into a day. The table decides nothing about picking: it shows the marked and
 * disabled states it is given, and the owner listens for clicks and keys.
 */
import { addDays } from '#core/dates/daySteps';
import { hideTip } from '#kit/responsive/tips';
import { dateNames } from '#kit/views/dateNames';
import type { PickerDay } from '#kit/views/pickerDays';
import { setTip } from '../tips/setTip';

/** Any Sunday, from which the weekdays are named. */
const sunday = new Date(2023, 0, 1);

function createNames(firstWeekday: number): HTMLElement[] {
  return Array.from({ length: 7 }, (_, index) => {
    const name = document.createElement('th');
    name.scope = 'col';
    // With firstWeekday 1, the first name comes from 2 January 2023, a Monday, and the last from 8
    // January, a Sunday.
    name.abbr = dateNames(addDays(sunday, firstWeekday + index), { weekday: 'long' });
    name.textContent = name.abbr.slice(0, 1);
    return name;
  });
}

/** Draws the days of a picker. Its cells stay, so that the focus does too. */
export class DayTable {
  readonly element = document.createElement('table');
  /**
   * Row by row, so that the index of a cell is also the index of its day.
   */
  private readonly cells: HTMLTableCellElement[] = [];
  private days: PickerDay[] = [];

  constructor(firstWeekday = 0) {
    const { element, cells } = this;
    element.role = 'grid';
    element
      .createTHead()
      .insertRow()
      .append(...createNames(firstWeekday));
    const body = element.createTBody();
    // A month of 31 days that starts in the last column needs 6 + 31 = 37 cells, more than five
    // weeks hold. A draw should bring 42 days: fewer would leave old ones standing in the last
    // cells.
    for (let week = 0; week < 6; week++) {
      const row = body.insertRow();
      for (let index = 0; index < 7; index++) cells.push(row.insertCell());
    }
    for (const cell of cells) {
      const button = document.createElement('button');
      button.type = 'button';
      button.className = 'x-date-date';
      cell.append(button);
    }
  }

  draw(days: PickerDay[], marked: Date): void {
    // Only a table that had the focus may take it again. Otherwise a turn of the wheel would pull
    // it away from another element.
    const hadFocus = this.element.contains(document.activeElement);
    this.days = days;
    for (const [index, day] of days.entries()) {
      this.drawDay(day, index, day.date.getTime() === marked.getTime());
    }
    // An open tip would still describe the day that the cell had before.
    hideTip();
    if (hadFocus) this.focus();
  }

  /** Gives the focus to the marked day. */
  focus(): void {
    this.element.querySelector<HTMLElement>('.x-date-selected > button')?.focus();
  }

  dayAt(target: Element): Date | undefined {
    // A target outside the day cells, such as a weekday name, gives index -1 and so no day.
    return this.days[this.cells.findIndex((cell) => cell.contains(target))]?.date;
  }

  private drawDay(day: PickerDay, index: number, isMarked: boolean): void {
    const cell = this.cells[index] as HTMLTableCellElement;
    const button = cell.firstElementChild as HTMLButtonElement;
    // Drops the classes of the day drawn before, so the mark has to be added after it.
    cell.className = day.classes.join(' ');
    cell.classList.toggle('x-date-selected', isMarked);
    cell.ariaSelected = String(isMarked);
    button.classList.toggle('vq-other-month', day.isOtherMonth);
    button.textContent = String(day.date.getDate());
    // Tab reaches just the marked day; the other days are reached with the keys.
    button.tabIndex = isMarked ? 0 : -1;
    button.ariaLabel = dateNames(day.date, { dateStyle: 'full' });
    // Not the disabled property, since a disabled button couldn't take the focus when the keys
    // mark it.
    button.ariaDisabled = day.isDisabled ? 'true' : null;
    button.ariaCurrent = day.isToday ? 'date' : null;
    setTip(button, day.tip);
  }
}
