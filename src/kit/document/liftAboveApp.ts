import { followAddedParts, partOnPage } from './foreignParts';

/** The highest level around the app above which its menus and windows stand without being lifted. */
const highestLevel = 999;

/**
 * Lifts the menus and windows of the app above the layer in which another firm's page shows it. Behind that layer, nobody
 * could answer a question. The firm may open the layer, or move the app there, at any time.
 */
export function liftAboveApp(): void {
  let level = 0;
  let around = partOnPage()?.parentElement;
  // The body also holds what the app opens. Its style would take the browser a while as the page starts.
  for (; around && around !== document.body; around = around.parentElement) {
    level = Math.max(level, Number.parseInt(getComputedStyle(around).zIndex, 10) || 0);
  }
  const { style } = document.documentElement;
  if (level > highestLevel) style.setProperty('--lift', String(level - highestLevel));
  else style.removeProperty('--lift');
}

followAddedParts((part) => {
  // Only styles ask for this. Another firm's scripts may take it away.
  part.setAttribute('data-app-part', '');
  liftAboveApp();
});
