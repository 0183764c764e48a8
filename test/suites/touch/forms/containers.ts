import '#modules/FORM_CONTAINER_FRAMEWORK';
import '#modules/jqm_FORM_CONTAINER_FRAMEWORK';
import type { ContainerDriver } from '../../forms/driver';

/** Lists the open form containers, oldest first. */
export const touchContainers = (): ContainerDriver[] =>
  [...document.querySelectorAll('.form-container')].map((frame) => ({
    title: () => frame.querySelector('.formcontainerTitle')?.textContent ?? '',
    buttons: () => [...frame.querySelectorAll<HTMLElement>('.jqm-formpanel-bbar button')],
  }));
