import { $ } from '#kit/document/jquery';

/** In the picker each app has a tile, whose first child marks it as chosen. */
const markOf = (widgetId: string) => `.dyv-ico > [data-widget-id="${CSS.escape(widgetId)}"]`;

export const isChosen = (widgetId: string): boolean =>
  $(markOf(widgetId)).hasClass('dyv-app-marked');

export function chooseApp(widgetId: string, isChoice = true): void {
  const mark = $(markOf(widgetId)).toggleClass('dyv-app-marked', isChoice);
  mark
    .parent()
    .next()
    .find('[data-app-select]')
    .toggleClass('deselect', isChoice)
    .text(isChoice ? 'De-Select' : 'Select');
}

export function markPlacedApps(widgetIds: string[]): void {
  for (const widgetId of widgetIds) chooseApp(widgetId);
}
