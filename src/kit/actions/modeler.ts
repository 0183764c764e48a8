/*
 * Fills `vq.modeler` with the launch function, the queue totals and the queues' handler, and
 * attaches the menu ids as soon as it is imported.
 */
import { vq } from '#core/root';
import type { Launch } from '#forms/requestModels/launch';
import { EnquiryWidgetHandler } from '#forms/requestModels/queues/enquiryWidgetHandler';
import { QueueTotals } from '#forms/requestModels/queues/queueTotals';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { queueTabs } from '../document/notices/queueTabs';
import './requestResult.css';

/** The queues need only this file. The workflow adds itself to `vq.modeler` when it has loaded. */
const launch: Launch = (modelId, mode, config) => {
  // `startLaunch` is looked up only in the callback, since the workflow may add it late; without
  // it nothing is launched.
  WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['FORM_CONTAINER']), () => {
    vq.modeler.startLaunch?.(modelId, mode, config);
  });
};

const rmQueueTotals = new QueueTotals();
const enquiryWidgetHandler = new EnquiryWidgetHandler(
  (...given) => vq.modeler.launch(...given),
  rmQueueTotals,
  queueTabs,
);

// Assigning into the present object keeps the other members that it already has.
vq.modeler = Object.assign(vq.modeler ?? {}, { launch, enquiryWidgetHandler, rmQueueTotals });

enquiryWidgetHandler.attachEnquiryWidgetHandlers({
  approve: 'RM_APPROVE_MENU',
  view: 'RM_VIEW_MENU',
  delete: 'RM_DELETE_MENU',
  edit: 'RM_EDIT_MENU',
});
enquiryWidgetHandler.attachLiveWidgetHandlers({
  liveapprove: 'APPROVE',
  liveview: 'VIEW',
  livedelete: 'DELETE',
  liveedit: 'EDIT',
});
