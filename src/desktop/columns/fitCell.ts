import { htmlEncode } from '#core/values/texts';
import { CellMarkup } from '#kit/lists/cells';
import { preferences } from '#metadata/preferences/preferences';
import type { Content } from '../toolkit/base/setContent';
import { cellElement, tipAttributes } from '../toolkit/grid/cellElement';

interface FitSettings {
  width: number;
  /** "Y" makes each value a link. */
  drillDownReq?: string;
}

/** Measuring each cell would cost too much, so the user's average letter decides. */
const fits = (text: string, width: number): boolean =>
  width >= Math.trunc(Number(preferences.getAverageFontWidth()) * text.length);

/** A text that is too long for its column ends in an ellipsis, and its tip has it whole. */
export function fitCell(text: string, { width, drillDownReq }: FitSettings): Content {
  const isWhole = fits(text, width);
  const isLink = drillDownReq === 'Y';
  if (isWhole && !isLink) return text;
  const written = htmlEncode(text);
  // The text loses its end, also where the page runs the other way.
  const attributes = { class: 'quorvel-grid-cell', dir: 'auto', ...tipAttributes(text) };
  const content = isWhole ? written : cellElement('div', attributes, written);
  return new CellMarkup(isLink ? cellElement('a', { class: 'tlink' }, content) : content, text);
}
