import { needs } from '#core/needs';
import './textButtons';

const loadingParts = 'audio, video, source, input[type="image" i]';

/** Reads an address like the browser, and without an error for one that is none. */
function read(address: string): HTMLAnchorElement {
  const link = document.createElement('a');
  link.href = address;
  return link;
}

/** The page and its server may have different addresses. A session holds for all ports of a server. */
const isOwnServer = (hostname: string): boolean =>
  hostname !== '' && [location.hostname, read(needs.domainUrl).hostname].includes(hostname);

/**
 * The path of a file of a picture. It has no ";", written or coded, since a server takes "/logout.jsp;a.png" for a page.
 */
const pictureFile = /^(?:[^;%]|%20|%[89A-F][\dA-F])+\.(?:avif|bmp|gif|ico|jpe?g|png|svg|webp)$/i;

/** The app's server takes requests for the user's own steps, even those for a picture. */
export function canAct(source: string): boolean {
  const { hostname, search, pathname } = read(source);
  return isOwnServer(hostname) && (search !== '' || !pictureFile.test(pathname));
}

function dropRequests(picture: HTMLImageElement): void {
  picture.referrerPolicy = 'no-referrer';
  picture.removeAttribute('srcset');
  if (canAct(picture.getAttribute('src') ?? '')) picture.removeAttribute('src');
}

/** Tells whether a style may load something. A backslash can hide the name of a function. */
export const mayLoad = (style: string): boolean => /\\|(url|src|image|image-set)\(/i.test(style);

/**
 * The browser reads an address also where another property names it through a variable. A property that is set by a
 * shorter one with a variable has no value yet.
 */
const hasAddress = (property: string, value: string): boolean =>
  property.startsWith('--') || !value || mayLoad(value);

function dropAddresses({ style }: HTMLElement): void {
  for (const property of [...style]) {
    if (hasAddress(property, style.getPropertyValue(property))) style.removeProperty(property);
  }
}

/**
 * Other sites must not learn when a user reads a message. So only its pictures load, without the address of the
 * app. From the app's own server these are only files, since a request could act in the user's name.
 */
export function dropLoadingParts(nodes: DocumentFragment): void {
  for (const part of nodes.querySelectorAll(loadingParts)) part.remove();
  for (const picture of nodes.querySelectorAll('img')) dropRequests(picture);
  for (const element of nodes.querySelectorAll('[background]')) {
    element.removeAttribute('background');
  }
  for (const element of nodes.querySelectorAll<HTMLElement>('[style]')) dropAddresses(element);
}
