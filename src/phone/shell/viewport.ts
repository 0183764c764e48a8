import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { isRightToLeft } from '#kit/layouts/direction';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { preferences } from '#metadata/preferences/preferences';
import type { Footer, Header } from '#workspace/contract/viewport';
import { WSManager } from '#workspace/managers/workspaceManager';
import { watchSession } from '../session/watchSession';
import './viewport.css';

declare global {
  interface VqLib {
    viewport: typeof Viewport;
  }
}

const edgeConfig = (parentElem: string) => ({ parentElem, config: applicationLayout });

/** Draws the whole screen: header, content and footer, as the application layout wants them. */
export class Viewport extends Component {
  declare elem: HTMLElement;
  declare workspaceHeader?: Header | null;
  declare workspaceFooter?: Footer | null;
  declare wsManager: WSManager;

  override initialize(): void {
    document.documentElement.dir = isRightToLeft() ? 'rtl' : 'ltr';
    applicationLayout.initializeApplicationLayoutMetadata();
    this.drawEdges();
    this.elem.classList.add('container-fluid');
    this.wsManager = new WSManager({ elem: this.elem, config: applicationLayout });
    const fontSize = preferences.getFontSize();
    if (fontSize) document.body.classList.add(`font-${fontSize.toLowerCase()}`);
    watchSession();
  }

  /** The registry logs a name without a class, and the app then goes on without that edge. */
  private drawEdges(): void {
    const header = applicationLayout.getHeaderComponentName();
    this.workspaceHeader =
      header &&
      VLCR.createInstance(
        { COMPONENT: header, APPLICATION_FW: 'JQTBS' },
        edgeConfig('#HEADER_DIV'),
      );
    this.workspaceHeader?.getHeaderDOM();
    const footer = applicationLayout.getFooterComponentName();
    this.workspaceFooter =
      footer &&
      VLCR.createInstance(
        { COMPONENT: footer, APPLICATION_FW: 'JQTBS' },
        edgeConfig('#FOOTER_DIV'),
      );
    this.workspaceFooter?.getFooterDOM();
  }
}

VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, Viewport);
vq.lib.viewport = Viewport;
