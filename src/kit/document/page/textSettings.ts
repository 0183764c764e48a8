import { preferences } from '#metadata/preferences/preferences';
import { isRightToLeft } from '../../layouts/direction';
import { userLanguage } from '../../layouts/language';

/** Gives the page the user's language and its direction. */
export function applyLanguage(): void {
  const { documentElement } = document;
  documentElement.dir = isRightToLeft() ? 'rtl' : 'ltr';
  documentElement.lang = userLanguage() ?? documentElement.lang;
}

/** Gives the texts the size that the user has chosen, too. */
export function applyTextSettings(): void {
  applyLanguage();
  const fontSize = preferences.getFontSize();
  if (fontSize) document.body.classList.add(`font-${fontSize.toLowerCase()}`);
}
