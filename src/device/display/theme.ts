const folder = 'css/style';

/** The framework's own look needs no style sheet. */
const ownLook = 'varnel';

/** Gives the page the look that the user's last theme had. */
export function setThemeFromLocalStorage(): void {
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
