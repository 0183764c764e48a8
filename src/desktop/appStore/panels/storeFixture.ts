/*
 * Puts the five panels on the page without the store's window, so that tests can use them
 * together. The made-up model stands for a new workspace, and a caller replaces only the methods
 * that matter to its case. The panels reach each other through a relay, which finds the target by
 * its name when a call is made and keeps a list of the calls.
 */
import type { Component } from '../../toolkit/base/component';
import { Container } from '../../toolkit/base/container';
import '../../toolkit/layouts/flowLayouts';
import type { PanelName, StoreModel, StoreWidget } from '../storeTypes';
import { AvailableWidgetPanel } from './availableWidgetPanel';
import { CategoryPanel } from './categoryPanel';
import { LayoutListPanel } from './layoutListPanel';
import { PropertyPanel } from './propertyPanel';
import { SelectedWidgetPanel } from './selectedWidgetPanel';

/**
 * The number makes both the ID and the index, so widgets in one model need different numbers: 1
 * gives "W1" and "1".
 */
export const widget = (index: number, WIDGET_NAME: string): StoreWidget => ({
  WIDGET_ID: `W${index}`,
  WGT_INDEX: String(index),
  WIDGET_NAME,
  SHORT_DESC: `About ${WIDGET_NAME}`,
});

const newWorkspace: StoreModel = {
  isUpdate: () => false,
  getProductCategory: () => [
    {
      PRODUCT_CATEGORY: 'LISTS',
      PRODUCT_CATEGORY_DISPLAY_NM: 'Lists',
      WIDGETS: [widget(1, 'Orders'), widget(2, 'Invoices'), widget(3, 'Old orders')],
    },
    {
      PRODUCT_CATEGORY: 'PEOPLE',
      PRODUCT_CATEGORY_DISPLAY_NM: 'People',
      WIDGETS: [widget(4, 'Buyers')],
    },
  ],
  // The first entry sets the columns of a new workspace. Its mixed case also shows that the ID is
  // put into upper case before the lookup.
  getLayoutCategory: () =>
    ['Two-Column', 'STACK', 'THREE-COLUMN', 'CIRCLE'].map((LAYOUT_ID) => ({ LAYOUT_ID })),
  getSelectedWorkspaceLayoutCategory: () => '',
  getSelectedWorkspaceDisplayName: () => '',
  getSelectedWorkspaceLayoutProportion: () => '',
  getSelectedWorkspaceLayoutwidget: () => [],
};

/** Draws the five panels, and passes on the calls between them, as the store's window does. */
export function drawPanels(model: Partial<StoreModel> = {}) {
  const calls: unknown[][] = [];
  // No panel may communicate from its constructor: `panels` gets its value only when all five
  // exist, and reading it earlier throws.
  const varnel = {
    communicate(name: PanelName, operation: string, given?: unknown[]) {
      // Noted before the lookup, so a call is in the list even if the panel has no such method.
      calls.push([name, operation]);
      const panel = panels[name] as unknown as Record<string, (given?: unknown[]) => void>;
      panel[operation]?.(given);
    },
  };
  const settings = (height: number) => ({
    dataModel: { ...newWorkspace, ...model },
    varnel,
    height,
  });
  const panels = {
    propertyPanel: new PropertyPanel(settings(100)),
    categoryPanel: new CategoryPanel(settings(150)),
    LayoutListPanel: new LayoutListPanel(settings(200)),
    availableWidgetPanel: new AvailableWidgetPanel(settings(150)),
    selectedWidgetPanel: new SelectedWidgetPanel(settings(400)),
  };
  // Relies on the order of the keys above: the first three go into the narrow column, the others
  // into the wide one.
  const [name, categories, layouts, ...widgets] = Object.values(panels);
  const store = new Container({
    layout: 'row',
    items: [
      new Container({ width: 300, items: [name, categories, layouts] as Component[] }),
      new Container({ width: 900, items: widgets }),
    ],
    renderTo: document.body,
  });
  // The caller has to destroy `store`, which is drawn into the body of the page.
  return { ...panels, store, calls };
}
