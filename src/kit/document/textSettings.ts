import { preferences } from '#metadata/preferences/preferences';
import { isRightToLeft } from '../layouts/direction';

/** Gives the page the user's language and its direction, and its texts the size that the user has chosen. */
export function applyTextSettings(): void {
  document.documentElement.dir = isRightToLeft() ? 'rtl' : 'ltr';
  const language = preferences.getPrimaryLang();
  if (language) document.documentElement.lang = language.replace('_', '-');
  const fontSize = preferences.getFontSize();
  if (fontSize) document.body.classList.add(`font-${fontSize.toLowerCase()}`);
}
