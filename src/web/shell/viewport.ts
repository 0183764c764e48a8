/*
 * Builds the page frame once: it sets the language, prepares the notices, and then makes the
 * header, the workspace manager and the footer in that order. The registry creates header and
 * footer from their COMPONENT and LAYOUT, and only the DOM that each hands back is kept. The last
 * step goes back to the header, because the crumbs and tabs depend on the workspace that has been
 * opened in the meantime.
 */
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { partWithId } from '#kit/document/elements/partWithId';
import { prepareNotice } from '#kit/document/notices/noticeIn';
import { applyLanguage } from '#kit/document/page/textSettings';
import { WSManager } from '#workspace/managers/workspaceManager';
import { showCrumbs } from '../routing/breadCrumbs';
import { HashManager } from '../routing/router';
import './applicationContainer';
import type { ApplicationContainer } from './applicationContainer';
import './viewport.css';

/** Draws the whole page: the header, the workspace that the address names, and the footer. */
export class WebViewport extends Component {
  declare elem: HTMLElement;
  workspaceHeader?: HTMLElement;
  workspaceFooter?: HTMLElement;
  declare wsManager: WSManager;

  override initialize(): void {
    applyLanguage();
    this.setCmp(this.elem);
    void prepareNotice();
    this.workspaceHeader = VLCR.createInstance(
      { COMPONENT: 'APPLICATION_HEADER', LAYOUT: 'STACK' },
      { parentElem: partWithId('HEADER_DIV') },
    )?.getHeaderDOM();
    this.wsManager = new WSManager({ elem: this.elem });
    this.workspaceFooter = VLCR.createInstance(
      { COMPONENT: 'APPLICATION_FOOTER', LAYOUT: 'STACK' },
      { parentElem: partWithId('FOOTER_DIV') },
    )?.getFooterDOM();
    // Needs both the header's elements in the page and wsManager, so it can't move up.
    this.fillHeader();
  }

  /** The address has been read before the header was there. */
  private fillHeader(): void {
    showCrumbs(HashManager.getHashData());
    const container = this.wsManager.getContainer() as ApplicationContainer | null;
    // Without a container the crumbs are already shown, and the header simply gets no tabs.
    if (!container) return;
    container.subNav = partWithId('HEADER_DIV').find('.subNav');
    container.createTabs();
  }
}

VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, WebViewport);
publish('vq.lib.viewport', WebViewport);
