/**
 * Looks from the element itself upwards for an app id, and gives empty text when there is none.
 */
export const appIdAt = (element: Element): string =>
  element.closest<HTMLElement>('[data-app-id]')?.dataset.appId ?? '';
