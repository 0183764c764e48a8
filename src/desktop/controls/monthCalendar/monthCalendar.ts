import { frameworkText } from '#core/texts/frameworkText';
import { ownGlobal } from '#core/values/ownGlobal';
import { elementWithId } from '#kit/document/markup/controls';
import { monthGrid } from '#kit/views/monthGrid';

/** Global values of the pages with these calendars. All but the Saturdays are defined by the page. */
interface CalendarPage {
  /** The names, from January on. */
  months: string[];
  minYear: number;
  maxYear: number;
  /** The current day of the month. */
  today: number;
  /** Collects the days that are Saturdays, from month to month. */
  saturdays: number[];
  showDays(year: string, month: string, day: string): void;
}

const ofPage = <Name extends keyof CalendarPage>(name: Name) =>
  ownGlobal(name) as CalendarPage[Name];

const small = 'days-left';
const large = 'days';

const selector = (id: string) => elementWithId(id) as HTMLSelectElement;
const table = (id: string) => elementWithId(id) as HTMLTableElement;

function emptyTable(grid: HTMLTableElement): void {
  for (const row of [...grid.rows]) row.remove();
}

function populateMonthsAndYears(monthId: string, yearId: string): void {
  const maxYear = ofPage('maxYear');
  const now = new Date();
  for (let year = ofPage('minYear'); year < maxYear; year++) {
    selector(yearId).add(new Option(String(year), String(year)));
  }
  for (const [index, name] of ofPage('months').entries()) {
    selector(monthId).add(new Option(name, String(index)));
  }
  selector(yearId).value = String(now.getFullYear());
  selector(monthId).value = String(now.getMonth());
}

/** Gives a table the rows and cells for a month. If it has only one row, that stays. */
function rearrangeCalendar(firstDay: Date, _days: number, tableId: string): void {
  const grid = table(tableId);
  if (grid.rows.length > 1) emptyTable(grid);
  // Every month gets at least five rows, so only those with six weeks are higher.
  const weeks = Math.max(monthGrid(firstDay).length, 5);
  for (let week = 0; week < weeks; week++) {
    const row = grid.insertRow(week);
    for (let weekday = 0; weekday < 7; weekday++) {
      const cell = row.insertCell();
      if (tableId === small) {
        Object.assign(cell, { align: 'center', vAlign: 'middle' });
      } else {
        Object.assign(cell, { align: 'left', vAlign: 'top', className: 'telvora-caneldar-day' });
        cell.style.height = weeks > 5 ? '91px' : '110px';
      }
    }
  }
}

function createDayLink(year: number, month: string, day: string): HTMLElement {
  const link = document.createElement('span');
  link.textContent = day;
  link.onclick = () => ofPage('showDays')(String(year), month, day);
  return link;
}

/** Makes the element with the number of a day, and room for the sign of activities. */
function createDayHeader(day: string): HTMLElement {
  const header = document.createElement('div');
  const sign = new Image();
  const number = document.createElement('div');
  const title = frameworkText('LBL_ALL_ACTIVITIES', 'Show all the activities');
  const showPicture = (name: string) => () => {
    sign.src = `images/${name}.gif`;
  };
  Object.assign(sign, { id: `showAllActivities${day}`, alt: title, title, hidden: true });
  sign.onmouseover = showPicture('list_hover');
  sign.onmouseout = showPicture('list');
  showPicture('list')();
  number.textContent = day;
  Object.assign(number.style, { display: 'inline-block', width: '90px' });
  header.style.textAlign = 'right';
  header.append(sign, number);
  return header;
}

function fillCell(cell: HTMLTableCellElement, date: Date, tableId: string): void {
  const number = date.getDate();
  const day = String(number);
  if (tableId === small) {
    cell.append(createDayLink(date.getFullYear(), ofPage('months')[date.getMonth()] ?? '', day));
  } else {
    cell.id = day;
    cell.append(createDayHeader(day));
  }
  if (date.getDay() === 6) ofPage('saturdays').push(number);
  const now = new Date();
  const isThisMonth =
    date.getMonth() === now.getMonth() && date.getFullYear() === now.getFullYear();
  if (isThisMonth && number === ofPage('today')) cell.classList.add('telvora-calendar-date-today');
}

/** Draws a month. Callers also pass a day, which is ignored. */
function loadCalendar(year: number, month: number, _day: number, tableId: string): void {
  const firstDay = new Date(year, month);
  const days = new Date(year, month + 1, 0).getDate();
  const heading = elementWithId('currentMonthAndYear');
  if (heading) heading.textContent = `${ofPage('months')[month]} 1-${days}`;
  rearrangeCalendar(firstDay, days, tableId);
  const { rows } = table(tableId);
  for (const [week, dates] of monthGrid(firstDay).entries()) {
    for (const [weekday, date] of dates.entries()) {
      const cell = rows[week]?.cells[weekday];
      if (cell && date) fillCell(cell, date, tableId);
    }
  }
}

const clearCalendar = () => emptyTable(table(small));

type Month = [year: number, month: number];

const lastYear = 2099;

/**
 * Returns the next month. After 2099 the years begin again, with 1980 in steps of a month, and with 1900 in steps of
 * a year.
 */
function step([year, month]: Month, kind: string, direction: number): Month {
  const wrap = (moved: number, first: number): number => {
    if (direction > 0) return moved > lastYear ? first : moved;
    return moved < first ? lastYear : moved;
  };
  if (kind !== 'month') return [wrap(year + direction, 1900), month];
  const moved = (month + direction + 12) % 12;
  const hasTurned = Math.abs(moved - month) > 1;
  return [hasTurned ? wrap(year + direction, 1980) : year, moved];
}

function stepSelectors(kind: string, monthId: string, yearId: string, direction: number): Month {
  const shown: Month = [Number(selector(yearId).value), Number(selector(monthId).value)];
  const [year, month] = step(shown, kind, direction);
  selector(yearId).value = String(year);
  selector(monthId).value = String(month);
  return [year, month];
}

function draw([year, month]: Month, ...tableIds: string[]): void {
  clearCalendar();
  for (const id of tableIds) loadCalendar(year, month, 1, id);
}

const next = (kind: string, monthId: string, yearId: string): void =>
  draw(stepSelectors(kind, monthId, yearId, 1), small);

/** Returns the name of the other calendar's selector. The names differ only in an ending. */
const counterpart = (id: string, name: string) => (id.indexOf('-') > 0 ? name : `${name}-left`);

function previous(kind: string, monthId: string, yearId: string): void {
  const shown = stepSelectors(kind, monthId, yearId, -1);
  stepSelectors(kind, counterpart(monthId, 'months'), counterpart(yearId, 'years'), -1);
  draw(shown, small, large);
}

function monthChange(monthId: string, otherMonthId: string, yearId: string): void {
  const { value } = selector(monthId);
  selector(otherMonthId).value = value;
  draw([Number(selector(yearId).value), Number(value)], small, large);
}

function yearChange(yearId: string, otherYearId: string, monthId: string): void {
  const { value } = selector(yearId);
  selector(otherYearId).value = value;
  draw([Number(value), Number(selector(monthId).value)], small, large);
}

// Called by the page's own controls.
Object.assign(globalThis, {
  saturdays: [],
  populateMonthsAndYears,
  rearrangeCalendar,
  loadCalendar,
  clearCalendar,
  next,
  previous,
  monthChange,
  yearChange,
});
