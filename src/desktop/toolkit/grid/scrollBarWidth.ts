let known: number | undefined;

/** Returns how much of a box its scroll bar takes. Bars that lie over the content take nothing. */
export function scrollBarWidth(): number {
  if (known === undefined) {
    const probe = document.createElement('div');
    probe.style.cssText = 'position:absolute;visibility:hidden;width:50px;overflow:scroll';
    document.body.append(probe);
    known = probe.offsetWidth - probe.clientWidth;
    probe.remove();
  }
  return known;
}
