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
    ...serverScript('serviceScreens', 'WSPACE_SERVICE_REVIEWS_WS'),
    ...serverScript('serviceScreens', 'WSPACE_SERVICE_SAMPLES_WS'),
  },
  texts,
};
