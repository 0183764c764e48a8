import { showErrorWin } from '#core/dialogs/errorWindow';
import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';

/** Called by menus. The first call loads the code of the calendar. */
export async function holidaycalendar(): Promise<void> {
  try {
    const { openHolidays } = await import('./holidayWindow');
    openHolidays();
  } catch (error) {
    LOGGER.error('The holidays cannot be shown.', error);
    showErrorWin();
  }
}

publish('vq.common.holidaycalendar', holidaycalendar);
