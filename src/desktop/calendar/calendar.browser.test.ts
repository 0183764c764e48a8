import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Calendar, type CalendarCell, type CalendarSettings } from './calendar';

function draw(settings: CalendarSettings): Calendar {
  const calendar = new Calendar({ width: 350, ...settings });
  calendar.render(document.body);
  onTestFinished(() => calendar.destroy());
  return calendar;
}

const days = () => [...document.querySelectorAll('.ux-cal-row > td')];
const title = () => document.querySelector('.ux-cal-monthTitle')?.textContent;

test.each([
  ['begins on a Sunday', new Date(2014, 5, 9), '25', 7, 30, '05'],
  ['begins on a Saturday', new Date(2014, 2, 9), '23', 6, 31, '05'],
  ['has four whole weeks', new Date(2015, 1, 9), '25', 7, 28, '07'],
])('a month that %s stands in six weeks', (_, value, first, daysBefore, length, last) => {
  draw({ value });
  const texts = days().map(({ textContent }) => textContent);
  expect([texts.length, texts[0], texts.at(-1)]).toEqual([42, first, last]);
  const inside = days().map((day) => day.matches('.sameMonth.x-unselectable'));
  expect([inside.indexOf(true), inside.filter(Boolean).length]).toEqual([daysBefore, length]);
});

test('the arrows lead to other months, whose days a hook can change', async () => {
  const calendar = draw({
    value: new Date(2015, 0, 31, 15),
    formatDay(day) {
      // The weeks around March also show the last day of February.
      if (day.date.getDate() === 28) Object.assign(day, { css: 'rent', caption: '<b>' });
    },
  });
  expect(title()).toBe('January, 2015');
  for (const expected of ['February, 2015', 'March, 2015']) {
    await userEvent.click(page.getByRole('button', { name: 'Month after' }));
    expect([title(), calendar.value.getDate()]).toEqual([expected, 28]);
  }
  expect([...document.querySelectorAll('.rent')].map((day) => day.textContent)).toEqual([
    '<b>',
    '<b>',
  ]);
  await userEvent.click(page.getByRole('button', { name: 'Month before' }));
  expect(title()).toBe('February, 2015');
  calendar.moveMonths('11' as never);
  expect(title()).toBe('January, 2016');
});

test('whoever listens hears at which day the user points', async () => {
  const calendar = draw({ value: new Date(2015, 1, 1), showNavigation: false });
  const cells: CalendarCell[] = [];
  calendar.on('mouseover', (cell: CalendarCell) => cells.push(cell));
  const hasLeft = vi.fn();
  calendar.on('mouseout', hasLeft);
  expect(page.getByRole('button').query()).toBeNull();
  await userEvent.hover(days()[9] as Element);
  const day = { cellIndex: 2, rowIndex: 1, date: new Date(2015, 1, 3), cell: days()[9] };
  expect(cells.at(-1)).toMatchObject(day);
  await userEvent.hover(page.getByText('Wed'));
  expect(cells.at(-1)).toMatchObject({ cellIndex: 3, rowIndex: -1 });
  expect(cells.at(-1)).not.toHaveProperty('date');
  await userEvent.hover(page.getByText('February, 2015'));
  expect(cells.at(-1)).toEqual({});
  expect(hasLeft).toHaveBeenLastCalledWith(expect.any(MouseEvent), calendar);
});
