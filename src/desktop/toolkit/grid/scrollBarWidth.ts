let known: number | undefined;

/** Returns how much of a box is kept free for its scroll bar. Bars that lie over the content take nothing. */
export function scrollBarWidth(): number {
  if (known === undefined) {
    const probe = document.createElement('div');
    probe.style.cssText =
      'position:absolute;visibility:hidden;width:50px;overflow:auto;scrollbar-gutter:stable';
    document.body.append(probe);
    known = probe.offsetWidth - probe.clientWidth;
    probe.remove();
  }
  return known;
}
