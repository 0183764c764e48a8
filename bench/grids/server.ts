/*
 * Puts a class in place of the page's XMLHttpRequest, which answers each request with a slice of
 * the records in server and their total number.
 */
import type { Parcel } from '../records';

/** The records with which the server answers. */
export const server = { parcels: [] as Parcel[] };

/** Replaces the connection to the server, and answers at once. */
class Connection {
  readonly upload = {};
  readonly status = 200;
  responseText = '';
  onloadend = () => {};

  open(): void {}

  setRequestHeader(): void {}

  getResponseHeader(): null {
    return null;
  }

  abort(): void {
    // The waiting microtask looks up the handler when it runs, so an aborted request reports
    // nothing.
    this.onloadend = () => {};
  }

  send(body: string): void {
    const fields = new URLSearchParams(body);
    const start = Number(fields.get('start'));
    const { parcels } = server;
    // A start of 90 and a limit of 45 give the records 91 to 135.
    const ALL_RECORDS = parcels.slice(start, start + Number(fields.get('limit') ?? 45));
    const ADDITIONAL_DATA = { UNIQUE_COLUMN: 'NO' };
    const value = { ALL_RECORDS, TOTAL_COUNT: parcels.length, ADDITIONAL_DATA };
    this.responseText = JSON.stringify({ response: { value } });
    queueMicrotask(() => this.onloadend());
  }
}

Object.assign(globalThis, { XMLHttpRequest: Connection });
