import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { appDetailsSettled } from '#device/startUp/detailsRequest';
import { $ } from '#kit/document/jquery';
import { showDynamicWidget } from '#workspace/widgets/dynamicWidget';
import { userDetails } from '../../common/session/userDetails';
import './officerDashboard.css';

const isApprover = (): boolean => userDetails.isInGroup('ACEO', 'INCIDENT ACTION APPROVER');

/** Draws the approver's or the officer's incident dashboard into the empty widget. */
async function showDashboard({ elem }: { elem: HTMLElement }): Promise<void> {
  elem.classList.add('DCEO_EMPTY_APP');
  // The dashboard is chosen only once, so the user's groups have to be known before.
  await appDetailsSettled();
  // Only officers need the code of their dashboard.
  const { forgetOfficer } = await import('../../incidents/officers/officerHandlers');
  if (!elem.isConnected) return;
  forgetOfficer();
  $(elem).empty();
  const widgetId = isApprover() ? 'ACEO_MUL_APP' : 'DCEO_MULTI_APP';
  showDynamicWidget({ renderTo: 'CUSTOM', widgetId, containerPanel: elem });
}

VWEH.registerHandler('DCEO_EMPTY_APP', VWEC.WIDGET_RENDERED, showDashboard);
