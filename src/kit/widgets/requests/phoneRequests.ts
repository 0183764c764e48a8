import {
  action,
  firstAnswer,
  frameDates,
  ownFields,
  quiet,
  shownView,
  systemView,
  widget,
} from './sharedSteps';

/** What the views of the phone ask for. */
export const phoneRequests = {
  list: [quiet, widget, shownView, action, ownFields, firstAnswer],
  map: [frameDates, action, widget, shownView],
  records: [quiet, widget, systemView, frameDates, action, firstAnswer],
};
