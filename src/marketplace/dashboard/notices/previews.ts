import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import '#kit/responsive/collapse';
import { isPhone } from '../../common/screens/isPhone';
import { previewText } from './previewText';
import './notices.css';

interface Preview {
  /** These select the text to cut, what takes the tap, and the hidden list with the whole text. */
  text: string;
  teaser: string;
  fullList: string;
  /** The dialog has a title of its own, and leaves these headings of the list out. */
  headings?: string;
  length: number;
  title: string;
  dialogClass: string;
  /** The widget shows only while it has a text. */
  hidesEmpty?: boolean;
}

const previews: Record<string, Preview> = {
  NOTIFICATION_APP: {
    text: '#notifyText',
    teaser: '[data-item-id="notification"]',
    fullList: '#notificationModal',
    headings: '> h2',
    length: 70,
    title: 'Notification',
    dialogClass: 'notify_modal',
  },
  DISABLE_APP: {
    text: '#shownotifyText',
    teaser: '[data-item-id="showcause_notfication"]',
    fullList: '#showcause_notificationModal',
    length: 70,
    title: 'Show Cause Notification',
    dialogClass: 'show_cause_notify_modal',
    hidesEmpty: true,
  },
  SELLER_NOTIFIY_APP: {
    text: '#announcementText',
    teaser: '[data-item-id="seller_notification"]',
    fullList: '#latestAnnounceModal',
    headings: '> * > h3',
    length: 200,
    title: 'Latest Announcement',
    dialogClass: 'latest_announce_modal',
  },
};

/** The dialog gets elements, since it would clean the operations out of the links of a text. */
function showFullList({ fullList, headings, title, dialogClass }: Preview, view: JQuery): void {
  const copy = view.children(fullList).clone().removeAttr('id hidden').addClass('zav-tile');
  if (headings) copy.find(headings).remove();
  const modalClass = `${dialogClass} vq-modal__max`;
  vq.launch?.({ dialogType: 'MESSAGE', title, modalClass, message: copy[0] });
}

/** Each drawing brings new elements, so the teaser never has an earlier listener. */
function shorten(widgetId: string, preview: Preview, view: JQuery): void {
  const teaser = view.children(preview.teaser);
  const place = teaser.children(preview.text);
  if (place.length === 0) return;
  const text = previewText(place.text(), preview.length);
  if (preview.hidesEmpty) view.closest(`[data-widgetid="${widgetId}"]`).toggle(text !== '');
  place.text(`${text} ... `).append('<span><button type="button">Read More</button></span>');
  teaser.on('click', () => showFullList(preview, view));
}

for (const [widgetId, preview] of Object.entries(previews)) {
  VWEH.registerHandler(widgetId, VWEC.AFTER_TEMPLATE_LOAD, ({ elem }: { elem: HTMLElement }) => {
    if (isPhone()) shorten(widgetId, preview, $(elem));
  });
}
