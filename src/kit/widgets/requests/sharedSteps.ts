import { VWEC } from '#core/registries/widgetEvents';
import { isEmpty } from '#core/values/kinds';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { dataAction } from './dataAction';
import type { RequestStep } from './viewRequest';

/** Keeps the page uncovered, since the view has a mask of its own. */
export const quiet: RequestStep = () => ({ __LISTVIEW_REQUEST: 'Y' });
/** Lets the view hear of a failure, which the page tells the user. */
export const hearFailure: RequestStep = () => ({ forceCallbacks: true });

export const action: RequestStep = ({ viewMd }) => dataAction(viewMd);
export const widget: RequestStep = ({ widgetId }) => ({ WIDGET_ID: widgetId });
export const shownView: RequestStep = ({ viewMd }) => ({ VIEW_ID: viewMd?.VIEW_ID });
/** A saved view has the records of the view from which it was made. */
export const systemView: RequestStep = ({ viewMd }) => ({ VIEW_ID: viewMd?.SYSTEM_VIEW_ID });
export const layout: RequestStep = ({ layoutId }) => ({
  LAYOUT_ID: layoutId ?? workspaceMetadata.getCurrentLayoutId(),
  WORKSPACE_ID: workspaceMetadata.getCurrentWorkspaceId(),
});

export const ownFields: RequestStep = ({ fields }) => fields;
export const frameDates: RequestStep = ({ portlet }) => portlet?.dateFilters;

/** Several may listen to the widget. The first that answers decides. */
export const firstAnswer: RequestStep = ({ viewConf }, request) =>
  viewConf?.raiseEvent(VWEC.EXTRA_PARAMS_HDLR, request).find((answer) => !isEmpty(answer));
