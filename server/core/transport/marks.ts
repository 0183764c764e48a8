import { displayTime, isoTime } from '../indiaTime';

const freshAge = (6 * 60 + 10) * 60 * 1000;

interface Source {
  origin: string;
  now: Date;
  csrfToken: string;
}

/** Replaces the marks of a prepared text. Their values are known only when the text is sent. */
export function replaceMarks(text: string, { origin, now, csrfToken }: Source): string {
  const values: Record<string, string> = {
    '@URL@': origin,
    '@NOW@': displayTime(now),
    '@FRESH@': isoTime(new Date(now.getTime() - freshAge)),
    '@CSRF@': csrfToken,
  };
  return text.replace(/@(URL|NOW|FRESH|CSRF)@/g, (mark) => values[mark] ?? mark);
}
