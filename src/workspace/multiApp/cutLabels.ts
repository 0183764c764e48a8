/** Marks a tab whose label is cut, so that the whole label shows as a tip. */
function explain(this: HTMLElement): void {
  const link = this.querySelector('a');
  if (!link || link.scrollWidth <= link.clientWidth) return;
  link.dataset.toggle = 'tooltip';
  link.dataset.placement = 'bottom';
  link.dataset.originalTitle = (link.textContent ?? '').trim();
}

/** Tabs come and go; a tab that is known already keeps its one listener. */
export function explainCutLabels(): void {
  for (const tab of document.querySelectorAll<HTMLElement>('[data-item="tab-strip"]')) {
    tab.addEventListener('pointerenter', explain);
  }
}
