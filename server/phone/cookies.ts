import { type Answer, json } from '../answer';
import type { SampleRequest } from '../request';

/** Expires the page's cookies, those as well that its scripts can't reach. */
export function clearCookies({ headers }: SampleRequest): Answer {
  const names = (headers.cookie ?? '').split(';').map((cookie) => cookie.split('=')[0]?.trim());
  const expired = names.filter(Boolean).map((name) => `${name}=; Path=/; Max-Age=0`);
  return { ...json({}), headers: { 'Set-Cookie': expired } };
}
