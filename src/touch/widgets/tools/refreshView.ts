/*
 * Replaces the view in a widget's frame: the old view is destroyed, the content emptied, and a
 * view started from the metadata given. Nothing is touched unless the frame has an app, metadata
 * came along and its view type has a class.
 */
import { isEmpty } from '#core/values/kinds';
import { startView } from '#workspace/managers/startView';
import { findViewClass } from '#workspace/managers/viewClass';
import type { AppEventRegistry } from '#workspace/widgets/appEvents';
import { clearContent } from '../clearContent';
import { findFrame } from './findFrame';
import type { ToolParameters } from './toolTypes';

/** Builds the view of a widget anew, which loads its data again. */
export function refreshView(parameters: ToolParameters): void {
  const frame = findFrame(parameters);
  const { md, appEvents = frame?.mvConf?.appEventRegistry } = parameters;
  if (!frame?.app || !md || !findViewClass(md.FLD_VIEW_TYPE)) return;
  const earlier = frame.mvConf?.viewObj;
  // The caller's fields win over those of the earlier view, and the two are not merged.
  const fields = [parameters.extraParams, earlier?.extraParams].find((one) => !isEmpty(one)) ?? {};
  fields.REFRESH_DATA = 'Y';
  earlier?.destroy?.();
  clearContent(frame.content);
  const { portlet, widgetConfig, workspaceID, scope, extraParamsHandler } = frame.app;
  startView(
    { portlet, widgetConfig, workspaceID, scope, extraParamsHandler, extraParams: fields },
    md,
    appEvents as AppEventRegistry,
  );
}
