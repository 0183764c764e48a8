import { frameworkText } from '#core/texts/frameworkText';
import { element } from '../element';
import './pageFrame.css';

/**
 * A page in a frame can do all that it does in a window, but it can't open another page in place of the app. That
 * page would have access to the phone.
 */
export const frameRights = [
  'allow-scripts',
  'allow-same-origin',
  'allow-forms',
  'allow-popups',
  'allow-popups-to-escape-sandbox',
  'allow-modals',
  'allow-downloads',
].join(' ');

/** Browsers don't show a PDF in a frame with limited rights. */
export const isPdf = (address: string): boolean =>
  /\.pdf$/i.test(new URL(address, document.baseURI).pathname);

/** The document opens in a window of its own. */
export function documentLink(address: string): HTMLAnchorElement {
  const { href } = new URL(address, document.baseURI);
  const settings = { class: 'vq-document-link', href, target: '_blank', rel: 'noopener' };
  return element('a', settings, frameworkText('LBL_OPEN_DOCUMENT', 'Open the document'));
}

/** Makes the element that shows a page: a frame with these attributes, or a link to a PDF. */
export function pageFrame(
  address: string,
  attributes: Record<string, string | undefined>,
): HTMLIFrameElement | HTMLAnchorElement {
  if (isPdf(address)) return documentLink(address);
  return element('iframe', { ...attributes, sandbox: frameRights, src: address || undefined });
}
