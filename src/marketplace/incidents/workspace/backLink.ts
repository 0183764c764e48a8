import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { widgets } from '#workspace/widgets/widgets';
import './backLink.css';
import { forgetStatus } from './list/listChoice';
import { widgetIds } from './widgetIds';

declare global {
  var backtoActionTab: typeof goBack;
}

/** Returns to the workspace and the tab from which the user has opened an incident. */
function goBack(): void {
  forgetStatus();
  const WORKSPACE_ID = vq.HashManager?.getHashData().previousWorkspaceId;
  vq.zav.autoLoad = { WORKSPACE_ID };
  vq.HashManager?.setHash({ WORKSPACE_ID });
}

/** Without such a workspace there is nothing to go back to. */
function showLink(): void {
  const { previousWorkspaceId } = vq.HashManager?.getOpeningPairs() ?? {};
  if (!previousWorkspaceId) widgets.getWidget(widgetIds.backLink)?.hide();
}

VWEH.registerHandler(widgetIds.backLink, VWEC.INIT_APP, showLink);
globalThis.backtoActionTab = goBack;
