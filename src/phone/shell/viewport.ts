/*
 * Sets up the phone's screen in one pass when the component initializes. Text settings and layout
 * metadata come first, then the header and footer, and last the workspace manager, which gets the
 * screen's element and the application layout.
 */
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { applyTextSettings } from '#kit/document/page/textSettings';
import { drawFooter, drawHeader } from '#kit/layouts/edges';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import type { Footer, Header } from '#workspace/contract/viewport';
import { WSManager } from '#workspace/managers/workspaceManager';
import { watchSession } from '../session/watchSession';
import './viewport.css';

declare global {
  interface VqLib {
    viewport: typeof Viewport;
  }
}

/** Draws the whole screen: header, content and footer, as the application layout wants them. */
export class Viewport extends Component {
  /**
   * `declare` gives only the type and creates no field, so it cannot reset a value that the base
   * class has already assigned.
   */
  declare elem: HTMLElement;
  workspaceHeader?: Header | null;
  workspaceFooter?: Footer | null;
  declare wsManager: WSManager;

  override initialize(): void {
    applyTextSettings();
    // Must precede the creation of `WSManager` below, which gets this same object as its
    // configuration.
    applicationLayout.initializeApplicationLayoutMetadata();
    this.workspaceHeader = drawHeader('JQTBS');
    this.workspaceFooter = drawFooter('JQTBS');
    this.elem.classList.add('container-fluid');
    this.wsManager = new WSManager({ elem: this.elem, config: applicationLayout });
    watchSession();
  }
}

VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, Viewport);
vq.lib.viewport = Viewport;
