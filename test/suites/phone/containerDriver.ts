/*
 * Loads the phone's container modules for their side effects and reads open containers from the
 * page. Title and buttons are looked up at each call, so they follow later changes.
 */
import '#modules/FORM_CONTAINER_FRAMEWORK';
import '#modules/jqtbs_FORM_CONTAINER_FRAMEWORK';
import '#phone/windows/modalWindow';
import type { ContainerDriver } from '../forms/driver';

/** Returns the phone's open form containers, the oldest first. */
export const phoneContainers = (): ContainerDriver[] =>
  [...document.querySelectorAll('.vq-form-container')].map((frame) => ({
    title: () => frame.querySelector('h2')?.textContent ?? '',
    buttons: () => [...frame.querySelectorAll<HTMLElement>('.vq-form-container__button')],
  }));
