import { preferences } from '#metadata/preferences/preferences';
import { isRightToLeft } from '../layouts/direction';

/** Gives the page's texts the direction of the user's language, and the size that the user has chosen. */
export function applyTextSettings(): void {
  document.documentElement.dir = isRightToLeft() ? 'rtl' : 'ltr';
  const fontSize = preferences.getFontSize();
  if (fontSize) document.body.classList.add(`font-${fontSize.toLowerCase()}`);
}
