import type { Listener } from '#core/events/observable';
import { runSafely } from '#core/log/runSafely';
import { vq } from '#core/root';
import { isFunction } from '#core/values/kinds';
import { pageFrame } from '#kit/document/frames/pageFrame';
import { systemPreferences } from '#metadata/preferences/preferences';
import { Window } from '../toolkit/windows/window';
import { ownOrigin, pageAddress } from './pageAddress';
import './openNewWindow';
import './showModalDialog.css';

/** Names the argument that runs when the user closes the dialog without an answer. */
interface Closing {
  onCloseMethodRequired?: boolean;
  methodIndex?: number;
  arguments?: unknown[];
}

declare global {
  interface VqRoot {
    showModalDialog: typeof showModalDialog;
    /** Asks an idle user whether to stay, and then runs the function. */
    showTimeoutWarningMessage?: (goOn: () => void) => void;
  }
}

/** Reads a size such as that of "dialogWidth:400px;dialogHeight:300px". */
const sizeIn = (features: string, name: string, usual: number): number =>
  Number(new RegExp(`${name}\\s*[:=]\\s*(\\d+)`, 'i').exec(features)?.[1] ?? usual);

/**
 * Opens the page in a frame. It gets the arguments as a message, and answers with another one. Functions can't be
 * sent.
 */
function openFrame(
  page: URL,
  values: unknown[],
  features: string,
  onClose: (answer: unknown) => void,
): void {
  const frame = pageFrame(page.href, { class: 'vq-page-frame' });
  const framedPage = () => ('contentWindow' in frame ? frame.contentWindow : undefined);
  let answer: unknown;
  const dialog = new Window({
    modal: true,
    width: sizeIn(features, 'dialogWidth', 600),
    height: sizeIn(features, 'dialogHeight', 400),
    html: frame,
    listeners: { close: () => onClose(answer) },
  });
  dialog.listen(frame, 'load', () => {
    const given = values.map((value) => (isFunction(value) ? null : value));
    framedPage()?.postMessage(given, ownOrigin());
  });
  dialog.listen(globalThis.window, 'message', ({ source, origin, data }: MessageEvent) => {
    if (source !== framedPage() || origin !== ownOrigin()) return;
    answer = data;
    dialog.close();
  });
  dialog.show();
}

/** Shows a page of the server over the app until the page has answered. */
function showModalDialog(address: string, dialogArguments: unknown[], features = ''): void {
  const page = pageAddress(address);
  if (!page) return;
  vq.sessionTimeout?.cancel();
  vq.timedoutWindowClose?.cancel();
  // The page needs this time, since it warns an idle user itself.
  const values = [...dialogArguments, systemPreferences.getIdleSessionTimeoutInSeconds()];
  const open = () => openFrame(page, values, features, finish);
  const finish = (answer: unknown) => {
    if (answer === 'show_warning_message') {
      vq.showTimeoutWarningMessage?.(() => {
        vq.timedoutWindowClose?.cancel();
        open();
      });
      return;
    }
    const closing = (dialogArguments[0] ?? {}) as Closing;
    if (!answer && closing.onCloseMethodRequired) {
      const method = dialogArguments[closing.methodIndex ?? -1] as Listener | undefined;
      // Even after an error, the idle time has to start again.
      runSafely(() => method?.(...(closing.arguments ?? [])));
    }
    vq.startTimer?.();
  };
  open();
}

vq.showModalDialog = showModalDialog;
