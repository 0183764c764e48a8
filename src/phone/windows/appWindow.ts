import { vq } from '#core/root';
import { DocumentLayer } from '#kit/document/elements/layer';
import { ModalWindow } from './modalWindow';

declare global {
  interface VqLib {
    appwindow: typeof AppWindow;
  }
}

/** Starts a widget in a new element, for a window that shows it. */
export function startWidget(settings: { WIDGET_ID: string; ptScope?: unknown }) {
  const elem = new DocumentLayer({ eleType: 'div' }).getLayer();
  const frame = { PORTLET_REQ: true, CONTAINER_FLAG: 'N', WGT_HEADER_IND: 'Y' } as const;
  return { elem, app: vq.lib.app && new vq.lib.app({ ...frame, ...settings, elem }) };
}

/** Shows a whole widget in a window. */
export class AppWindow {
  readonly appId: string;

  constructor({ appId }: { appId: string }) {
    this.appId = appId;
  }

  createAppWindow(): void {
    const { elem } = startWidget({ WIDGET_ID: this.appId, ptScope: this });
    elem.classList.add('widget-popup');
    new ModalWindow({ modalContent: elem });
  }
}

vq.lib.appwindow = AppWindow;
