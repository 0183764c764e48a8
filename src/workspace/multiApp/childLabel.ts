import { nameInBundle } from '#core/texts/nameInBundle';
import type { ChildWidget } from '../widgets/widgetRecords';

/**
 * The title in the user's language is also stored in the child's entry, because its app shows it
 * too.
 */
export function childLabel(child: ChildWidget): string {
  const inWords = (name?: string) => nameInBundle(child.WIDGET_BUNDLE_KEY, name);
  child.WIDGET_DISPLAY_NM = inWords(child.WIDGET_DISPLAY_NM);
  const views = child.VIEWS_LIST || [];
  const defaultView =
    child.CONTAINER_FLAG !== 'Y' && views.find(({ DEFAULT_VIEW_IND }) => DEFAULT_VIEW_IND === 'Y');
  return defaultView ? inWords(defaultView.VIEW_DISPLAY_NM) : child.WIDGET_DISPLAY_NM;
}
