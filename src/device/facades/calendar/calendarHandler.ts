import { container } from '../../container/container';
import type { Outcome } from '../callbacks';
import { DeviceHandler, logMissingPlugin } from '../deviceHandler';
import type { ServiceState } from '../publishedState';
import type { CalendarEvent } from './calendar';

const showPlainly = (message: unknown) => globalThis.alert(message);

export class HybridCalendarHandler extends DeviceHandler {
  /** Runs if the phone has no calendar. A configuration may provide it. */
  error?: () => void;

  init(report: (state: ServiceState) => void): void {
    report(container.calendar ? 'ACTIVE' : 'INACTIVE');
  }

  createEvent(event: CalendarEvent, callback?: Outcome): void {
    this.ask('create', event, callback);
  }

  deleteEvent(event: CalendarEvent, callback?: Outcome): void {
    this.ask('delete', event, callback);
  }

  findEvent(event: CalendarEvent, callback?: Outcome): void {
    this.ask('find', event, callback);
  }

  openCalendar(date: unknown): void {
    container.calendar?.open?.(date, showPlainly, showPlainly);
  }

  private ask(
    operation: 'create' | 'delete' | 'find',
    { title, location, notes, startDate, endDate }: CalendarEvent,
    callback?: Outcome,
  ): void {
    if (!container.calendar?.[operation]) {
      logMissingPlugin(`calendar.${operation}Event skipped`);
      this.error?.();
      return;
    }
    container.calendar[operation](
      title,
      location,
      notes,
      startDate,
      endDate,
      (result) => callback?.(true, result),
      (error) => callback?.(false, error),
    );
  }
}
