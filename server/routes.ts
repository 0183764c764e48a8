/*
 * Finds the function that answers a path. Patterns cover the addresses with a variable part, and a
 * table the fixed ones. The request and the marketplace are handed to a route with the call, so
 * one table can serve several servers that share nothing.
 */
import type { Answer } from './answer';
import { controller } from './controller';
import { handshake, publicKey } from './encryption/keyExchange';
import type { Marketplace } from './marketplace';
import { captcha } from './pages/captcha';
import { endSession, logout, signOff } from './pages/logout';
import { firstPageLink, page } from './pages/page';
import { helpPage, partnerPage, picture } from './pages/partners';
import { authenticate } from './pages/passwordLogin';
import { paymentPage, paymentResult } from './pages/payment';
import { contractDocument } from './pages/pdf';
import { signingPage } from './pages/signing';
import { signOn, startSession } from './pages/signOn';
import { userPicture } from './pages/userPicture';
import { clearCookies } from './phone/cookies';
import { sendPinned, validateServer } from './phone/pinnedRequests';
import type { SampleRequest } from './request';
import { metadataServlet } from './scripts/metadataServlet';

/**
 * Some routes answer at once, as signingPage does, others with a promise, as authenticate does; a
 * caller has to await the result.
 */
type Route = (request: SampleRequest, marketplace: Marketplace) => Answer | Promise<Answer>;

/**
 * Paths are compared as they stand, including upper and lower case. readRequest has already
 * decoded them and reduced repeated slashes to one.
 */
const routes = new Map<string, Route>([
  ['/VAVIZU/oauth/CaptchaServlet', captcha],
  ['/VAVIZU/oauth/authenticate', authenticate],
  ['/VAVIZU/oauth/doLogin', signOn],
  ['/VAVIZU/oauth/logout', signOff],
  ['/esign', signingPage],
  ['/fulfilment/LoginServlet', endSession],
  ['/fulfilment/MetadataServlet', metadataServlet],
  ['/fulfilment/PictureServlet', userPicture],
  ['/fulfilment/SESSION_EXPIRE.jsp', () => page('Your session has ended', firstPageLink)],
  ['/fulfilment/WidgetControllerServlet', controller],
  ['/fulfilment/fds', contractDocument],
  ['/fulfilment/gpk', publicKey],
  ['/fulfilment/home', () => page('Home', firstPageLink)],
  ['/fulfilment/hs', handshake],
  ['/fulfilment/logout.jsp', logout],
  ['/fulfilment/paymentPage.jsp', paymentPage],
  ['/fulfilment/paymentResult', paymentResult],
  ['/fulfilment/sdauth', startSession],
  ['/phone/cookies', clearCookies],
  ['/phone/pinned', sendPinned],
  ['/phone/validate', validateServer],
]);

/**
 * The order matters: /market/pictures/a.svg fits the first two patterns, and the picture must win.
 * The dot at the end asks for at least one more character, so /market/ alone gives undefined.
 */
export function findRoute(path: string): Route | undefined {
  if (/^\/market\/pictures\/[^/]+\.svg$/.test(path)) return picture;
  if (/^\/market\/./.test(path)) return partnerPage;
  if (/^\/fulfilment\/help_files\/en_US\/./.test(path)) return helpPage;
  return routes.get(path);
}
