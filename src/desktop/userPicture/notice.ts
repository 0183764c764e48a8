/*
 * Turns a title and a text into a MessageWindow and shows it at once, with a translated title if
 * none is given. The window is returned, so the caller can keep it and destroy it early.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { MessageWindow } from '../controls/notices/messageWindow';
import { animate } from '../toolkit/effects/animate';

export interface Notice {
  title?: string;
  /** May hold markup. */
  msg?: string;
}

/** Shows a short message at the top of the page, which closes by itself. */
export function showNotice({
  title = frameworkText('LBL_MESSAGE', 'Message'),
  msg = '',
}: Notice): MessageWindow {
  const notice = new MessageWindow({
    title,
    html: msg,
    autoHeight: true,
    iconCls: 'icon-info',
    help: false,
    origin: { pos: 't-t', offX: -20, offY: -20, spaY: 10 },
    showFx: { startAnimFrom: 't' },
    hideFx: {
      delay: 1000,
      duration: 0.5,
      mode: 'custom',
      // Here afterHide runs only when the slide has ended, as the callback of animate.
      callback(_, element, { duration }: { duration?: number }) {
        const callback = () => notice.afterHide();
        animate(element, 'slideOut', { anchor: 't', duration, callback });
      },
    },
  });
  notice.show();
  return notice;
}
