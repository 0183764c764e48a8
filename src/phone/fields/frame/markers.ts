import { cleanMarkup } from '#kit/document/markup/cleanMarkup';

/** A screen reader hears of a mandatory field from its control, so the markers are silent. */
export const markers = {
  mandatory: '<span class="mandatory requiredInd" aria-hidden="true">*</span>',
  conditional: '<span class="conditional-mandatory conditionalInd" aria-hidden="true">**</span>',
};

/** Cleans a label. Our own marker at its end stays outside, so a plain label needs no cleaner. */
export function cleanLabel(label: string): string {
  const marker = Object.values(markers).find((one) => label.endsWith(one)) ?? '';
  return cleanMarkup(label.slice(0, label.length - marker.length)) + marker;
}
