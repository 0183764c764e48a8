import { MessageBus } from '#core/bus/messageBus';
import { vq } from '#core/root';
import { callbackFor, type Outcome } from '../callbacks';
import { createFacade } from '../facade';
import { publishedState } from '../publishedState';

declare global {
  interface VqEnv {
    calendar: typeof calendar;
  }
}

/** The dates have the form that the caller has chosen. */
export interface CalendarEvent {
  title: string;
  startDate: unknown;
  endDate: unknown;
  notes: string;
  location: string;
  options?: object;
}

type EventOperation = (event: CalendarEvent, callback?: Outcome, scope?: unknown) => void;

interface CalendarOperations {
  createEvent: EventOperation;
  deleteEvent: EventOperation;
  findEvent: EventOperation;
}

/** A success is published under the topic before the callback runs. */
const passEvent =
  (topic?: string) =>
  (event: CalendarEvent, callback?: Outcome, scope?: unknown): unknown[] => {
    const { title, startDate, endDate, notes, location, options } = event;
    const tell: Outcome = (succeeded, answer) => {
      if (succeeded && topic) MessageBus.publish(topic, answer);
      callbackFor(callback, scope ?? calendar)(succeeded, answer);
    };
    return [{ title, startDate, endDate, notes, location, options: options ?? {} }, tell];
  };

const state = publishedState('calendar', 'INACTIVE');

/** Adds, removes and finds events in the phone's own calendar. */
export const calendar = {
  ...createFacade<CalendarOperations>(
    'calendar',
    {
      createEvent: { pass: passEvent('vq.env.calendar.eventAdded') },
      deleteEvent: { pass: passEvent('vq.env.calendar.eventDeleted') },
      findEvent: {
        pass: passEvent(),
        skipped(_event, callback, scope) {
          callbackFor(callback, scope ?? calendar)(false, 'Error message');
        },
      },
    },
    state.stateChanged,
  ),
  ...state,
};

vq.env.calendar = calendar;
