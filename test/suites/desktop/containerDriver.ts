/*
 * Describes the frame of each form window or slot in the page by functions that read its title and
 * buttons anew at each call.
 */
import '#modules/FORM_CONTAINER_FRAMEWORK';
import '#modules/ext_FORM_CONTAINER_FRAMEWORK';
import type { ContainerDriver } from '../forms/driver';

/** Returns the desktop's open form containers, the oldest first. */
export const desktopContainers = (): ContainerDriver[] =>
  [...document.querySelectorAll('.vq-form-window, .vq-form-slot')].map((frame) => ({
    title: () => frame.querySelector('h2')?.textContent ?? '',
    // Only a foot directly in the frame counts, so the buttons of a foot deeper inside are left
    // out.
    buttons: () => [...frame.querySelectorAll<HTMLElement>(':scope > .vq-foot .vq-button')],
  }));
