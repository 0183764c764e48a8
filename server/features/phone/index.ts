import type { Feature } from '../../core/feature';
import { clearCookies } from './cookies';
import { sendPinned, validateServer } from './pinnedRequests';

/** Does what a page cannot do itself, for the browser version of the phone. */
export const phone: Feature = {
  routes: {
    '/phone/cookies': clearCookies,
    '/phone/pinned': sendPinned,
    '/phone/validate': validateServer,
  },
};
