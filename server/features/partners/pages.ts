import type { Answer } from '../../core/transport/answer';
import { html, page } from '../../core/transport/page';
import type { SampleRequest } from '../../core/transport/request';
import { partnerPages } from './links';

/** For pages without a setting, such as those that the landing page links to, the title comes from the key. */
const titleFor = (key: string) => key.charAt(0) + key.slice(1).replaceAll('_', ' ').toLowerCase();

/** Replaces a page of another web application of the marketplace. */
export function partnerPage({ path }: SampleRequest): Answer {
  const [key = '', ...appended] = path.slice('/market/'.length).split('/');
  const known = Object.hasOwn(partnerPages, key) ? partnerPages[key] : undefined;
  const [title, purpose] = known ?? [titleFor(key), ''];
  const askedFor = appended.join('/');
  return page(
    title,
    html`<p>This stands in for a page of another application. ${purpose}</p>
<p>${askedFor && `Asked for: ${askedFor}`}</p>`,
  );
}

export const helpPage = ({ path }: SampleRequest): Answer =>
  page('Help', html`<p>This is the help page ${path.slice(path.lastIndexOf('/') + 1)}.</p>`);

/** Draws a tile with a product's initials. Its colour depends on the name. */
export function picture({ path }: SampleRequest): Answer {
  const name = path.slice(path.lastIndexOf('/') + 1, path.lastIndexOf('.'));
  const initials = (name.match(/\b[a-z0-9]/gi) ?? []).slice(0, 2).join('').toUpperCase();
  const hue = [...name].reduce((sum, sign) => (sum * 31 + sign.charCodeAt(0)) % 360, 0);
  const body = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" role="img">
<rect width="96" height="96" fill="hsl(${hue} 45% 40%)"/>
<text x="48" y="60" fill="#fff" font-family="sans-serif" font-size="36" text-anchor="middle">${initials}</text>
</svg>`;
  return { type: 'image/svg+xml', body };
}
