/*
 * Builds the metadata that the app syncs, as a list of entries that each have a type and one
 * record. `metadataSync` chooses between the full list of `allMetadata` and the currencies alone.
 * The values come partly from `holderValues` and partly from the sample form and the widgets named
 * here. `ordersWidgetAnswer` also serves as the base for the answers about single widgets.
 */
import type { Marketplace } from '../marketplace';
import type { Fields } from '../request';
import { holderValues } from '../scripts/init';
import { textsScript } from '../scripts/texts';
import { emptyWidget, tabWidget } from '../widgets/table';
import { header } from './envelopes';

const ordersWidget = {
  WIDGET_HEADER_IND: 'N',
  CONTAINER_FLAG: 'N',
  WGT_DISPLAY_NM: 'LBL_ORDERS_WS',
  BUNDLE_KEY: 'fulfilment',
};

/**
 * Adds the header of an answer to the widget. The entry nested in the tab widget uses the plain
 * `ordersWidget` instead.
 */
export const ordersWidgetAnswer = { ...ordersWidget, WGT_HT_IN_PIXELS: '', ...header };

const formContainer = {
  CONTAINER_ID: 'SAMPLE_CONT',
  FORM_ID: 'SAMPLE_FORM',
  BUNDLE_KEY: 'fulfilment',
  HELP_IND: 'N',
  EXPORT_IND: 'N',
  PRINT_IND: 'N',
  CLOSED_IND: 'Y',
  ACTIONS: [],
};

/** Forms travel in short keys. */
const form = {
  f1: 'SAMPLE_FORM',
  f3: 'SAMPLE_FORM',
  b1: 'fulfilment',
  a3: {},
  a4: [],
  children: [{ i2: 'NAME', i3: 'TEXT', d1: 'NAME', v2: 'Y' }],
};

/**
 * The key `NAME` matches the child item of `form`. Both travel in the `FORM` entry, the data as
 * `addData`.
 */
const formData = { a3: { NAME: [{ r7: '1', r8: 'One' }] } };

/**
 * The id defaults to the type, so entry('MENU', value) gives { type: 'MENU', data: [{ id: 'MENU',
 * value }] }. The fields of `more` stand beside the value in the same record.
 */
const entry = (type: string, value: unknown, id = type, more?: object) => ({
  type,
  data: [{ id, value, ...more }],
});

/** One record of every type. */
function allMetadata(marketplace: Marketplace) {
  const holders = holderValues(marketplace);
  // The form and the empty widget are sent as JSON text inside the answer, but the form container
  // and the orders widget as objects.
  return [
    entry('FORM_CONTAINER', { SAMPLE_CONT: formContainer }, 'SAMPLE_CONT'),
    entry('FORM', JSON.stringify([form]), 'SAMPLE_FORM', { addData: JSON.stringify(formData) }),
    entry('WIDGET_MD', ordersWidgetAnswer, 'ORDERS_APP'),
    entry('WIDGET', JSON.stringify(emptyWidget.metadata), emptyWidget.id),
    entry('MULTI_WIDGET', tabWidget.metadata, tabWidget.id, {
      child_widget_md: entry('WIDGET_MD', ordersWidget, 'ORDERS_APP'),
    }),
    entry('JSLOADER', holders.JSLOADER),
    entry('WORKSPACES', holders.WORKSPACES),
    entry('MENU', holders.MENU),
    entry('ENTITLEMENT', holders.ENTITLEMENT),
    entry('GLOBAL_CURRENCY', holders.GLOBAL_CURRENCY),
    entry('TARVO', [{ ITEM_TYPE: 'WIDGET', WS_MENU_ID: '' }]),
    entry('APP_', holders.APP_, 'APP_CONTAINER'),
    entry('PREFERENCES', { LAYOUT: marketplace.settings.setApplicaionLayout }),
    entry('JSRBL', textsScript(marketplace)),
    entry('DYNAMIC_WIDGET_MD', ordersWidgetAnswer, 'ORDERS_APP'),
  ];
}

/** The first sync brings everything, each later one the currencies again. */
export function metadataSync({ SYNC_TIME }: Fields, marketplace: Marketplace) {
  const changed = [entry('GLOBAL_CURRENCY', holderValues(marketplace).GLOBAL_CURRENCY)];
  // A missing or empty `SYNC_TIME` counts as the first sync.
  const metadata = SYNC_TIME ? changed : allMetadata(marketplace);
  return { response: { value: { METADATA: metadata, SYNC_TIME: '@NOW@' } }, ...header };
}
