import { publish } from '#core/registries/publish';
import { $ } from '#kit/document/jquery';

/** Each scrolls the strip of a layout to the end where a reader from right to left begins. */
const startAtRight = (strip: string) => (): void => {
  for (const element of $(`.${strip}`)) element.scrollLeft = element.scrollWidth;
};

export const startAppAtRight = startAtRight('vq-al-app__hscroll');
export const startTabletopAtRight = startAtRight('vq-al-tabletop__hscroll');
export const startExcardAtRight = startAtRight('vq-al-excard__hscroll');

publish('vq.applnlayout.app.rtl', startAppAtRight);
publish('vq.applnlayout.tabletop.rtl', startTabletopAtRight);
publish('vq.applnlayout.excard.rtl', startExcardAtRight);
