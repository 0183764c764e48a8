import '#modules/FORM_CONTAINER_FRAMEWORK';
import type { ContainerDriver } from '../../forms/driver';

/** Lists the open form containers, oldest first. */
export const webContainers = (): ContainerDriver[] =>
  [...document.querySelectorAll('.form-container')].map((frame) => ({
    title: () => frame.querySelector('.formcontainerTitle')?.textContent ?? '',
    buttons: () => [
      ...frame.querySelectorAll<HTMLElement>(
        '.form-container__tools button, .jqm-formpanel-bbar button',
      ),
    ],
  }));
