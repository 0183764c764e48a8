import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { isRightToLeft } from '#kit/layouts/direction';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { preferences } from '#metadata/preferences/preferences';
import { WSManager } from '#workspace/managers/workspaceManager';
import { watchSession } from '../session/watchSession';

interface Head {
  getHeaderDOM(): void;
}

interface Foot {
  getFooterDOM(): void;
}

declare global {
  interface VqLib {
    viewport: typeof Viewport;
  }
}

/** The registry logs a name without a class; the app then goes on without that edge. */
const buildEdge = (COMPONENT: string | undefined, parentElem: string) =>
  VLCR.createInstance(
    { COMPONENT, APPLICATION_FW: 'JQTBS' },
    { parentElem, config: applicationLayout },
  );

/** The whole screen: head, content and foot, as the application layout wants them. */
export class Viewport extends Component {
  declare elem: HTMLElement;
  declare workspaceHeader: Head | null;
  declare workspaceFooter: Foot | null;
  declare wsManager: WSManager;

  override initialize(): void {
    document.documentElement.dir = isRightToLeft() ? 'rtl' : 'ltr';
    applicationLayout.initializeApplicationLayoutMetadata();
    this.workspaceHeader = buildEdge(applicationLayout.getHeaderComponentName(), '#HEADER_DIV');
    this.workspaceHeader?.getHeaderDOM();
    this.workspaceFooter = buildEdge(applicationLayout.getFooterComponentName(), '#FOOTER_DIV');
    this.workspaceFooter?.getFooterDOM();
    this.elem.classList.add('container-fluid');
    this.wsManager = new WSManager({ elem: this.elem, config: applicationLayout });
    const fontSize = preferences.getFontSize();
    if (fontSize) document.body.classList.add(`font-${fontSize.toLowerCase()}`);
    watchSession();
  }
}

VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, Viewport);
vq.lib.viewport = Viewport;
