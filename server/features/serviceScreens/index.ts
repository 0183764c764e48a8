import { serverScript } from '../../builders/scripts';
import type { Feature } from '../../core/feature';
import { invoiceForms } from './invoiceForm';
import { invoiceWidgets, invoiceWorkspaces } from './invoices';
import { consigneesDiary, sellersDiary } from './logDiary';
import { reviewList, reviewsWorkspace, wayToReviews } from './reviews';
import { samplesWorkspace, sampleWidgets } from './samples';
import texts from './texts.json';
import { unitWidgets, unitWorkspaces } from './units';

const diaries = [sellersDiary, consigneesDiary];

/** Serves the screens for a service, from its log to its invoice. */
export const serviceScreens: Feature = {
  workspaces: (_, widgets) => [
    ...diaries.map((diary) => diary.workspace),
    ...unitWorkspaces(widgets),
    ...invoiceWorkspaces,
    reviewsWorkspace,
    samplesWorkspace,
  ],
  widgets: (user) => [
    ...diaries.flatMap((diary) => diary.widgets),
    ...unitWidgets(user),
    ...invoiceWidgets,
    wayToReviews,
    reviewList,
    ...sampleWidgets,
  ],
  forms: invoiceForms,
  formContainers: diaries.map(({ container }) => container),
  modules: {
    ...serverScript('serviceScreens', 'LOG_HOURS'),
    ...serverScript('serviceScreens', 'WSPACE_SERVICE_SAMPLES_WS'),
  },
  dependencies: {
    LOG_HOURS: ['MESSAGES'],
    WSPACE_LOG_DIARY_WS: ['LOG_HOURS'],
    WSPACE_CONSIGNEE_LOG_DIARY_WS: ['LOG_HOURS'],
    // The list leads to these screens, and looks like them.
    WSPACE_SERVICE_REVIEWS_WS: ['WSPACE_CONSIGNEE_CONSUMABLE_IDENTITY_WS'],
    // The helpers and styles of these layouts come with the workspaces of orders.
    WSPACE_SERVICE_SAMPLES_WS: ['WSPACE_ORDERS_WS', 'WSPACE_ORDER_SUMMARY'],
  },
  texts,
};
