import { type Answer, json } from '../../core/transport/answer';
import type { SampleRequest } from '../../core/transport/request';

/** Expires the page's cookies, including those that its scripts cannot read. */
export function clearCookies({ headers }: SampleRequest): Answer {
  const names = (headers.cookie ?? '').split(';').map((cookie) => cookie.split('=')[0]?.trim());
  const expired = names.filter(Boolean).map((name) => `${name}=; Path=/; Max-Age=0`);
  return { ...json({}), headers: { 'Set-Cookie': expired } };
}
