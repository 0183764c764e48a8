import { preferences } from '#metadata/preferences/preferences';

/** Returns the user's language as browsers name it, such as "hi-IN". */
export const userLanguage = (): string | undefined =>
  preferences.getPrimaryLang()?.replaceAll('_', '-') || undefined;

/** Returns whether the user reads English, in which texts are written unless a bundle has others. */
export const readsEnglish = (): boolean => /^en\b|^$/i.test(userLanguage() ?? '');
