import { type Answer, json, redirect, withCookie } from '../answer';
import type { Marketplace } from '../marketplace';
import { ownAddress, type SampleRequest } from '../request';
import { data, firstPageLink, html, page } from './page';

export const userName = 'seller1';

const signOnForm = (returnAddress: string, message = html``) =>
  page(
    'Sign on',
    html`${message}
<form method="post" action="/VAVIZU/oauth/doLogin">
<input type="hidden" name="redirect_uri" value="${returnAddress}">
<label for="loginid">User name</label>
<input type="text" id="loginid" name="loginid" value="${userName}" autocomplete="username" autocapitalize="none">
<button id="signon">Sign on</button>
</form>`,
  );

/**
 * The sign-on server's page. It sends the user on to the app's server, with a code. Links of the
 * first page name no return address: the user stays with the sign-on server.
 */
export function signOn(request: SampleRequest, { sessions }: Marketplace): Answer {
  const { redirect_uri = '', loginid } = request.fields;
  const returnAddress = ownAddress(redirect_uri, request);
  if (redirect_uri && returnAddress?.pathname !== '/fulfilment/sdauth') {
    return page(
      'Sign-on is not possible',
      html`<p>This return address is not one of the app's: ${redirect_uri}</p>`,
      400,
    );
  }
  if (request.method !== 'POST') return signOnForm(redirect_uri);
  if (loginid !== userName) {
    const message = `Unknown name. Sign on as ${userName}.`;
    return signOnForm(redirect_uri, html`<p role="alert">${message}</p>`);
  }
  if (returnAddress) return redirect(`${returnAddress.href}&code=${sessions.issueCode()}`);
  return withCookie(page('You are signed on', firstPageLink), sessions.start());
}

/** The app reads the code from this page, then posts it to the same address to get its session. */
export function startSession(request: SampleRequest, marketplace: Marketplace): Answer {
  const { sessions, signOnAnswer } = marketplace;
  const { code, isHybrid } = request.fields;
  if (request.method === 'POST') {
    if (!sessions.spendCode(code)) return { ...json({ STATUS: 'FAILURE' }), status: 401 };
    return withCookie(json({ STATUS: 'SUCCESS' }), sessions.start());
  }
  if (!sessions.hasCode(code)) {
    return page('Unknown sign-on code', html`<p>Please sign on again.</p>`, 400);
  }
  const result = { isHybrid, authCode: code, response: [signOnAnswer] };
  return page('You are signed on.', html`<script>var obj = ${data(result)};</script>`);
}
