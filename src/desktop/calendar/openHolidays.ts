import { publish } from '#core/registries/publish';
import { whenLoaded } from '#kit/windows/failedModule';

/** Called by menus. The first call loads the code of the calendar. */
export const holidaycalendar = (): Promise<void> =>
  whenLoaded('The calendar of holidays', import('./holidayWindow'), ({ openHolidays }) =>
    openHolidays(),
  );

publish('vq.common.holidaycalendar', holidaycalendar);
