import { frameworkText } from '#core/texts/frameworkText';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { readAddress } from '#kit/lists/cells';
import { drawTemplate } from '#kit/views/drawTemplate';
import type { FilterForm } from './filterForm';

/**
 * Hides the rows whose value in the column does not contain the text. Upper and lower case count as
 * the same.
 */
function showMatchingRows(list: HTMLElement, columnId: string, text: string): void {
  const wanted = text.toLowerCase();
  for (const row of list.querySelectorAll<HTMLElement>('[data-grid-records]')) {
    const cells = [...row.querySelectorAll<HTMLElement>('[data-item-data]')];
    // In a compact list, the label before a value has the same address.
    const value = cells.findLast(
      ({ dataset }) => readAddress(dataset.itemData).columnId === columnId,
    );
    row.classList.toggle('hidden', !value?.textContent.toLowerCase().includes(wanted));
  }
}

/** All rows of a property list are on the screen, so it filters them while the user types. */
export function openPropertyForm(
  form: FilterForm,
  list: HTMLElement,
  column: { id: string; heading: string },
): void {
  const data = {
    contains: 'true',
    inputName: 'string_contains',
    btnCancel: frameworkText('LBL_CANCEL'),
    field_Name: column.heading,
  };
  const show = (text: string) => showMatchingRows(list, column.id, text);
  drawTemplate('listStringForm.vqtpl', data, (markup) => {
    form.show(markup);
    show('');
    const find = (selector: string) =>
      list.querySelector<HTMLInputElement>(`[data-filter-form] ${selector}`);
    const input = find('input');
    input?.addEventListener('input', () => show(input.value));
    input?.addEventListener('keydown', (event) => {
      if (event.key !== 'Enter') return;
      event.preventDefault();
      event.stopPropagation();
    });
    find('[data-action="submit"]')?.classList.add('hidden');
    find('[data-action="cancel"]')?.addEventListener(
      'click',
      onFirstTap(() => show('')),
    );
  });
}
