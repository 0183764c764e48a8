import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import '../../common/styles/screenParts';
import { ids, sections } from '../ids';
import './summary_details.vqtpl';

/** Each drawing makes new buttons, so none of them gets a second listener. */
function bindSections(this: { elem: HTMLElement }): void {
  for (const [step, section] of sections.entries()) {
    this.elem.querySelector(`[data-form-id="${section}"]`)?.addEventListener(
      'click',
      onFirstTap(() => {
        vq.HashManager?.setHash({ WORKSPACE_ID: ids.wizardWorkspace, tabId: String(step) });
      }),
    );
  }
}

/** Returns only this field, since the result becomes the form's extra parameters. */
function passStepOn(params: { tabId?: string }): { tabId: string } | undefined {
  const tabId = vq.HashManager?.getHashData().tabId;
  if (!tabId) return undefined;
  params.tabId = tabId;
  return { tabId };
}

VWEH.registerHandler(ids.summaryWidget, VWEC.AFTER_TEMPLATE_LOAD, bindSections);
VWEH.registerHandler(ids.wizardWidget, VWEC.EXTRA_PARAMS_HDLR, passStepOn);
