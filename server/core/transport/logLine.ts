/*
 * Turns one answered request into a single line of text: time, method, path, a few fields, status
 * and duration.
 */
import { displayTime } from '../indiaTime';
import type { SampleRequest } from './request';

interface Outcome {
  now: Date;
  status: number | string;
  milliseconds: number;
}

/** Shows only these fields, since others may contain codes or personal data. */
export function logLine(request: SampleRequest, { now, status, milliseconds }: Outcome): string {
  const { INPUT_ACTION, PAGE_CODE_TYPE, WIDGET_ID, module } = request.fields;
  // `filter(Boolean)` drops absent or empty parts, so they leave no double blanks. Control
  // characters go last, so a line break within a field cannot split the entry.
  return [
    displayTime(now).split(' ')[1],
    request.method,
    request.path,
    INPUT_ACTION,
    PAGE_CODE_TYPE,
    WIDGET_ID || module,
    status,
    `${Math.round(milliseconds)} ms`,
  ]
    .filter(Boolean)
    .join(' ')
    .replace(/\p{Cc}/gu, '');
}
