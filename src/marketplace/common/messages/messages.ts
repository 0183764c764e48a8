/*
 * Shows the marketplace's messages, each drawn from a template into a dialog. The exported
 * functions only describe their message, and `showMessage` draws the template and passes the
 * markup on to `showDialog`. What follows a message, such as opening another page, hangs on the
 * callbacks for its buttons.
 */
import { showDialog } from '#core/dialogs/dialog';
import type { DialogConfig } from '#core/needs';
import { vq } from '#core/root';
import { bundleText } from '#core/texts/bundleText';
import { drawTemplate } from '#kit/views/drawTemplate';
import { isInIframe } from '../screens/frame';
import { openInPlace } from '../session/leavePage';
import { getValueForKey } from '../session/settings';
import { templateFolder } from '../templateFolder';
import { ownText } from '../values/ownText';

interface Message extends Omit<DialogConfig, 'message'> {
  template: string;
  data?: object;
  /** These run when the window has closed. */
  afterOk?(): void;
  afterCancel?(): void;
}

const policyPath = 'resources/pdf/Incident_Management_V6_0.pdf';

/**
 * The dialog opens from `show`, once the template has been drawn. The template and its data are
 * taken out here, and what remains in `config` goes to the dialog unchanged.
 */
function showMessage({ template, data = {}, afterOk, afterCancel, ...config }: Message): void {
  const show = (markup: string) => {
    const message = Object.assign(document.createElement('div'), { innerHTML: markup });
    showDialog({ ...config, message }, afterOk, afterCancel);
  };
  drawTemplate(template, data, show, templateFolder);
}

/** Explains the vendor assessment, with a link to its page. */
export const vendor = (): void =>
  showMessage({
    dialogType: 'WARNING',
    dialogStyle: 'OK_CANCEL',
    title: ownText('Vendor Assessment'),
    template: 'assessmentNotice.vqtpl',
    // The setting is read when the user confirms, not when the window opens.
    afterOk: () => openInPlace(String(getValueForKey('NT_VENDOR_ASSESSMENT'))),
  });

/**
 * Serves both buttons of the policy window, so declining the policy leads to the incidents as
 * well.
 */
const openIncidents = () => vq.HashManager?.setHash({ WORKSPACE_ID: 'INCIDENT_WS' });

/** Offers the incident policy before it opens the incidents. */
export function dwnldIM(): void {
  // One trailing slash is dropped because the address below adds its own: `assets/` and `assets`
  // both give `assets/resources/pdf/` and the file's name.
  const assetServer = String(getValueForKey('ASSET_SERVER')).replace(/\/$/, '');
  showMessage({
    dialogType: 'WARNING',
    dialogStyle: 'OK_CANCEL',
    title: ownText('Incident Management'),
    ...(isInIframe() && { modalId: 'IFRAME_MODAL_DIALOG' }),
    template: 'incidentPolicy.vqtpl',
    data: { address: `${assetServer}/${policyPath}` },
    afterOk: openIncidents,
    afterCancel: openIncidents,
  });
}

/** Shows the whole welcome letter. */
export const ceoMessage = (): void =>
  showMessage({
    dialogType: 'MESSAGE',
    dialogStyle: 'OK',
    title: bundleText('fulfilment', 'VW_MSG_FROM_CEO'),
    template: 'ceomessage.vqtpl',
  });
