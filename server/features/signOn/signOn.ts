import type { Marketplace } from '../../core/marketplace';
import type { User } from '../../core/sessions/user';
import { type Answer, json, redirect, withCookie } from '../../core/transport/answer';
import { data, firstPageLink, html, page } from '../../core/transport/page';
import { ownAddress, type SampleRequest } from '../../core/transport/request';

/** No button in the list says "Sign on", so that tests find a single button with this name. */
const userButton = ({ name, about }: User) =>
  html`<li><button class="second" name="loginid" value="${name}">${name}
<span>${about?.role ?? ''}</span>
<small>${about?.toTry ?? ''}</small></button></li>`;

const signOnForm = (returnAddress: string, users: User[], message = html``) =>
  page(
    'Sign on',
    html`${message}
<form method="post" action="/VAVIZU/oauth/doLogin">
<input type="hidden" name="redirect_uri" value="${returnAddress}">
<label for="loginid">User name</label>
<input type="text" id="loginid" name="loginid" value="${users[0]?.name ?? ''}" autocomplete="username" autocapitalize="none">
<button id="signon">Sign on</button>
</form>
<h2>Or pick a user</h2>
<form method="post" action="/VAVIZU/oauth/doLogin">
<input type="hidden" name="redirect_uri" value="${returnAddress}">
<ul class="choices">
${users.map(userButton)}
</ul>
</form>`,
  );

/**
 * Serves the sign-on server's page, which sends the user back to the app's server with a code. Links of the first
 * page have no return address, so their users stay on the sign-on server.
 */
export function signOnPage(request: SampleRequest, { sessions, accounts }: Marketplace): Answer {
  const { redirect_uri = '', loginid = '' } = request.fields;
  const returnAddress = ownAddress(redirect_uri, request);
  if (redirect_uri && returnAddress?.pathname !== '/fulfilment/sdauth') {
    return page(
      'Sign-on is not possible',
      html`<p>This return address is not one of the app's: ${redirect_uri}</p>`,
      400,
    );
  }
  const users = [...accounts.values()].map(({ user }) => user);
  if (request.method !== 'POST') return signOnForm(redirect_uri, users);
  const account = accounts.get(loginid);
  if (!account) {
    const message = `Unknown name. Sign on as ${users[0]?.name}.`;
    return signOnForm(redirect_uri, users, html`<p role="alert">${message}</p>`);
  }
  if (returnAddress) return redirect(`${returnAddress.href}&code=${sessions.issueCode(account)}`);
  return withCookie(page('You are signed on', firstPageLink), sessions.start(account));
}

/** The app reads the code from this page, and posts it to the same address to get its session. */
export function startSession(request: SampleRequest, marketplace: Marketplace): Answer {
  const { sessions, options } = marketplace;
  const { code, isHybrid } = request.fields;
  if (request.method === 'POST') {
    const account = sessions.spendCode(code);
    if (!account) return { ...json({ STATUS: 'FAILURE' }), status: 401 };
    return withCookie(json({ STATUS: 'SUCCESS' }), sessions.start(account));
  }
  if (!sessions.hasCode(code)) {
    return page('Unknown sign-on code', html`<p>Please sign on again.</p>`, 400);
  }
  const answer = {
    STATUS: 'SUCCESS',
    orderPaymentStatus: '',
    orderPaymentContractNumber: '',
    ...options.signOnAnswer,
  };
  const result = { isHybrid, authCode: code, response: [answer] };
  return page('You are signed on.', html`<script>var obj = ${data(result)};</script>`);
}
