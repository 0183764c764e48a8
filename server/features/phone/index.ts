import type { Feature, Route } from '../../core/feature';
import { notFound } from '../../core/transport/page';
import { clearCookies } from './cookies';
import { sendPinned, validateServer } from './pinnedRequests';

/** Links and pictures on any page lead here with GET. */
const ifPosted =
  (route: Route): Route =>
  (request, marketplace) =>
    request.method === 'POST' ? route(request, marketplace) : notFound();

/** Does what a page cannot do itself, for the browser version of the phone. */
export const phone: Feature = {
  routes: {
    '/phone/cookies': ifPosted(clearCookies),
    '/phone/pinned': ifPosted(sendPinned),
    '/phone/validate': ifPosted(validateServer),
  },
};
