import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import '#kit/responsive/collapse';
import { isPhone } from '../../common/screens/isPhone';
import { ownText } from '../../common/values/ownText';
import { previewText } from './previewText';
import './notices.css';

interface Preview {
  /**
   * Selectors for the text to shorten, for the element that takes the tap, and for the hidden list with the whole
   * text.
   */
  text: string;
  teaser: string;
  fullList: string;
  /** The headings of the list that the dialog leaves out, since it has a title itself. */
  headings?: string;
  length: number;
  title: string;
  dialogClass: string;
  /** True hides the widget when it has no text. */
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

/** The dialog gets elements, since it would clean a text and remove the operations of its links. */
function showFullList({ fullList, headings, title, dialogClass }: Preview, view: JQuery): void {
  const copy = view.children(fullList).clone().removeAttr('id hidden').addClass('zav-tile');
  if (headings) copy.find(headings).remove();
  const modalClass = `${dialogClass} vq-modal__max`;
  vq.launch?.({ dialogType: 'MESSAGE', title: ownText(title), modalClass, message: copy[0] });
}

/** Each drawing brings new elements, so the teaser never has an earlier listener. */
function shorten(widgetId: string, preview: Preview, view: JQuery): void {
  const teaser = view.children(preview.teaser);
  const target = teaser.children(preview.text);
  if (target.length === 0) return;
  const text = previewText(target.text(), preview.length);
  if (preview.hidesEmpty) view.closest(`[data-widgetid="${widgetId}"]`).toggle(text !== '');
  const more = $('<button type="button">').text(ownText('Read More'));
  target.empty().append($('<bdi>').text(`${text} ... `), $('<span>').append(more));
  teaser.on(
    'click',
    onFirstTap(() => showFullList(preview, view)),
  );
}

for (const [widgetId, preview] of Object.entries(previews)) {
  VWEH.registerHandler(widgetId, VWEC.AFTER_TEMPLATE_LOAD, ({ elem }: { elem: HTMLElement }) => {
    if (isPhone()) shorten(widgetId, preview, $(elem));
  });
}
