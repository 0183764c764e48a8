/** Lets an element that has just come into sight grow out of another one. */
export function growFrom(element: HTMLElement, origin: Element): void {
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) return;
  const from = origin.getBoundingClientRect();
  const to = element.getBoundingClientRect();
  const way = `translate(${from.left - to.left}px, ${from.top - to.top}px)`;
  const transform = `${way} scale(${from.width / to.width}, ${from.height / to.height})`;
  const transformOrigin = '0 0';
  element.animate([{ transform, transformOrigin }, { transformOrigin }], {
    duration: 350,
    easing: 'ease-out',
  });
}
