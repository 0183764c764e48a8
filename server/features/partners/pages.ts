import type { Answer } from '../../core/transport/answer';
import { html, page } from '../../core/transport/page';
import type { SampleRequest } from '../../core/transport/request';

/** Stands in for a page of another web application of the marketplace. */
export const partnerPage = ({ path }: SampleRequest): Answer =>
  page(path.slice('/market/'.length), html`<p>This page belongs to another application.</p>`);

export const helpPage = ({ path }: SampleRequest): Answer =>
  page('Help', html`<p>This is the help page ${path.slice(path.lastIndexOf('/') + 1)}.</p>`);

/** Draws a product's initials on a tile whose colour follows from its name. */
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
