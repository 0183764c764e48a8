const isCut = ({ scrollWidth, clientWidth }: Element): boolean => scrollWidth > clientWidth;

/** Adds a tip with the whole label to a tab whose label is cut off. */
function explain(this: HTMLElement): void {
  const link = this.querySelector('a');
  if (!link || ![link, ...link.children].some(isCut)) return;
  link.dataset.toggle = 'tooltip';
  link.dataset.placement = 'bottom';
  link.dataset.originalTitle = (link.textContent ?? '').trim();
}

/** Tabs may be added and removed. A tab that already has the listener keeps only that one. */
export function explainCutLabels(): void {
  for (const tab of document.querySelectorAll<HTMLElement>('[data-item="tab-strip"]')) {
    tab.addEventListener('pointerenter', explain);
  }
}
