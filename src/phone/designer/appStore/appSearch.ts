/*
 * Shows the results of a search in the app picker and lets the user preview, choose or drop each
 * app there. A choice is written to the app's tile through chooseApp, and the controls of the
 * result follow it. Every new search draws the list afresh and reads the choice back from the
 * tiles, so the results keep no state of their own.
 */
import type { StoreApp } from '#kit/designer/appStore';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { drawTemplate } from '#kit/views/drawTemplate';
import { showDynamicWidget } from '#workspace/widgets/dynamicWidget';
import { chooseApp, isChosen } from './appMarks';

const cover = 'modal-backdrop-dyv-search';

/** The search field slides over the row above it. */
export function openSearch(picker: JQuery): void {
  // Runs again with each change of the text, which is harmless because adding a class twice has no
  // effect.
  picker.find('.dyv-search-result').children().addClass(cover);
  picker.find('.dyv-search-cont').css('margin-top', '-45px');
}

export function closeSearch(picker: JQuery): void {
  picker.find(`.${cover}`).removeClass(cover);
  picker.find('.dyv-search-cont').css('margin-top', '0');
  // A preview stands among the results, so it goes with them.
  picker.find('[data-item-id="dyv-search-box"]').empty();
}

/** Shows a preview of the app with its data. A second tap removes it. */
function togglePreview(result: JQuery, widgetId: string): void {
  const shown = $('.data-preview-area');
  if (shown.length > 0) {
    shown.remove();
    return;
  }
  // The other results are gone until the next search, even after the preview has been closed.
  result.siblings().remove();
  const [containerPanel] = $('<li class="data-preview-area">').insertAfter(result);
  showDynamicWidget({ renderTo: 'CUSTOM', widgetId, containerPanel });
}

function showChoice(result: JQuery, isChoice: boolean): void {
  result.find('[data-select]').toggleClass('hidden', isChoice);
  result.find('[data-deselect]').toggleClass('hidden', !isChoice);
}

export function showResults(picker: JQuery, apps: StoreApp[]): void {
  drawTemplate('appSearchResults.vqtpl', { apps }, (markup) => {
    const list = picker.find('[data-item-id="dyv-search-box"]').empty().append(markup);
    for (const element of list.children('[data-list-id]').get()) {
      const result = $(element);
      const widgetId = element.dataset.listId ?? '';
      const choose = (isChoice: boolean) => {
        // The tile must change together with the result, because saving reads only the tiles.
        chooseApp(widgetId, isChoice);
        showChoice(result, isChoice);
      };
      // The app may have been chosen on its tile, in an earlier search or by the owner.
      showChoice(result, isChosen(widgetId));
      const onTap = (control: string, act: () => void) =>
        listen(pageOwner, result.find(control), 'click', act);
      onTap('.dyv-preview', () => togglePreview(result, widgetId));
      onTap('[data-select]', () => choose(true));
      onTap('[data-deselect]', () => choose(false));
    }
  });
}
