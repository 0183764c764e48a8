const { style } = document.documentElement;

/**
 * Keeps windows to the part of the screen that the phone's keyboard leaves free: not every phone makes
 * the page itself smaller. A field that would be hidden comes back into view.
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
