import { leaving } from '#core/leaving/leaving';
import { needs } from '#core/needs';
import { page } from '#core/server/page';
import { leaveApp } from '#device/facades/browser/leaveApp';
import { whileSessionRuns } from '#device/login/runningSession';
import { forgetUser } from '#device/signOn/signOnAnswer';
import { nearestTo } from '../document/elements/nearest';
import { onTapAnywhere } from '../document/gestures/taps';
import { isTextPart } from '../document/markup/controls';
import { namesScreen } from '../layouts/addressCipher';
import { leave } from '../leaving/leave';

/**
 * Addresses often come from the server's settings. Those that begin with "#" lead to screens of the
 * app.
 */
export function openAddress(address: string): void {
  if (!address || address === '#' || address === location.hash) return;
  if (address.startsWith('#')) {
    leave(() => {
      location.hash = address;
    });
  } else leaveApp(address);
}

/** Areas of pictures are links, too, and so is an `a` in a drawing, which has no `host`. */
type Link = HTMLElement & Partial<HTMLAnchorElement>;

/** Only the part after the "#" counts of an address that names this page. */
function addressOf(link: Link): string {
  const { href, hash } = link;
  if (hash && href === location.href.replace(/#.*/, '') + hash) return hash;
  return (link.getAttribute('href') ?? link.getAttribute('xlink:href') ?? '').trim();
}

const isOnServer = ({ protocol, host }: Pick<Link, 'protocol' | 'host'>): boolean =>
  protocol === location.protocol && host === location.host;

/** In a browser, the server's own pages may replace this one. */
const isOwnPage = (link: Parameters<typeof isOnServer>[0]): boolean =>
  !needs.isHybrid && isOnServer(link);

/** Opens an address that needs no window of its own. In a browser, a page of the server replaces this one. */
export function openPage(address: string): void {
  const isOwn = address && isOwnPage(new URL(address, location.href));
  if (!isOwn || address.startsWith('#')) openAddress(address);
  else leave(() => page.open(address), document.documentElement);
}

/** The browser saves these files. For another site's file it ignores `download` and opens the page. */
const isOwnDownload = (link: Link): boolean =>
  link.hasAttribute('download') &&
  (['blob:', 'data:'].includes(link.protocol ?? '') || isOnServer(link));

/** The browser or the phone hands these to another program, and the app stays. */
const isCallOrMail = ({ protocol }: Link): boolean => protocol === 'tel:' || protocol === 'mailto:';

/** With these keys, the browser opens a link in a tab or window of its own. */
export const opensElsewhere = ({
  ctrlKey,
  metaKey,
  shiftKey,
}: Pick<MouseEvent, 'ctrlKey' | 'metaKey' | 'shiftKey'>): boolean => ctrlKey || metaKey || shiftKey;

const toggles = ['[data-toggle="tab"]', '[data-toggle="collapse"]', '[data-slide]', '[data-place]'];

/** The address of such a control names the element that it shows. */
const isToggle = (link: Link): boolean =>
  addressOf(link).startsWith('#') && link.matches(toggles.join()) && !isTextPart(link);

const staysHere = (link: Link): boolean =>
  /^(_self|_parent|_top)?$/i.test(link.getAttribute('target') ?? '');

/** The browser opens the link in place of this page at once, or later if the user first has to agree to that. */
function leavePage(link: Link, event: MouseEvent): void {
  if (!staysHere(link) || opensElsewhere(event)) return;
  const leave = () => page.open(link.href ?? '');
  if (leaving.isHeldBack(leave, document.documentElement)) event.preventDefault();
  else page.goOn();
}

const isLogout = (link: Link): boolean =>
  isOnServer(link) && (link.pathname ?? '').endsWith('/logout.jsp');

/** The server's page would log out whoever is signed on in this browser. It ends the session, and so needs its cookie. */
function logOut(link: Link): void {
  const { href = '' } = link;
  const openLogout = () => {
    forgetUser();
    page.open(href);
  };
  whileSessionRuns(() => {
    if (isOwnPage(link)) leave(openLogout, document.documentElement);
    else leaveApp(href);
  });
}

/** Somebody may have written an address with a "%" that encodes nothing. */
function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** Returns the place that a link such as "#prices" names. */
function placeFor(link: Link, address: string): Element | undefined {
  const name = CSS.escape(decoded(address.slice(1)));
  return nearestTo(link, `[id="${name}"], a[name="${name}"]`);
}

function follow(link: Link): void {
  const address = addressOf(link);
  const place = /^#[^=]+$/.test(address) && placeFor(link, address);
  if (place) place.scrollIntoView();
  else if (namesScreen(address)) openAddress(address);
}

onTapAnywhere(':any-link', (link: Link, event, isRepeated) => {
  if (isToggle(link) || isOwnDownload(link) || isCallOrMail(link)) return;
  if (isLogout(link)) {
    event.preventDefault();
    if (!isRepeated) logOut(link);
    return;
  }
  const address = addressOf(link);
  const isWithinApp = !address || address.startsWith('#');
  if (!isWithinApp && isOwnPage(link)) {
    leavePage(link, event);
    return;
  }
  if (/^#./.test(address) && opensElsewhere(event)) return;
  event.preventDefault();
  if (!isRepeated) follow(link);
});

// On the phone, the browser must not open a page of its own for the wheel of a mouse either.
document.addEventListener(
  'auxclick',
  (event) => {
    const link = (event.target as Element).closest<Link>(':any-link');
    if (!link || event.button !== 1 || !needs.isHybrid) return;
    event.preventDefault();
    follow(link);
  },
  true,
);
