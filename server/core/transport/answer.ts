import type { OutgoingHttpHeaders } from 'node:http';

export interface Answer {
  status?: number;
  type: string;
  body: string | Buffer;
  headers?: OutgoingHttpHeaders;
}

export const htmlType = 'text/html; charset=utf-8';

export const json = (value: unknown): Answer => ({
  type: 'application/json',
  body: JSON.stringify(value),
});

export const script = (text: string): Answer => ({
  type: 'application/javascript',
  body: text,
});

export const redirect = (address: string): Answer => ({
  status: 303,
  type: 'text/plain',
  body: '',
  headers: { Location: address },
});

/** Gives a visitor the cookie of a new session. */
export const withCookie = (answer: Answer, cookie?: string): Answer =>
  cookie
    ? { ...answer, headers: { ...answer.headers, 'Set-Cookie': `${cookie}; Path=/` } }
    : answer;

/** Returns a value as script text that is safe inside a page, too. */
export const scriptValue = (value: unknown) => JSON.stringify(value).replaceAll('<', '\\u003c');
