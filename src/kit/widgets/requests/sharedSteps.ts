import { VWEC } from '#core/registries/widgetEvents';
import { isEmpty } from '#core/values/kinds';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { dataAction } from './dataAction';
import type { Step } from './viewRequest';

/** Keeps the page uncovered, since the view has a mask of its own. */
export const quiet: Step = () => ({ __LISTVIEW_REQUEST: 'Y' });
/** Lets the view hear of a failure, which the page tells the user. */
export const hearFailure: Step = () => ({ forceCallbacks: true });

export const action: Step = ({ viewMd }) => dataAction(viewMd);
export const widget: Step = ({ widgetId }) => ({ WIDGET_ID: widgetId });
export const shownView: Step = ({ viewMd }) => ({ VIEW_ID: viewMd?.VIEW_ID });
/** A saved view has the records of the view from which it was made. */
export const systemView: Step = ({ viewMd }) => ({ VIEW_ID: viewMd?.SYSTEM_VIEW_ID });
export const layout: Step = ({ layoutId }) => ({
  LAYOUT_ID: layoutId ?? workspaceMetadata.getCurrentLayoutId(),
  WORKSPACE_ID: workspaceMetadata.getCurrentWorkspaceId(),
});

export const ownFields: Step = ({ fields }) => fields;
export const frameDates: Step = ({ portlet }) => portlet?.dateFilters;

/** Several may listen to the widget. The first that answers decides. */
export const firstAnswer: Step = ({ viewConf }, request) =>
  viewConf?.raiseEvent(VWEC.EXTRA_PARAMS_HDLR, request).find((answer) => !isEmpty(answer));
