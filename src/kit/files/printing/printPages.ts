import { systemErrorText } from '#core/dialogs/errorWindow';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { isRightToLeft } from '../../layouts/direction';

declare global {
  interface VqRoot {
    printPages: typeof printPages;
  }
}

type Fill = (page: Window) => Promise<void>;

const withCare =
  (fill: Fill): Fill =>
  async (page) => {
    page.document.documentElement.dir = isRightToLeft() ? 'rtl' : 'ltr';
    try {
      await fill(page);
    } catch (error) {
      LOGGER.error('The page to print could not be filled.', error);
      page.document.querySelector('#print-content')?.replaceChildren(systemErrorText());
    }
  };

/**
 * The pages that print open in windows of their own. Each asks the page that opened it to fill it,
 * because only that one has the records, texts, preferences and the session.
 */
const printPages = {
  loadPreview: withCare(async (page) => (await import('./previewPage')).loadPreview(page)),
  loadList: withCare(async (page) => (await import('./listPage')).loadList(page)),
};

vq.printPages = printPages;
