import type { Route } from '../feature';
import type { Context } from '../marketplace';
import { type Answer, json } from '../transport/answer';
import type { SampleRequest } from '../transport/request';

/** Makes a route for signed-on users. Everybody else gets the refusal. */
export const forSignedOn =
  (
    route: (request: SampleRequest, context: Context) => Answer | Promise<Answer>,
    refusal: Answer = json({ Status: 'Session invalid' }),
  ): Route =>
  (request, marketplace) => {
    const account = marketplace.sessions.find(request)?.account;
    return account ? route(request, { ...marketplace, ...account }) : refusal;
  };
