/** The page begins with the name of the app as its title. */
const appName = document.title;

let hasScreen = false;

/** The screen itself may have given the focus to a field. A window that stays open keeps it, too. */
const keepsFocus = '#applicationContainer, [role="dialog"]';

/**
 * Lets a screen reader say which screen has opened: it reads out the page's title, and the heading that gets the focus.
 * The first screen belongs to a new page, which is read out from its beginning.
 */
export function announceScreen(): void {
  const heading = [...document.querySelectorAll('h1')].find((one) => one.textContent.trim());
  document.title = heading ? `${heading.textContent.trim()} - ${appName}` : appName;
  if (hasScreen && heading && !document.activeElement?.closest(keepsFocus)) {
    heading.tabIndex = -1;
    heading.focus({ preventScroll: true });
  }
  hasScreen = true;
}
