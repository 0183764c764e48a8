import { displayTime } from '../indiaTime';

/** New at each start of the server. So nobody else can write a mark, and a user's text stays as it is. */
const key = crypto.randomUUID();

/** These stand in prepared texts for values that are known only when an answer is sent. */
export const marks = {
  /** The server's own address, with the host name of the request. */
  url: `@URL-${key}@`,
  now: `@NOW-${key}@`,
};

/** Returns a value of one of the server's own JSON files, in which the marks are written as "@URL@". */
export const withMarks = <Value>(value: Value): Value =>
  JSON.parse(JSON.stringify(value).replaceAll('@URL@', marks.url));

export const replaceMarks = (text: string, { origin, now }: { origin: string; now: Date }) =>
  text.replaceAll(marks.url, origin).replaceAll(marks.now, displayTime(now));
