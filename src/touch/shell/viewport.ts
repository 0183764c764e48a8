import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { prepareNotice } from '#kit/document/notices/noticeIn';
import { applyTextSettings } from '#kit/document/page/textSettings';
import { drawFooter, drawHeader } from '#kit/layouts/edges';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import type { Footer, Header } from '#workspace/contract/viewport';
import { WSManager } from '#workspace/managers/workspaceManager';
import './viewport.css';

/** Draws the whole screen: header, content and footer, as the application layout wants them. */
export class TouchViewport extends Component {
  declare elem: HTMLElement;
  workspaceHeader?: Header | null;
  workspaceFooter?: Footer | null;
  declare wsManager: WSManager;

  override initialize(): void {
    applyTextSettings();
    void prepareNotice();
    applicationLayout.initializeApplicationLayoutMetadata();
    this.drawContextApp();
    this.workspaceHeader = drawHeader('JQM');
    this.workspaceFooter = drawFooter('JQM');
    this.elem.classList.add('container-fluid');
    this.wsManager = new WSManager({ elem: this.elem, config: applicationLayout });
    // Scripts of the screens wait for this event before they touch the page.
    this.elem.dispatchEvent(new CustomEvent('pageinit', { bubbles: true }));
  }

  /** The panel adds itself to the page, where the menus find it. */
  private drawContextApp(): void {
    const Panel = VLCR.findCmp({ COMP_TYPE: 'CONTEXT_APP_PANEL' });
    if (Panel) new Panel(applicationLayout.getcontextAppPanelConfig() ?? {});
  }
}

VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, TouchViewport);
publish('vq.lib.viewport', TouchViewport);
