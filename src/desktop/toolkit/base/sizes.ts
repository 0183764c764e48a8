import type { Component } from './component';

export type Size = number | string;

/** Returns a size for the style. A number is in pixels, and a text such as "50%" stays as it is. */
export const sizeText = (size: Size | undefined): string =>
  size === undefined || size === '' || Number.isNaN(Number(size)) ? `${size ?? ''}` : `${size}px`;

const watched = new WeakMap<Element, Component>();
let observer: ResizeObserver | undefined;

function report(entries: ResizeObserverEntry[]): void {
  for (const { target, borderBoxSize } of entries) {
    const [size] = borderBoxSize;
    // Components report their sizes in whole pixels.
    if (size)
      watched.get(target)?.noteSize(Math.round(size.inlineSize), Math.round(size.blockSize));
  }
}

/** One observer serves all components, and also reports their first size after the drawing. */
export function watchSize(component: Component, element: HTMLElement): void {
  if (watched.has(element)) return;
  observer ??= new ResizeObserver(report);
  watched.set(element, component);
  observer.observe(element);
  component.own(() => observer?.unobserve(element));
}
