import { bundleText } from '#core/texts/bundleText';
import { nameInBundle } from '#core/texts/nameInBundle';
import { VRB } from '#core/texts/resourceBundle';
import {
  type Catalogue,
  type StoreAnswer,
  type StoreApp,
  withoutDesigner,
} from '#kit/designer/appStore';
import type { StoreWidget, WidgetCategory } from '../storeTypes';

interface StoredLayout {
  /** The server spells this key so. */
  LAYOUT_CATAGORY?: string;
  PROPORTION?: string | number;
  WIDGETS?: Pick<StoreWidget, 'WIDGET_ID' | 'BLOCK_POSITION'>[];
}

interface StoredWorkspace {
  WORKSPACE_DISPLAY_NM?: string;
  /** The store changes workspaces of a single layout only. */
  LAYOUTS?: StoredLayout[];
  VERSION?: string;
}

/** The answer of the server when the store opens. A list without entries may be an empty text. */
export interface StoreContent extends StoreAnswer {
  WIDGET_META_DATA?: Record<string, StoreApp>;
  PRODUCT_CATEGORY_WIDGETS_MAP?: (Omit<WidgetCategory, 'WIDGETS'> & { WIDGETS?: string[] })[];
  LAYOUTS?: { LAYOUT_ID: string }[];
  /** Only sent for a workspace that the user wants to change. */
  SELECTED_WORKSPACE?: StoredWorkspace;
}

const bundleKeyOf = ({ BUNDLE_KEY = '' }: StoreApp): string =>
  VRB.getBundle(BUNDLE_KEY) ? BUNDLE_KEY : VRB.getFWBundleKey();

const textOf = (app: StoreApp, key: string): string => bundleText(bundleKeyOf(app), key);

const nameOf = (app: StoreApp): string =>
  nameInBundle(bundleKeyOf(app), app.WGT_DISPLAY_NM ?? app.WIDGET_ID);

const descriptionKey = ({ WIDGET_ID }: StoreApp): string => `${WIDGET_ID}_DESC`;

/** Returns the categories with their widgets. Those that the server doesn't describe are left out. */
export function categoriesOf(content: StoreContent): WidgetCategory[] {
  const { WIDGET_META_DATA: apps } = withoutDesigner(content as Catalogue);
  return (content.PRODUCT_CATEGORY_WIDGETS_MAP || []).map((category) => {
    const widgets = (category.WIDGETS || []).flatMap((widgetId) => {
      const app = apps[widgetId];
      if (!app) return [];
      const key = descriptionKey(app);
      const { PRODUCT_CATEGORY } = category;
      const texts = { SHORT_DESC: textOf(app, key) || key, WIDGET_NAME: nameOf(app) };
      return [{ PRODUCT_CATEGORY, ...texts, ...app } as StoreWidget];
    });
    return { ...category, WIDGETS: widgets };
  });
}

/**
 * Returns the widgets of the stored workspace. Those that the server doesn't describe get their id as a name and a
 * number of their own, so that they are not lost at the next save.
 */
export function storedWidgetsOf(content: StoreContent): StoreWidget[] {
  const { WIDGET_META_DATA: apps } = withoutDesigner(content as Catalogue);
  const stored = content.SELECTED_WORKSPACE?.LAYOUTS?.[0]?.WIDGETS || [];
  const indexes = Object.values(apps).map(({ WGT_INDEX }) => Number(WGT_INDEX) || 0);
  let lastIndex = Math.max(0, ...indexes);
  return stored.map((widget) => {
    const { WIDGET_ID } = widget;
    const app = apps[WIDGET_ID];
    if (!app) return { ...widget, WIDGET_NAME: WIDGET_ID, WGT_INDEX: ++lastIndex };
    const texts = { SHORT_DESC: textOf(app, descriptionKey(app)), WIDGET_NAME: nameOf(app) };
    return { ...widget, ...texts, ...app } as StoreWidget;
  });
}
