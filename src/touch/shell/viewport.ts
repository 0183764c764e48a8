import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { isRightToLeft } from '#kit/layouts/direction';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { preferences } from '#metadata/preferences/preferences';
import type { Footer, Header } from '#workspace/contract/viewport';
import { WSManager } from '#workspace/managers/workspaceManager';
import './viewport.css';

const APPLICATION_FW = 'JQM';

const edgeConfig = (parentElem: string) => ({ parentElem, config: applicationLayout });

/** Draws the whole screen: header, content and footer, as the application layout wants them. */
export class TouchViewport extends Component {
  declare elem: HTMLElement;
  declare workspaceHeader?: Header | null;
  declare workspaceFooter?: Footer | null;
  declare wsManager: WSManager;

  override initialize(): void {
    document.documentElement.dir = isRightToLeft() ? 'rtl' : 'ltr';
    const fontSize = preferences.getFontSize();
    if (fontSize) document.body.classList.add(`font-${fontSize.toLowerCase()}`);
    applicationLayout.initializeApplicationLayoutMetadata();
    this.drawContextApp();
    this.drawHeader();
    this.drawFooter();
    this.elem.classList.add('container-fluid');
    this.wsManager = new WSManager({ elem: this.elem, config: applicationLayout });
    // Scripts of the screens wait for this event before they touch the page.
    this.elem.dispatchEvent(new CustomEvent('pageinit', { bubbles: true }));
  }

  /** The panel attaches itself to the page, and menus find it there. */
  private drawContextApp(): void {
    const Panel = VLCR.findCmp({ COMP_TYPE: 'CONTEXT_APP_PANEL' });
    if (Panel) new Panel(applicationLayout.getcontextAppPanelConfig() ?? {});
  }

  /** The registry logs a name without a class, and the app then goes on without that edge. */
  private drawHeader(): void {
    const COMPONENT = applicationLayout.getHeaderComponentName();
    if (!COMPONENT) return;
    const criteria = { COMPONENT, APPLICATION_FW } as const;
    this.workspaceHeader = VLCR.createInstance(criteria, edgeConfig('#HEADER_DIV'));
    this.workspaceHeader?.getHeaderDOM();
  }

  private drawFooter(): void {
    const COMPONENT = applicationLayout.getFooterComponentName();
    if (!COMPONENT) return;
    const criteria = { COMPONENT, APPLICATION_FW } as const;
    this.workspaceFooter = VLCR.createInstance(criteria, edgeConfig('#FOOTER_DIV'));
    this.workspaceFooter?.getFooterDOM();
  }
}

VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, TouchViewport);
publish('vq.lib.viewport', TouchViewport);
