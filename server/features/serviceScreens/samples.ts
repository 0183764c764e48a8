/*
 * Builds a workspace that shows earlier layouts of services, filled from one fixed example order.
 * The order is looked up for the current user on each request, so the screens are empty for users
 * for whom it isn't found. A note with a fixed text comes first.
 */
import { templateFile, templateTile, withoutHeader } from '../../builders/screenTemplates';
import { inlineTemplate, widget } from '../../builders/widgets';
import { simpleWorkspace } from '../../builders/workspaces';
import type { Context } from '../../core/marketplace';
import { withAllotments } from '../orderScreens/samples';
import { orderList } from '../orders/screens';
import { findOrderFor } from '../orders/state';

/**
 * Turns a missing order into an empty array, so that callers can map over the result without a
 * check.
 */
const exampleOrder = (context: Context) =>
  [findOrderFor(context, 'CN-2026-0019')].flatMap((order) => order ?? []);

/**
 * The text comes from the bundle, so the single record has no fields.
 */
const note = widget('SERVICE_SAMPLES_NOTE', 'TEMPLATE', {
  ...withoutHeader,
  view: {
    VIEW_DISPLAY_NM: 'LBL_SERVICE_SAMPLES_WS',
    TEMPLATE_CONFIG: inlineTemplate(
      '<p>{{getBundleValue "fulfilment" "SERVICE_SAMPLES_NOTE"}}</p>',
    ),
  },
  records: [{}],
});

const screen = (id: string, template: string) =>
  templateTile(id, `services/${template}`, {
    // The allotments are added here, but the row below takes the order as it is.
    records: (_, context) => exampleOrder(context).map(withAllotments),
  });

/**
 * Reuses the list of orders for its columns and settings. The records come after the spread, so
 * they replace those of the list and leave just the example order.
 */
const row = {
  ...orderList('SERVICE_ROW_APP', {
    VIEW_DISPLAY_NM: 'LBL_SERVICE_ROW_APP',
    TEMPLATE_ID: 'seller_service_fullfilltemplate_Old',
    TEMPLATE_CONFIG: templateFile('services/seller_service_fullfilltemplate_Old'),
  }),
  records: (_: object, context: Context) => exampleOrder(context),
};

/**
 * The same array fills the workspace, so a widget added here is both served and shown.
 */
export const sampleWidgets = [
  note,
  screen('SERVICE_DIARY_HEAD_APP', 'LogDiaryDetails'),
  screen('SERVICE_DIARY_PAGE_APP', 'servicesDiaryApp'),
  screen('SERVICE_SUMMARY_APP', 'zavservicesummary_Old'),
  row,
];

/** Shows the earlier layouts of services, which users can't reach in the sample. */
export const samplesWorkspace = simpleWorkspace('SERVICE_SAMPLES', sampleWidgets);
