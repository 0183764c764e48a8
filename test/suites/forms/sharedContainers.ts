import type { ContainerDriver } from './driver';

/** Returns the open containers, the oldest first, for the bindings that share one class for them. */
export const sharedContainers = (): ContainerDriver[] =>
  [...document.querySelectorAll('.form-container')].map((frame) => ({
    title: () => frame.querySelector('.formcontainerTitle')?.textContent ?? '',
    buttons: () => [...frame.querySelectorAll<HTMLElement>('.jqm-formpanel-bbar button')],
  }));
