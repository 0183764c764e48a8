import '#modules/FORM_CONTAINER_FRAMEWORK';
import '#modules/jqtbs_FORM_CONTAINER_FRAMEWORK';
import { beforeEach } from 'vitest';
import '#phone/windows/modalWindow';
import type { ContainerDriver } from '../forms/driver';

// Windows stand in the foot of the page.
beforeEach(() => {
  if (document.querySelector('#FOOTER_DIV')) return;
  document.body.append(Object.assign(document.createElement('div'), { id: 'FOOTER_DIV' }));
});

/** Lists the phone's open form containers, oldest first. */
export const phoneContainers = (): ContainerDriver[] =>
  [...document.querySelectorAll('.vq-form-container')].map((frame) => ({
    title: () => frame.querySelector('h2')?.textContent ?? '',
    buttons: () => [...frame.querySelectorAll<HTMLElement>('.vq-form-container__button')],
  }));
