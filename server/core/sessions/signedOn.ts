import type { Route } from '../feature';
import type { Context } from '../marketplace';
import { type Answer, json } from '../transport/answer';
import { html } from '../transport/page';
import type { SampleRequest } from '../transport/request';
import type { Account } from './account';
import type { Session } from './sessions';

type UserRoute = (
  request: SampleRequest,
  context: Context,
  session: Session,
) => Answer | Promise<Answer>;

const sessionInvalid = json({ Status: 'Session invalid' });

/** Makes a route for signed-on users. Everybody else gets the refusal. */
export const forSignedOn =
  (route: UserRoute, refusal = sessionInvalid): Route =>
  (request, marketplace) => {
    const session = marketplace.sessions.find(request);
    if (!session?.account) return refusal;
    return route(request, { ...marketplace, ...session.account }, session);
  };

/** The field with which a request proves that it comes from a page of its session. */
const proofName = ({ settings }: Account) => String(settings.setCSRFKeyName);

export const proofIn = ({ fields }: SampleRequest, account: Account) => fields[proofName(account)];

/**
 * Makes a route for the files that a window of the app opens elsewhere. One that a former user has left open must not get
 * those of the present user.
 */
export const forOwnWindows = (route: UserRoute, refusal = sessionInvalid): Route => {
  const answer = forSignedOn(route, refusal);
  return (request, marketplace) => {
    const { account } = marketplace.sessions.find(request) ?? {};
    const isOthers = account && marketplace.sessions.isOthers(proofIn(request, account), account);
    return isOthers ? refusal : answer(request, marketplace);
  };
};

/** Belongs into each form on the server's own pages. */
export const proofField = ({ csrfToken }: Session, context: Context) =>
  html`<input type="hidden" name="${proofName(context)}" value="${csrfToken}">`;

/**
 * Makes a route that may change something in the user's name. A link, a picture or the page of another site can lead
 * the user's browser here, too. So the route only answers posted requests with the session's token.
 */
export const forOwnPages = (route: UserRoute, refusal = sessionInvalid): Route =>
  forSignedOn((request, context, session) => {
    const isProven = proofIn(request, context) === session.csrfToken;
    return isProven && request.method === 'POST' ? route(request, context, session) : refusal;
  }, refusal);
