import type { Feature } from '../../core/feature';
import { firstPageLink, page } from '../../core/transport/page';
import { captcha } from './captcha';
import { endSession, logout, signOff } from './logout';
import { authenticate } from './passwordLogin';
import { signOnPage, startSession } from './signOn';

/** Begins and ends sessions, by the sign-on server's pages or by a password. */
export const signOn: Feature = {
  routes: {
    '/VAVIZU/oauth/CaptchaServlet': captcha,
    '/VAVIZU/oauth/authenticate': authenticate,
    '/VAVIZU/oauth/doLogin': signOnPage,
    '/VAVIZU/oauth/logout': signOff,
    '/fulfilment/LoginServlet': endSession,
    '/fulfilment/SESSION_EXPIRE.jsp': () => page('Your session has ended', firstPageLink),
    '/fulfilment/logout.jsp': logout,
    '/fulfilment/sdauth': startSession,
  },
};
