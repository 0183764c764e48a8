import type { FormManager } from '#forms/manager/formManager';
import { elementOf } from '../stage';
import type { TabDriver } from './driver';

/** Returns tabs as a screen reader finds them. */
export const tabsByRole = (form: FormManager): TabDriver[] =>
  [...elementOf(form).querySelectorAll<HTMLElement>('[role="tab"]')].map((head) => ({
    head,
    isOpen: head.ariaSelected === 'true',
  }));
