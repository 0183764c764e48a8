import type { Marketplace } from '../../core/marketplace';
import { proofIn } from '../../core/sessions/signedOn';
import { type Answer, json, redirect } from '../../core/transport/answer';
import { firstPageLink, html, notFound, page } from '../../core/transport/page';
import { isForPartOfPage, ownAddress, type SampleRequest } from '../../core/transport/request';

/** The sign-on server only sends the user back to the app's server. */
export function signOff(request: SampleRequest): Answer {
  const returnPage = ownAddress(request.fields.redirect_uri, request);
  if (returnPage) return redirect(returnPage.href);
  return page('Unknown return address', html`<p>You are still signed on.</p>`, 400);
}

/** The app requests this address, and links also lead to it. */
export function logout(request: SampleRequest, { sessions }: Marketplace): Answer {
  if (isForPartOfPage(request)) return notFound();
  sessions.end(request);
  if (!request.headers.accept?.startsWith('text/html')) return json([{ STATUS: 'SUCCESS' }]);
  const next = ownAddress(request.fields.url, request);
  return page(
    'You are logged out',
    html`${firstPageLink}
${next ? html`<p><a href="${next.href}">Go on to ${next.href}</a></p>` : ''}`,
  );
}

/**
 * Answers a logout after which the app stays on its page. One with a token ends only the session that has it, since
 * another user may have signed on in this browser.
 */
export function endSession(request: SampleRequest, { sessions }: Marketplace): Answer {
  const { transactionCode, INVALIDATE_SESSION } = request.fields;
  const isLogout = transactionCode === 'logout' || INVALIDATE_SESSION === 'Y';
  if (request.method !== 'POST' || !isLogout) return notFound();
  const { account, csrfToken } = sessions.find(request) ?? {};
  const isOpen = account && (proofIn(request, account) || csrfToken) === csrfToken;
  if (isOpen) sessions.end(request);
  return json({ logout: isOpen ? 'success' : 'session_timedout' });
}
