import { itemsOf } from '../../builders/forms';
import type { Context } from '../../core/marketplace';
import { widgetExportsOf } from './exportWidget';
import { type Line, labelOf, shownText } from './lines';

interface ScreenEntry {
  VISIBLE_IND?: string;
  itemType?: string;
  bundleKey?: string;
  childItem?: string[];
  screenViewData?: unknown;
}

/** The app's description of what a form shows. */
export interface ScreenRecord {
  windowTitle?: string;
  parentFormId?: string;
  widgetIds?: { widgetID?: string; exportFileName?: string }[];
  /** The key of a form is its id. The key of an item is its form's id, "|||" and its own id. */
  SVC?: Record<string, ScreenEntry | undefined>;
}

const unprintedTypes =
  /^wux-(hidden|button|lookup|empty|rowclear|line|logo|mandatory|conditional|imagepanel)/;
const headingTypes = /^wux-(label|title)$/;

/** The record has no labels, so this reads them from the declared form. */
function itemLabel(key: string, { bundleKey }: ScreenEntry, context: Context): string {
  const [formId = '', itemId = formId] = key.split('|||');
  const items = itemsOf(context.forms.get(formId)?.definition ?? {});
  const item = items.find((one) => one.itemId === itemId);
  return String(
    item?.plainLbl ?? labelOf(String(item?.displayNmKey ?? itemId), bundleKey, context),
  );
}

/** Returns the labels and values of a form in the order on the screen, without hidden items. */
export function formLines(record: ScreenRecord, context: Context): Line[] {
  const { parentFormId = '', SVC = {}, widgetIds = [] } = record;
  const visited = new Set<string>();

  function widgetLines(widgetId: unknown): Line[] {
    const { exportFileName = '' } = widgetIds.find(({ widgetID }) => widgetID === widgetId) ?? {};
    return widgetExportsOf(context).get(exportFileName) ?? [];
  }

  function linesOf(key: string): Line[] {
    const entry = SVC[key];
    if (!entry || entry.VISIBLE_IND === 'N' || visited.has(key)) return [];
    visited.add(key);
    const { itemType = '', childItem, screenViewData } = entry;
    const label = itemLabel(key, entry, context);
    if (childItem) {
      return [...(itemType === 'wux-fieldset' ? [{ label }] : []), ...childItem.flatMap(linesOf)];
    }
    if (itemType === 'wux-widgetpanel') return [{ label }, ...widgetLines(screenViewData)];
    if (headingTypes.test(itemType)) return [{ label }];
    if (unprintedTypes.test(itemType)) return [];
    const text = shownText(screenViewData);
    if (text.startsWith('data:image/')) return [{ label, value: 'A picture', picture: text }];
    // An information panel shows markup.
    const value = itemType === 'wux-panel' ? text.replace(/<[^>]*>/g, '') : text;
    return [{ label, value: value || '--' }];
  }

  return linesOf(parentFormId);
}
