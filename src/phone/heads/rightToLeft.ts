import { publish } from '#core/registries/publish';
import { $ } from '#kit/document/jquery';

/** Makes a function that scrolls a layout's strip to its right end, where its first workspace stands. */
const startAtRight = (strip: string) => (): void => {
  for (const element of $(`.${strip}`)) element.scrollLeft = element.scrollWidth;
};

export const startAppAtRight = startAtRight('vq-al-app__hscroll');
export const startTabletopAtRight = startAtRight('vq-al-tabletop__hscroll');
export const startExcardAtRight = startAtRight('vq-al-excard__hscroll');

publish('vq.applnlayout.app.rtl', startAppAtRight);
publish('vq.applnlayout.tabletop.rtl', startTabletopAtRight);
publish('vq.applnlayout.excard.rtl', startExcardAtRight);
