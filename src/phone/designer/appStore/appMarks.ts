import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';

/** Each app has a tile in the picker. The tile's first child marks the app as chosen. */
const markOf = (widgetId: string) => `.dyv-ico > [data-widget-id="${CSS.escape(widgetId)}"]`;

export const isChosen = (widgetId: string): boolean =>
  $(markOf(widgetId)).hasClass('dyv-app-marked');

export function chooseApp(widgetId: string, isChoice = true): void {
  const text = isChoice
    ? frameworkText('LBL_DESELECT', 'De-Select')
    : frameworkText('LBL_SELECT', 'Select');
  const mark = $(markOf(widgetId)).toggleClass('dyv-app-marked', isChoice);
  mark.parent().next().find('[data-app-select]').toggleClass('deselect', isChoice).text(text);
}

export function markUsedApps(widgetIds: string[]): void {
  for (const widgetId of widgetIds) chooseApp(widgetId);
}
