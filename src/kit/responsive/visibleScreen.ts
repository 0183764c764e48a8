const { style } = document.documentElement;

/**
 * Fits windows into the part of the screen that the phone's keyboard leaves free, because not every
 * phone shrinks the page itself. A hidden field scrolls back into view.
 */
export function fitWindows(): void {
  const screen = window.visualViewport;
  if (!screen || screen.scale > 1) return;
  const hidden = Math.max(0, window.innerHeight - screen.height - screen.offsetTop);
  style.setProperty('--hidden-above', `${screen.offsetTop}px`);
  style.setProperty('--hidden-below', `${hidden}px`);
  const field = document.activeElement;
  if (hidden && field?.matches('.modal *')) field.scrollIntoView({ block: 'nearest' });
}

window.visualViewport?.addEventListener('resize', fitWindows);
window.visualViewport?.addEventListener('scroll', fitWindows);
