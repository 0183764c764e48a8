/*
 * Turns a batch of alerts into one message window with a paragraph for each, and publishes the
 * class by name.
 */
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { htmlDecode } from '#core/values/texts';
import { MessageWindow } from '../../controls/notices/messageWindow';

export interface Alert {
  ALERT_TEXT?: string;
}

/** Shows urgent alerts in a notice, which stays until the user closes it. */
export class AlertPopup {
  showPopupAlerts(alerts: Alert[]): void {
    const list = document.createElement('div');
    for (const { ALERT_TEXT = '' } of alerts) {
      const line = document.createElement('p');
      // Decoding comes first and the result goes in as plain text, so markup in an alert shows up
      // as characters and builds no elements.
      line.textContent = htmlDecode(ALERT_TEXT);
      list.append(line);
    }
    const title = frameworkText('LBL_MESSAGE');
    new MessageWindow({ title, html: list, autoHide: false, pinState: '' }).show();
  }
}

publish('vq.apps.AlertPopup', AlertPopup);
