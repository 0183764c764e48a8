/*
 * Keeps calendar entries in the simulated phone data. Each operation turns the caller's separate
 * arguments into one event, works on the stored list and answers later. Finding and deleting share
 * one comparison.
 */
import { encode } from '#core/values/encoding';
import { isEmpty } from '#core/values/kinds';
import type { CalendarOperation, Container } from '../container';
import { type CalendarEvent, later, readPhone, setPhone } from './phoneData';

/**
 * Events are compared by their JSON text, since the stored dates have that form. A missing member
 * matches everything.
 */
const matches = (event: CalendarEvent, wanted: CalendarEvent) =>
  (Object.keys(wanted) as (keyof CalendarEvent)[]).every(
    (name) => isEmpty(wanted[name]) || encode(wanted[name]) === encode(event[name]),
  );

/**
 * The work is done at once and only the answer is delayed, so two calls in a row see each other's
 * changes. The failure callback is not taken, as these operations report none.
 */
const operation =
  (run: (given: CalendarEvent) => unknown): CalendarOperation =>
  (title, location, notes, start, end, ok) => {
    const result = run({ title, location, notes, start, end });
    later(() => ok(result));
  };

export const calendar: NonNullable<Container['calendar']> = {
  create: operation((event) => {
    setPhone('calendar', [...readPhone('calendar'), event]);
    return event;
  }),
  delete: operation((wanted) => {
    const events = readPhone('calendar');
    // Empty members match anything, so a request with nothing given removes all entries. The
    // answer is true if the list got shorter.
    const left = events.filter((event) => !matches(event, wanted));
    setPhone('calendar', left);
    return left.length < events.length;
  }),
  find: operation((wanted) => readPhone('calendar').filter((event) => matches(event, wanted))),
};
