import { ownHomePage } from '../startUp/homePages';

const folder = 'css/style';

/** The framework's own theme needs no style sheet. */
const ownLook = 'varnel';

/** Applies the user's last theme to the page. Only the phone has themes. */
export function setThemeFromLocalStorage(): void {
  if (ownHomePage().device !== 'M') return;
  for (const link of document.querySelectorAll(`link[rel=stylesheet][href*="${folder}"]`)) {
    link.remove();
  }
  const theme = localStorage.getItem('theme');
  if (!theme || theme === ownLook) return;
  const link = document.createElement('link');
  link.rel = 'stylesheet';
  link.href = `${folder}/${theme}/jqtbs/${theme}-jqtbs-ltr.css`;
  document.head.append(link);
}

Object.assign(globalThis, { setThemeFromLocalStorage });
