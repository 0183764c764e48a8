/*
 * Answers with an SVG picture of a sum and keeps the expected result in the visitor's session,
 * where the password login compares it with the typed text.
 */
import { randomInt } from 'node:crypto';
import type { Marketplace } from '../../core/marketplace';
import { type Answer, withCookie } from '../../core/transport/answer';
import type { SampleRequest } from '../../core/transport/request';

/** Draws a small sum. Its result counts until the next picture. */
export function captcha(request: SampleRequest, { sessions }: Marketplace): Answer {
  // randomInt leaves out its upper bound, so both numbers are 1 to 9 and the sum lies between 2
  // and 18.
  const [first, second] = [randomInt(1, 10), randomInt(1, 10)];
  const { session, cookie } = sessions.visit(request);
  session.captchaResult = String(first + second);
  const body = `<svg xmlns="http://www.w3.org/2000/svg" width="160" height="48" viewBox="0 0 160 48">
<rect width="160" height="48" fill="#e8edf3"/>
<path d="M0 34 C40 4 110 60 160 14" fill="none" stroke="#9fb0c3" stroke-width="2"/>
<text x="80" y="33" fill="#14508c" font-family="sans-serif" font-size="26" text-anchor="middle">${first} + ${second} = ?</text>
</svg>`;
  return withCookie({ type: 'image/svg+xml', body }, cookie);
}
