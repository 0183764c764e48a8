/*
 * Queues both bar changes while the footer is still empty, then fills it, so the changes must
 * reach markup that arrives later.
 */
import { expect, it } from 'vitest';
import { openBar, showBarButtons } from './widgetBar';

it.each([true, false])(
  'on a slow line, buttons drawn after the view are there if the user can save: %s',
  async (canSave) => {
    document.body.innerHTML = `<style>.hidden-xs { display: none }</style>
    <div data-widgetid="LOG"><footer data-item-id="portlet-footer"></footer></div>`;
    openBar('LOG');
    showBarButtons('LOG', ['SAVE'], canSave);
    const footer = document.querySelector('footer') as HTMLElement;
    footer.innerHTML = '<div class="vq-bbar hidden-xs"><p class="SAVE_outerCont">Save</p></div>';
    const slot = footer.querySelector('p') as HTMLElement;
    // With false, hiding the only button also hides the footer, so both values follow the flag.
    await expect
      .poll(() => [slot.checkVisibility(), footer.checkVisibility()])
      .toEqual([canSave, canSave]);
  },
);
