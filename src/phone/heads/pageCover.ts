import { $ } from '#kit/document/jquery';

/** Returns whether a window or a side bar lies over the page. */
export const isPageCovered = (): boolean => $('body').is('.modal-open, .no-scroll');
