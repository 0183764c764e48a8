import type { Feature } from '../../core/feature';
import { firstPageLink, page } from '../../core/transport/page';
import { captcha } from './captcha';
import { endSession, logout, signOff } from './logout';
import { authenticate } from './passwordLogin';
import { signOnPage, startSession } from './signOn';

/** Starts and ends sessions, with the sign-on server's pages or with a password. */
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
