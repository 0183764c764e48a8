import { htmlEncode } from '#core/values/texts';
import { CellMarkup } from '#kit/lists/cells';
import { preferences } from '#metadata/preferences/preferences';
import type { Content } from '../../toolkit/base/setContent';
import { cellElement, tipAttributes } from '../../toolkit/grid/cellElement';

interface FitSettings {
  width: number;
  /** "Y" makes each value a link. */
  drillDownReq?: string;
}

/** Estimates the width by an average letter, since measuring each cell would cost too much. */
const fits = (text: string, width: number): boolean =>
  width >= Math.trunc(Number(preferences.getAverageFontWidth()) * text.length);

/** Cuts off a text that is too long for its column, and shows all of it in a tip. */
export function fitCell(text: string, { width, drillDownReq }: FitSettings): Content {
  const isWhole = fits(text, width);
  const isLink = drillDownReq === 'Y';
  if (isWhole && !isLink) return text;
  const written = htmlEncode(text);
  // The text is cut off at its own end, whatever the direction of the page.
  const attributes = { class: 'quorvel-grid-cell', dir: 'auto', ...tipAttributes(text) };
  const content = isWhole ? written : cellElement('div', attributes, written);
  return new CellMarkup(isLink ? cellElement('a', { class: 'tlink' }, content) : content, text);
}
