/*
 * Brings a drawn app picker to life: categories filter the tiles, taps choose apps, and the search
 * lists matches from the active category. The page itself holds the state, as a class on the
 * active category and on the mark of each chosen app. Saving collects those marks and hands the
 * apps to the caller, so tiles and search results need no list in common.
 */
import { VRB } from '#core/texts/resourceBundle';
import { type Catalogue, isChoiceAllowed, isInCategory, searchApps } from '#kit/designer/appStore';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { showMessage, showProblem } from '../messages';
import { chooseApp } from './appMarks';
import { closeSearch, openSearch, showResults } from './appSearch';

/** An app that the user has picked. */
export interface ChosenApp {
  widgetId: string;
  productCategory?: string;
}

const active = 'vq-active-prod-cat';

const activeCategory = (picker: JQuery): string =>
  picker.find(`.${active} a`).attr('data-item-id') ?? '';

function bindCategories(picker: JQuery): void {
  const categories = picker.find('[data-product-id="product"]');
  // The first category is marked without filtering, so the tiles stay as they were drawn until a
  // category is tapped.
  categories.first().addClass(active);
  listen(pageOwner, categories, 'click', (event) => {
    event.preventDefault();
    categories.removeClass(active);
    $(event.currentTarget).addClass(active);
    const category = activeCategory(picker);
    for (const mark of picker.find('.dyv-marked').get()) {
      // Only the visibility changes. A chosen app keeps its mark while hidden, and is still saved.
      const isShown = isInCategory(mark.dataset.productCategory, category);
      $(mark).closest('.dyv-app').toggleClass('hidden', !isShown);
    }
  });
}

/** The circle before an app looks like a control, so a tap anywhere on the tile counts. */
function bindChoice(picker: JQuery): void {
  listen(pageOwner, picker.find('.dyv-app'), 'click', (event) => {
    const [mark] = $(event.currentTarget).find('.dyv-marked');
    // The new state is the opposite of the mark in the page, which the search or the owner may
    // have changed since the last tap.
    chooseApp(mark?.dataset.widgetId ?? '', !mark?.classList.contains('dyv-app-marked'));
  });
}

function bindSearch(picker: JQuery, catalogue: Catalogue): void {
  const input = picker.find('.dyv-search-input');
  input.on('input', () => {
    const text = String(input.val());
    if (!text) return closeSearch(picker);
    openSearch(picker);
    showResults(picker, searchApps(catalogue, activeCategory(picker), text));
  });
  listen(pageOwner, picker.find('[data-item-id="dyv-search-close"]'), 'click', (event) => {
    event.stopPropagation();
    closeSearch(picker);
    // Setting the value from code fires no input event, so the search has to be closed explicitly
    // as well.
    input.val('');
  });
}

/** Lets the user choose apps. The caller gets them only if their number is allowed. */
export function bindPicker(
  picker: JQuery,
  catalogue: Catalogue,
  { close, take }: { close(): void; take(apps: ChosenApp[]): void },
): void {
  bindCategories(picker);
  bindChoice(picker);
  bindSearch(picker, catalogue);
  listen(pageOwner, picker.find('.dyv-cancel'), 'click', close);
  listen(pageOwner, picker.find('.dyv-save'), 'click', () => {
    const marks = picker.find('.dyv-search-result .dyv-app-marked').get();
    // A refused number leaves the picker open with all its marks, so the user can correct the
    // choice.
    if (!isChoiceAllowed(marks.length)) {
      showProblem(VRB.getFWBundleValue('ERR_WIDGETS_MAX_COUNT'));
      return;
    }
    // The data attributes of the mark supply widgetId and productCategory. The empty id only
    // applies if the mark has none.
    const apps = marks.map(({ dataset }) => ({ widgetId: '', ...dataset }));
    showMessage('LBL_SAVE', 'DYV_SAVE_SUCCESS');
    close();
    take(apps);
  });
}
