import type { ContainerDriver } from './driver';

/** Lists the open containers of the bindings that share one class for them, oldest first. */
export const sharedContainers = (): ContainerDriver[] =>
  [...document.querySelectorAll('.form-container')].map((frame) => ({
    title: () => frame.querySelector('.formcontainerTitle')?.textContent ?? '',
    buttons: () => [...frame.querySelectorAll<HTMLElement>('.jqm-formpanel-bbar button')],
  }));
