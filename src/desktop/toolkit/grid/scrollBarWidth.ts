let known: number | undefined;

/** Returns the width that a box loses by its scroll bar. If bars lie over the content, that is 0. */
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
