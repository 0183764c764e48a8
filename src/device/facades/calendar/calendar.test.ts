import { beforeEach, expect, test, vi } from 'vitest';
import { MessageBus } from '#core/bus/messageBus';
import { type CalendarOperation, container } from '../../container/container';
import { calendar } from './calendar';
import { HybridCalendarHandler } from './calendarHandler';

const heard: unknown[] = [];
for (const topic of ['stateChanged', 'eventAdded', 'eventDeleted']) {
  MessageBus.subscribe(`vq.env.calendar.${topic}`, 'test', undefined, (data) => {
    heard.push([topic, data]);
  });
}

const event = { title: 'Call', startDate: 1, endDate: 2, notes: 'Notes', location: 'Pune' };
const answer = (...given: unknown[]) => heard.push(given);
const succeed: CalendarOperation = (...given) => given[5](given.slice(0, 5));
const fail: CalendarOperation = (...given) => given[6]('refused');

beforeEach(() => void heard.splice(0));

test('a phone without a calendar is logged; nobody else hears of it', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  container.calendar = undefined;
  const failed = vi.fn();
  calendar.setHandler(new HybridCalendarHandler({ error: failed }));
  calendar.createEvent(event, answer);
  expect(error.mock.calls).toEqual([[expect.stringMatching(/^calendar\.createEvent skipped/)]]);
  expect(failed).toHaveBeenCalledOnce();
  expect(heard).toEqual([]);
});

test('a success is published before the caller hears of it, a failure only told', () => {
  container.calendar = { create: succeed, delete: fail, find: succeed };
  calendar.setHandler(new HybridCalendarHandler());
  const result = ['Call', 'Pune', 'Notes', 1, 2];
  const scope = { name: 'screen' };
  calendar.createEvent(
    event,
    function (this: typeof scope, ...given) {
      answer(this.name, ...given);
    },
    scope,
  );
  calendar.deleteEvent(event, answer);
  calendar.findEvent(event, answer);
  expect(heard).toEqual([
    ['stateChanged', { calendar: { State: 'ACTIVE', OldState: 'INACTIVE' } }],
    ['eventAdded', result],
    ['screen', true, result],
    [false, 'refused'],
    [true, result],
  ]);
});

test('a handler gets a record of options in any case', () => {
  const createEvent = vi.fn();
  calendar.setHandler({ createEvent });
  calendar.createEvent(event);
  expect(createEvent.mock.calls[0]?.[0]).toEqual({ ...event, options: {} });
});
