import { isEmpty } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { openWindow } from '#kit/responsive/windows';
import { addFavourites } from '#kit/views/apps';
import type { AppRecord } from '#metadata/holders/appContainers';
import { appIdAt } from './appIdAt';

/** Opens the window in which the user adds apps to a container, and returns it. `finish` runs once the server has them. */
export function offerApps(
  markup: string,
  apps: AppRecord[],
  widgetId: string,
  finish: () => void,
): JQuery {
  const window = $(markup).appendTo(document.body);
  const close = () => window.remove();
  listen(pageOwner, window.find('[data-item-id="fav-win-close"]'), 'click', close);
  const choices = window.find('[data-item-id="vq-fav-apps-modal"]');
  listen(pageOwner, choices, 'click', ({ currentTarget }) => {
    $(currentTarget).children().first().toggleClass('vq-fav-app-checked');
  });
  const save = window.find('[data-item-id="add-checked-fav-apps"]');
  listen(pageOwner, save, 'click', () => {
    const chosen = window.find('.vq-fav-app-checked').get().map(appIdAt);
    const added = apps.filter(({ APP_ID }) => chosen.includes(String(APP_ID)));
    if (isEmpty(added)) return;
    const end = () => {
      close();
      finish();
    };
    // A second tap would add the apps twice.
    save.prop('disabled', true);
    const letGoOn = () => save.prop('disabled', false);
    addFavourites(added, widgetId, end, { refuse: letGoOn, fail: letGoOn });
  });
  openWindow(window[0] as HTMLElement, { onEscape: close, onBackKey: close });
  return window;
}
