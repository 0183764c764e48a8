import { needs } from '#core/needs';
import { page } from '#core/server/page';
import { leaveApp } from '#device/facades/browser/leaveApp';
import { onTapAnywhere } from '../document/gestures/taps';
import { isHeldBack, leave } from '../layouts/leaving';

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

/** In a browser, the server's own pages may replace this one. */
const isOwnPage = ({ origin }: HTMLAnchorElement): boolean =>
  !needs.isHybrid && origin === location.origin;

/** The browser saves these files. For another site's file it ignores `download` and opens the page. */
const isOwnDownload = (link: HTMLAnchorElement): boolean =>
  link.hasAttribute('download') &&
  (['blob:', 'data:'].includes(link.protocol) ||
    (link.protocol === location.protocol && link.host === location.host));

/** With these keys, the browser opens a link in a tab or window of its own. */
export const opensElsewhere = ({
  ctrlKey,
  metaKey,
  shiftKey,
}: Pick<MouseEvent, 'ctrlKey' | 'metaKey' | 'shiftKey'>): boolean => ctrlKey || metaKey || shiftKey;

/** The address of such a link names the element that it shows. */
const toggles = '[data-toggle="tab"], [data-toggle="collapse"], [data-slide], [data-place]';

/** The browser opens the link in place of this page at once, or later if the user first has to agree to that. */
function leavePage(link: HTMLAnchorElement, event: MouseEvent): void {
  if (link.hasAttribute('target') || opensElsewhere(event)) return;
  if (isHeldBack(() => page.open(link.href))) event.preventDefault();
  else page.isGoingOn = true;
}

onTapAnywhere(`a[href]:not(${toggles})`, (element, event, isRepeated) => {
  if (isOwnDownload(element as HTMLAnchorElement)) return;
  const address = element.getAttribute('href') ?? '';
  const isWithinApp = !address || address.startsWith('#');
  if (!isWithinApp && isOwnPage(element as HTMLAnchorElement)) {
    leavePage(element as HTMLAnchorElement, event);
    return;
  }
  if (/^#./.test(address) && opensElsewhere(event)) return;
  event.preventDefault();
  if (!isRepeated) openAddress(address);
});
